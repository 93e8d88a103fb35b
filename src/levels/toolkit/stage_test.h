// For tests: an empty stage, and fingers on it.
#ifndef LEVELS_TOOLKIT_STAGE_TEST_H
#define LEVELS_TOOLKIT_STAGE_TEST_H

#include <gtest/gtest.h>

#include "engine/run/frames_test.h"
#include "engine/touch/fingers.h"
#include "game/level.h"

struct OnStage : testing::Test {
  Node stage = Scene().Create("Stage");
  ~OnStage() override {
    LiftAllFingers();
    Frames(1);
    stage.Destroy();
  }

  void Press(Vec world, int finger = 0) {
    PressFinger(finger, MainCamera()->ToScreen(world));
    Frames(1);
  }
  void Move(Vec world, int finger = 0) {
    MoveFinger(finger, MainCamera()->ToScreen(world));
    Frames(1);
  }
  void Lift(int finger = 0) {
    LiftFinger(finger);
    Frames(1);
  }
  Node Thing(std::string_view name, Vec place) {
    Node thing = stage.Create(name);
    thing.SetPosition(place);
    thing.Add<BoxCollider>()->SetSize({1, 1});
    return thing;
  }
};

#endif
