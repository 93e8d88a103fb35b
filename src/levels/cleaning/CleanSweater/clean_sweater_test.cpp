// Tests the lint roller.
#include "levels/toolkit/level_test.h"

namespace {

struct CleanSweaterLevel : InLevel {
  Node roller = level.Child("CleanObj"), sheet = level.Child("Roll");

  CleanSweaterLevel() : InLevel("CleanSweater") {}
  // Makes about 140 small moves, some 70 upwards at x = -2 and again at x = 2. The steps go in y
  // because the sheet takes up hair only while the roller moves vertically, and they far outnumber
  // the 40 hairs expected.
  void RollSlowly() {
    Press(roller.Position());
    for (float x : {-2.f, 2.f})
      for (float y = -3; y < 4; y += 0.1) Move({x, y});
    Lift();
  }
};

TEST_F(CleanSweaterLevel, RollerWorksOnlyAfterCatIsMovedAndHoldsFortyHairs) {
  Vec rest = roller.Position();
  RollSlowly();
  Frames(40);
  ExpectNear(roller.Position(), rest);
  EXPECT_EQ(sheet.ChildCount(), 0);
  Press(level.Child("Cat").Position()), Move(level.Child("Ditan").Position()), Lift(), Frames(20);
  RollSlowly();
  EXPECT_EQ(sheet.ChildCount(), 40);
}

}  // namespace
