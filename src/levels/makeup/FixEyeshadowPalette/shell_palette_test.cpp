#include "levels/toolkit/level_test.h"
#include "play/script_test.h"

namespace {

struct ShellPalette : InLevel {
  ShellPalette() : InLevel("FixEyeshadowPalette") {}
};

TEST_F(ShellPalette, AQuickStrokeGluesEachSlotThatItPasses) {
  play::Script script = play::ReadScriptOf("FixEyeshadowPalette");
  std::vector<std::string> lines;
  for (const play::Line& line : script.lines) {
    if (line.text.starts_with("drag Glue")) break;
    lines.push_back(line.text);
  }
  ASSERT_TRUE(play::ByTouch(lines));
  ASSERT_TRUE(play::ByTouch({"see Glue", "wait 1", "swipe Glue to -1.5 -3.5 in 0.15"}));
  Frames(2);
  EXPECT_GE(std::ranges::count_if(level.Child("GlueSpots").Children(), &Node::IsShown), 2);
}

}  // namespace
