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

struct Sweets : InLevel {
  Sweets() : InLevel("ColorCandySort") {}

  bool IsInAJar(Vec place) const {
    return std::ranges::any_of(level.Child("Bottles").Children(),
                               [=](Node jar) { return std::abs(place.x - jar.Position().x) < 1; });
  }
};

TEST_F(Sweets, SweetPulledDownPushesNoneThroughGlass) {
  const size_t count = level.Child("Ball").ChildCount();
  for (size_t held = 0; held < count; held++) {
    PlayAgain(90);
    const std::vector<Node> sweets = level.Child("Ball").Children();
    const Vec from = sweets[held].Position();
    Press(from), Frames(2);
    for (int step = 1; step <= 20; step++) Move(from + Vec(-1, -3) * (float(step) / 20));
    Frames(20), Lift(), Frames(200);
    for (Node sweet : sweets) EXPECT_TRUE(IsInAJar(sweet.Position())) << held << ", " << sweet.Name();
  }
}

TEST_F(Sweets, SweetReleasedOverAnotherJarFallsAtOnce) {
  Frames(90);
  const Node sweet = level.Child("r1_Ball");
  const float from = sweet.Position().x, to = level.Child("blue_Bottle").Position().x;
  Press(sweet.Position()), Move({from, 5}), Frames(20), Move({to, 5}), Frames(20);
  const float height = sweet.Position().y;
  Lift(), Frames(12);
  EXPECT_LT(sweet.Position().y, height - 1);
}

}  // namespace
