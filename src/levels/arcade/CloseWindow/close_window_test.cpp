/*
 * Checks that the crosses of the pop-up windows count once each, and not before the last window
 * has appeared.
 */
#include "levels/toolkit/level_test.h"

namespace {

struct CloseWindowLevel : InLevel {
  CloseWindowLevel() : InLevel("CloseWindow") {}
  void Tap(Node node) { Press(node.Position()), Lift(); }
};

TEST_F(CloseWindowLevel, CloseButtonsWorkOnceAndOnlyAfterAllWindowsAppeared) {
  std::vector<Node> windows = level.Child("WindowRoot").Children();
  Tap(level.Child("Video")), Frames(15), Tap(windows[0].Child("Cross")), Frames(120);
  // If second taps counted, the video would play while windows[0] is still open.
  for (size_t i = windows.size() - 1; i > 0; i--)
    Tap(windows[i].Child("Cross")), Tap(windows[i].Child("Cross")), Frames(15);
  EXPECT_TRUE(windows[0].IsShown());
  EXPECT_FALSE(level.Child("EndAnim").IsShown());
  Tap(windows[0].Child("Cross")), Frames(15);
  EXPECT_TRUE(level.Child("EndAnim").IsShown());
}

}  // namespace
