#include "levels/toolkit/carry/tool.h"
#include "levels/toolkit/level_test.h"
#include "play/script_test.h"

namespace {

struct ShellPalette : InLevel {
  ShellPalette() : InLevel("FixEyeshadowPalette") {}

  static testing::AssertionResult PlayUpTo(std::string_view next) {
    play::Script script = play::ReadScriptOf("FixEyeshadowPalette");
    std::vector<std::string> lines;
    for (const play::Line& line : script.lines) {
      if (line.text.starts_with(next)) break;
      lines.push_back(line.text);
    }
    return play::ByTouch(lines);
  }
};

TEST_F(ShellPalette, StampMovedOnWhilePressingStampsNextPanToo) {
  ASSERT_TRUE(PlayUpTo("drag Stamp"));
  Frames(90);
  const Node stamp = level.Child("Stamp"), red = level.Child("Pans/Red"), blue = level.Child("Pans/Blue");
  const float speed = stamp.Get<Tool>()->speed.x;
  const Vec start = stamp.Position(), overRed = start + (red.Position() - start) * (1 / speed);
  Press(start), Move(overRed), Frames(5), Move(overRed + (blue.Position() - red.Position()) * (1 / speed)), Lift();
  Frames(120);
  EXPECT_TRUE(red.Child("Imprint").IsShown());
  EXPECT_TRUE(blue.Child("Imprint").IsShown());
}

TEST_F(ShellPalette, QuickStrokeGluesEachSlotItPasses) {
  ASSERT_TRUE(PlayUpTo("drag Glue"));
  ASSERT_TRUE(play::ByTouch({"see Glue", "wait 1", "swipe Glue to -1.5 -3.5 in 0.15"}));
  Frames(2);
  EXPECT_GE(std::ranges::count_if(level.Child("GlueSpots").Children(), &Node::IsShown), 2);
}

TEST_F(ShellPalette, RestingThumbMovesNoBowlAndNextFingerDragsItsOwn) {
  ASSERT_TRUE(PlayUpTo("drag Bowls"));
  Frames(60);
  const Node resting = level.Child("Bowls").Child(0), carried = level.Child("Bowls").Child(1);
  const Vec place = resting.Position();
  Press(place, 1), Frames(30), Press(carried.Position());
  Move(level.Child("Pans/" + carried.Name()).Position()), Frames(60);
  EXPECT_FALSE(carried.IsShown());
  ExpectNear(resting.Position(), place);
}

}  // namespace
