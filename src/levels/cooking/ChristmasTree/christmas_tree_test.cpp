// Hanging up ornaments, also two of the same type that are dropped on one place.
#include "levels/toolkit/level_test.h"

namespace {

struct TreeLevel : InLevel {
  TreeLevel() : InLevel("ChristmasTree") {}

  void SweepTheSnowOff() {
    level.Child("Snow").Get<CoverageLayer>()->Finish();
    Press(level.Child("SnowBrush").Position()), Move({0, 0}), Lift(), Frames(45);
  }

  void Throw(Node ornament, Node place) { Press(ornament.Position()), Move(place.Position()), Lift(); }
};

TEST_F(TreeLevel, PlaceIsOccupiedWhileItsOrnamentStillFlies) {
  SweepTheSnowOff();
  Node first = level.Child("Stuffs/Sock1"), second = level.Child("Stuffs/Sock2"), place = level.Child("Shades/Sock2");
  Throw(first, place), Throw(second, place), Frames(30);
  EXPECT_TRUE(level.Child("Decorations/Sock2").IsShown());
  EXPECT_FALSE(first.IsShown());
  EXPECT_TRUE(second.IsShown());
}

TEST_F(TreeLevel, TapHangsOrnamentOnTree) {
  SweepTheSnowOff();
  Press(level.Child("Stuffs/Bow").Position()), Lift(), Frames(30);
  EXPECT_TRUE(level.Child("Decorations/Bow").IsShown());
}

}  // namespace
