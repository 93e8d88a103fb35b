// A finger that presses what it slides over.
#include "levels/toolkit/touch/poking.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct Poking : OnStage {
  Ref<PokeBubbleWrapDragScript> finger = stage.Add<PokeBubbleWrapDragScript>();

  Poking() {
    // "a" to "e", from left to right
    for (int x = -2; x <= 2; x++) Thing(std::string(1, char('c' + x)), {1.5f * float(x), 0});
    finger->bubbleCallback = {owner, [this](Node bubble) {
                                told += bubble.Name();
                                bubble.Get<BoxCollider>()->SetEnabled(false);
                              }};
    finger->Init();
    Frames(1);
  }
};

TEST_F(Poking, PressesAllOnItsWayInTheirOrder) {
  Press({3, 0});
  Move({-3, 0});  // in a single frame
  EXPECT_EQ(told, "edcba");
}

TEST_F(Poking, PausesWhileASecondFingerMoves) {
  Press({-3, 0});
  Press({3, 3}, 1), Move({-1.5, 0});
  EXPECT_EQ(told, "ab");
  Move({3, 5}, 1), Move({1.5, 0});
  EXPECT_EQ(told, "ab");
  Lift(1), Move({3, 0});
  EXPECT_EQ(told, "abde");
}

TEST_F(Poking, EndsWhatItHasBegunBeforeItRests) {
  finger->SetTouchDownAndTouchUpCallback(Tell("down "), Tell("up "));
  Press({-3, 0});
  finger->DisableTouch();
  Move({-1.5, 0});
  Lift();
  Press({3, 0});
  EXPECT_EQ(told, "down ab");
}

TEST_F(Poking, GoesOnBelowButtons) {
  ButtonAtTheRight button(stage);
  Press({-3, 0}), Move({3, 0});
  EXPECT_EQ(told, "abcde");
}

}  // namespace
