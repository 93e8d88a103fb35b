#include "levels/toolkit/level_test.h"

namespace {

struct Bottles : InLevel {
  Bottles() : InLevel("ColorBallSort2") { Frames(90); }

  void Sort() {
    const std::pair<const char*, float> homes[] = {{"green", -2.5f}, {"pink", 0}, {"purple", 2.5f}};
    for (Node ball : level.Child("Balls").Children())
      for (const auto& [color, x] : homes)
        if (ball.IsShown() && ball.NameContains(color)) ball.SetPosition({.x = x});
  }
};

TEST_F(Bottles, BallRollingInLateStillWins) {
  Press({0, 8}), Lift(), Frames(90);
  Sort();
  Frames(10);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(Bottles, LevelIsWonWhileABallIsLiftedAboveItsBottle) {
  Sort();
  Press(level.Child("Balls").Children().back().Position()), Lift(), Frames(80);
  EXPECT_TRUE(IsWonNow());
}

}  // namespace
