#include "levels/toolkit/level_test.h"

namespace {

struct Pizza : InLevel {
  Pizza() : InLevel("MakePizza") {}
};

TEST_F(Pizza, AToppingBesideAllPlacesStaysWhereItIsLetGo) {
  Node topping = level.Child("Toppings").Child("Sausage2");
  Press(topping.Position()), Move({0, -1});
  Frames(30);
  const Vec seen = topping.Position();
  Lift();
  Frames(30);
  EXPECT_FALSE(topping.IsShown());
  ExpectNear(topping.Position(), seen);
}

}  // namespace
