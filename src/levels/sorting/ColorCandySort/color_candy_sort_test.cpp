#include "levels/toolkit/level_test.h"

namespace {

struct SweetShop : InLevel {
  SweetShop() : InLevel("ColorCandySort") {}
};

TEST_F(SweetShop, AStopperIsNeverLeftOutOfReach) {
  for (Node candy : level.Child("Ball").Children()) candy.Destroy();
  Press({0, 0}), Lift(), Frames(100);  // there is nothing to sort any more
  Node plug = level.Child("Plug1");
  const float top = MainCamera()->View().y + MainCamera()->View().height;
  Press(plug.Position()), Move({4.5, top}), Move({4.5, top + 2}), Lift(), Frames(30);
  EXPECT_NEAR(plug.Position().y, top, 0.01);
  Press(plug.Position() - Vec(0, 0.3)), Move({0, 0}), Lift();
  EXPECT_LT(plug.Position().y, 2);
}

}  // namespace
