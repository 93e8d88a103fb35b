// What the tweezers fetch, and which pans the stamp and the glue reach.
#include "levels/toolkit/level_test.h"
#include "play/script_test.h"

namespace {

struct ShellPalette : InLevel {
  ShellPalette() : InLevel("FixEyeshadowPalette") {}
};

TEST_F(ShellPalette, LumpUnderTheFingerIsTakenAlong) {
  const Node lump = level.Child("Blocks/Purple1"), bowl = level.Child("Bowls/Purple");
  const Vec from = lump.Position(), way = bowl.Position() - from;
  Press(from);
  for (float share = 0.1; share <= 1; share += 0.1f) Move(from + way * share), Frames(1);
  Lift(), Frames(30);
  EXPECT_EQ(lump.Parent(), bowl.Child("Heap"));
}

TEST_F(ShellPalette, IsStampedWhereTheFingerLetsGoAndGluedWhereverItPasses) {
  ASSERT_TRUE(play::ByTouch({"drag Tweezers to Blocks/0 to -2.8 -7.3 2 times", "rub PowderBrush over Powder",
                             "drag Cleanser to 0 -1.6", "drag Toothbrush to Water", "rub Toothbrush over Dirt",
                             "rub Towel over Foam", "rub Knife over Bowls", "tap Bowls/Red", "tap Bowls/Yellow",
                             "drag Stamp to Pans/Yellow to Pans/Purple", "wait 0.6"}));
  const Node pans = level.Child("Pans");
  EXPECT_TRUE(pans.Child("Purple").Child("Imprint").IsShown());
  EXPECT_FALSE(pans.Child("Yellow").Child("Imprint").IsShown());

  ASSERT_TRUE(play::ByTouch({"drag Stamp to Pans/Blue", "see Glue", "wait 1", "swipe Glue to -1.5 -3.5 in 0.15"}));
  Frames(2);
  EXPECT_GE(std::ranges::count_if(level.Child("GlueSpots").Children(), &Node::IsShown), 2);
}

}  // namespace
