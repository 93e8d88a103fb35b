// ToolPullScript and WatchForTouch.
#include "levels/toolkit/touch/gestures.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct Gestures : OnStage {};

TEST_F(Gestures, PullScriptReportsOnlyOneDownwardPull) {
  auto pull = stage.Add<ToolPullScript>();
  pull->Init(Tell("pulled "));
  pull->SetTouchDownAndTouchUpCallback(Tell("down "), Tell("up "));
  Frames(1);
  pull->DisableTouch();
  Press({0, 0}), Move({0, -3}), Lift();
  pull->EnableTouch();
  Press({0, 0}), Move(Pixels(60, 0)), Move(Pixels(0, 51));
  EXPECT_EQ(recorded, "down ");
  Move(Pixels(30, -41)), Lift();
  pull->Load();
  Press({0, 0}), Move({0, -3}), Lift();
  EXPECT_EQ(recorded, "down pulled ");
}

TEST_F(Gestures, PullDistanceCountsFromFingersHighestPoint) {
  auto pull = stage.Add<ToolPullScript>();
  pull->Init(Tell("pulled"));
  Frames(1);
  Press({0, 0}), Move({0, 3}), Move(Vec(0, 3) - Pixels(0, 45));
  EXPECT_EQ(recorded, "");
  Move(Vec(0, 3) - Pixels(0, 55));
  EXPECT_EQ(recorded, "pulled");
}

TEST_F(Gestures, WatchForTouchAcceptsTapsAndStrokesThatBeginOnNode) {
  const Node lamp = AddNode("Switch", {0, 0});
  for (auto [from, to, isTouched] : {std::tuple(Vec(0, 0), Vec(0, 0), true),
                                     {{0, 0}, {0, 4}, true},
                                     {{0, 4}, {0, 0}, false},
                                     {{0, 4}, {0, 4}, false}}) {
    const auto touched = WatchForTouch(lamp);
    bool was = touched();
    auto look = [&] { was |= touched(); };
    Press(from), look(), Move(to), look();
    EXPECT_FALSE(was) << "the finger is still down";
    Lift(), look();
    EXPECT_EQ(was, isTouched) << from.y << " to " << to.y;
  }
}

TEST_F(Gestures, SlightlyEarlyStrokeCountsUnlessItDraggedSomething) {
  const Node lamp = AddNode("Switch", {0, 0});
  for (bool hasLed : {false, true}) {
    Press({0, 0});
    if (hasLed) Move({0, 4}), Move({0, 0});
    const auto touched = WatchForTouch(lamp);
    bool was = touched();
    Move({0, 4}), was |= touched();
    Lift(), was |= touched();
    EXPECT_EQ(was, !hasLed);
  }
}

}  // namespace
