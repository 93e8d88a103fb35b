// Pulls for whoever listens for longer.
#include "levels/toolkit/touch/gestures.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct Gestures : OnStage {};

TEST_F(Gestures, PullsDownOnlyAndOnce) {
  auto pull = stage.Add<ToolPullScript>();
  pull->Init(Tell("pulled "));
  pull->SetTouchDownAndTouchUpCallback(Tell("down "), Tell("up "));
  Frames(1);
  pull->DisableTouch();
  Press({0, 0}), Move({0, -3}), Lift();
  pull->EnableTouch();
  Press({0, 0}), Move(Pixels(60, 0)), Move(Pixels(0, 51));
  EXPECT_EQ(told, "down ");
  Move(Pixels(30, -41)), Lift();
  pull->Load();
  Press({0, 0}), Move({0, -3}), Lift();
  EXPECT_EQ(told, "down pulled ");
}

}  // namespace
