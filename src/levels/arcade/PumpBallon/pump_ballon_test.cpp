/*
 * Works the pump's lever and taps flying balloons, to check how air is added, when a balloon takes
 * off and when the level is won. Balloons are found by their order under one parent, where each
 * new one is added last. A balloon's collider tells its state: it is off on the pump, on in
 * flight, and off again once the balloon pops.
 */
#include "levels/toolkit/level_test.h"

namespace {

struct BalloonPump : InLevel {
  BalloonPump() : InLevel("BalloonPop") {}
  Node balloons = level.Child("Balloons");

  // The part that adds air runs from height 2.5 down to `to`, so `Stroke(1.5)` is 1 unit long and
  // the default is 3.5.
  void Stroke(float to = -1) {
    const Vec lever = level.Child("Lever").Position();
    Press(lever), Move({lever.x, 2.5}), Move({lever.x, to}), Lift();
  }
  void Tap(Node balloon) { Press(balloon.Position() + Vec(0, 1.8)), Lift(); }
};

TEST_F(BalloonPump, EachPumpStrokeAddsAirInProportionToItsLength) {
  const float limp = balloons.Child(0).Scale().x, growth = 0.0405f;  // added to the scale for each unit of a stroke
  Stroke(1.5), Frames(40);
  EXPECT_NEAR(balloons.Child(0).Scale().x, limp + growth, 0.001);
  Stroke(0), Stroke(0), Frames(40);
  EXPECT_NEAR(balloons.Child(0).Scale().x, limp + growth * (1 + 2 * 2.5f), 0.001);
}

TEST_F(BalloonPump, CopyingGuideGestureMovesLever) {
  const Vec before = level.Child("Lever").Position();
  Press(before), Move(before - Vec(0, 1.9));
  EXPECT_NEAR(level.Child("Lever").Position().y, before.y - 1.9, 0.01);
}

TEST_F(BalloonPump, ThreeGuideStrokesFillEachBalloon) {
  const Vec rest = level.Child("Lever").Position();
  for (int number = 0; number < 5; number++) {
    for (int stroke = 0; stroke < 3; stroke++) {
      EXPECT_FALSE(balloons.Child(number).Get<Collider>()->IsEnabled()) << number;
      Press(rest);
      // 48 steps of 0.05 make 2.4 units, the length of the stroke in the guide.
      for (int i = 1; i <= 48; i++) Move(rest - Vec(0, 0.05f * i)), Frames(1);
      Lift(), Frames(40);
    }
    EXPECT_TRUE(balloons.Child(number).Get<Collider>()->IsEnabled()) << number;
    Frames(100);  // until the next balloon is on the pump
  }
}

TEST_F(BalloonPump, BalloonTappedJustBeforePoppingCountsOnce) {
  const auto isLastFlying = [this] {
    return balloons.ChildCount() == 5 && balloons.Child(4).Get<Collider>()->IsEnabled();
  };
  for (int i = 0; i < 30 && !isLastFlying(); i++) Stroke(), Frames(35);
  Frames(40);  // half a second before the first one pops by itself
  const Node first = balloons.Child(0);
  ASSERT_TRUE(first.IsShown());
  // The first tap switches the collider off, so the second must not count. Otherwise the count
  // would reach five with one balloon still flying, and the win would come half a second early.
  Tap(first), Tap(first), Frames(8);
  EXPECT_FALSE(first.IsShown());
  Frames(230);  // two seconds after the last but one has popped
  EXPECT_FALSE(play::IsWon());
  Frames(90);
  EXPECT_TRUE(play::IsWon());
}

}  // namespace
