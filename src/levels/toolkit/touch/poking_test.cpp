// A finger that presses what it slides over.
#include "levels/toolkit/touch/poking.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct Poking : OnStage {
  Ref<PokeBubbleWrapDragScript> finger = stage.Add<PokeBubbleWrapDragScript>();

  Poking() {
    // "a" to "e", from left to right
    for (int x = -2; x <= 2; x++) AddNode(std::string(1, char('c' + x)), {1.5f * float(x), 0});
    finger->bubbleCallback = {owner, [this](Node bubble) {
                                recorded += bubble.Name();
                                bubble.Get<BoxCollider>()->SetEnabled(false);
                              }};
    finger->Init();
    Frames(1);
  }
};

TEST_F(Poking, FingerPressesAllBubblesOnItsWayInOrder) {
  Press({3, 0});
  Move({-3, 0});  // in a single frame
  EXPECT_EQ(recorded, "edcba");
}

TEST_F(Poking, PokingPausesWhileASecondFingerMoves) {
  Press({-3, 0});
  Press({3, 3}, 1), Move({-1.5, 0});
  EXPECT_EQ(recorded, "ab");
  Move({3, 5}, 1), Move({1.5, 0});
  EXPECT_EQ(recorded, "ab");
  Lift(1), Move({3, 0});
  EXPECT_EQ(recorded, "abde");
}

TEST_F(Poking, CurrentStrokeContinuesAfterTouchIsDisabled) {
  finger->SetTouchDownAndTouchUpCallback(Tell("down "), Tell("up "));
  Press({-3, 0});
  finger->DisableTouch();
  Move({-1.5, 0});
  Lift();
  Press({3, 0});
  EXPECT_EQ(recorded, "down ab");
}

TEST_F(Poking, PokingContinuesBehindButtons) {
  ButtonAtTheRight button(stage);
  Press({-3, 0}), Move({3, 0});
  EXPECT_EQ(recorded, "abcde");
}

}  // namespace
