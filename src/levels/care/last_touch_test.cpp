// Some levels end with a long animation. Tests that the player can't leave during it, and so always wins.
#include "levels/toolkit/level_test.h"
#include "play/script.h"

namespace {

struct LongShow : InLevel, testing::WithParamInterface<const char*> {
  LongShow() : InLevel(GetParam()) {}
};

bool IsGesture(const play::Line& line) {
  constexpr std::string_view others[] = {"won", "see", "gone", "wait", "picture", "hint"};
  return std::ranges::find(others, line.words[0]) == std::end(others);
}

TEST_P(LongShow, LevelCannotBeLeftAfterLastTouch) {
  play::Script script = play::ReadScriptOf(GetParam());
  while (!IsGesture(script.lines.back())) script.lines.pop_back();
  play::Hand hand([] { Frames(1); });
  ASSERT_EQ(play::PlayOn(script, hand), "");
  Push(ViewController::FindView("InGameView").Child("Back"));
  EXPECT_FALSE(IsOpen("GameSettingView"));
  EXPECT_TRUE(Soon(play::IsWon));
}
INSTANTIATE_TEST_SUITE_P(All, LongShow, testing::Values("AlpacaBath", "KapibalaBath", "CleanEar"));

}  // namespace
