// Volleys in all directions stay in the field, and end soon.
#include "engine/body.h"
#include "engine/geometry.h"
#include "engine/line.h"
#include "levels/toolkit/level_test.h"
#include "play/stage.h"

namespace {

struct Bricks : InLevel {
  Bricks() : InLevel("HitBrick") {}
  // Hidden from the shot until all balls are back and lined up, so the tests use it to tell
  // whether a turn is running.
  Node label = level.Child("BallNum");
  // Leaves the finger down 0.8 from the ball, opposite to the shot: 0 degrees puts it straight
  // below. The caller lifts it to shoot or moves on to cancel.
  void Aim(float degrees) {  // angle from straight up, to the left if positive
    const Vec ball = level.Child("Ball0").Position();
    Press(ball), Move(ball - TurnedAbout({0, 0.8}, {}, {0, 0, 1}, degrees));
  }
};

TEST_F(Bricks, AllBallsStayInFieldAndReturnAfterEveryVolley) {
  for (int balls = 4; float degrees : {89.9f, -89.f, -86.f, 0.f, -60.f, 35.f}) {
    Aim(degrees), Lift();
    // Without a shot the label would stay visible, and the loop below would end at once without
    // checking a ball.
    ASSERT_FALSE(label.IsShown()) << degrees;
    for (int frames = 0; !label.IsShown(); frames++, Frames(1)) {
      ASSERT_LT(frames, 30 * 60) << degrees;
      for (Node ball : level.All<Body>()) ASSERT_TRUE(Rect(-4.9, -8.3, 9.8, 16.7).Contains(ball.Position())) << degrees;
    }
    EXPECT_EQ(play::TextOf(label), std::to_string(++balls));
  }
}

TEST_F(Bricks, ShallowShotKeepsRisingAfterWallBounce) {
  // At the default speed of 10, the ball climbs by 10 * cos(80°) = 1.74 per second. That is above
  // `leastClimb`, so a wall must not turn it downwards.
  Aim(80), Lift(), Frames(90);
  EXPECT_GT(level.Child("Ball0").Position().y, -6);
}

TEST_F(Bricks, NearlyHorizontalVolleyEndsSoon) {
  // Here the climb is only about 0.39 per second, below `leastClimb`, so the first wall sends the
  // ball down.
  Aim(87.75), Lift(), Frames(120);
  EXPECT_TRUE(label.IsShown());
}

TEST_F(Bricks, RestingThumbDoesNotBlockShot) {
  Press({-4, -8}, 1), Frames(20);
  Aim(0), Lift();
  EXPECT_FALSE(label.IsShown());
}

TEST_F(Bricks, FingerPressedDuringVolleyFiresOnlyAfterMoving) {
  for (bool swipes : {false, true}) {
    Aim(0), Lift(), Frames(20);
    // This point lies below the floor line, so the pull would count as an aim if `mustSwipe_`
    // didn't hold it back.
    Press({-3, -9});
    ASSERT_TRUE(Soon([this] { return label.IsShown(); }, 30s));
    if (swipes) Move({-2, -9.5});
    Frames(5), Lift();
    EXPECT_EQ(label.IsShown(), !swipes);
  }
}

TEST_F(Bricks, AimLineIsReflectedOnlyAtWalls) {
  for (auto [degrees, points] : {std::pair(0, 0u), {50, 2u}}) {
    Aim(float(degrees));
    EXPECT_EQ(level.Child("Line").Get<Line>()->Points().size(), 2u);
    EXPECT_EQ(level.Child("reflectLine").Get<Line>()->Points().size(), points);
    // A finger above the balls pulls upwards, which clears the direction before the lift.
    Move({0, 0}), Lift();
    EXPECT_TRUE(label.IsShown()) << "a cancelled aim must not fire";
  }
}

}  // namespace
