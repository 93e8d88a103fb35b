// A finger that presses what it slides over.
#include "levels/toolkit/poke_drag.h"

#include <gtest/gtest.h>

#include "engine/run/frame.h"
#include "engine/touch/fingers.h"

namespace {

struct Sheet : Component {
  std::string pressed;
  void Press(Node bubble) {
    pressed += bubble.Name();
    bubble.Get<BoxCollider>()->SetEnabled(false);
  }
};

struct Poking : testing::Test {
  Node stage = Scene().Create("Stage");
  Ref<Sheet> sheet = stage.Add<Sheet>();
  Ref<PokeBubbleWrapDragScript> finger = stage.Add<PokeBubbleWrapDragScript>();

  Poking() {
    for (int x = -2; x <= 2; x++) {
      Node bubble = stage.Create(std::string(1, char('c' + x)));  // "a" to "e", from left to right
      bubble.SetPosition({1.5f * float(x), 0});
      bubble.Add<BoxCollider>()->SetSize({1, 1});
    }
    finger->bubbleCallback = {sheet.operator->(), &Sheet::Press};
    finger->Init();
    NextFrameOfGame();
  }
  ~Poking() override {
    LiftAllFingers();
    NextFrameOfGame();
    stage.Destroy();
  }
  void Move(void (*act)(int, Vec), int index, float x) {
    act(index, MainCamera()->ToScreen({x, 0}));
    NextFrameOfGame();
  }
};

TEST_F(Poking, PressesAllOnItsWayInTheirOrder) {
  Move(PressFinger, 0, 3);
  Move(MoveFinger, 0, -3);         // in a single frame
  EXPECT_EQ(sheet->pressed, "edcba");
}

TEST_F(Poking, PausesWhileThereIsASecondFinger) {
  Move(PressFinger, 0, -3);
  Move(PressFinger, 1, 3);
  Move(MoveFinger, 0, 0);
  EXPECT_EQ(sheet->pressed, "a");
  LiftFinger(1);
  NextFrameOfGame();
  Move(MoveFinger, 0, 1.5);
  EXPECT_EQ(sheet->pressed, "acd");
}

TEST_F(Poking, EndsWhatItHasBegunBeforeItRests) {
  Move(PressFinger, 0, -3);
  finger->DisableTouch();
  Move(MoveFinger, 0, -1.5);
  LiftFinger(0);
  NextFrameOfGame();
  Move(PressFinger, 0, 3);
  EXPECT_EQ(sheet->pressed, "ab");
}

}  // namespace
