// An object dropped behind a button moves out from there, on any screen.
#include "levels/toolkit/touch/reach.h"

#include "levels/toolkit/level_test.h"

namespace {

struct Reach : InLevel {
  const Rect usual = Screen();
  Reach() : InLevel("Jewelry") {}
  ~Reach() override { SetScreen(int(usual.width), int(usual.height)); }
};

TEST_F(Reach, OffsetIntoReachMovesObjectsOnlyFromBehindButtons) {
  for (auto [width, height] : {std::pair(1125, 2436), {720, 1280}, {1080, 2520}, {1536, 2048}}) {
    GameController::ResetGameState();
    SetScreen(width, height);
    play::Start("Jewelry"), Frames(2);
    EXPECT_EQ(OffsetIntoReach(Rect::Around(Vec(Screen().width, Screen().height) / 2, {})), Vec());
    for (const char* button : {"InGameView/Back", "InGameView/Skip"}) {
      const Vec point = play::ScreenPointOf(play::Find(button));
      ASSERT_FALSE(AllWidgetsAt(point).empty()) << button;
      EXPECT_TRUE(AllWidgetsAt(point + OffsetIntoReach(Rect::Around(point, {}))).empty()) << button << ", " << width;
    }
  }
}

}  // namespace
