// Tests which passages through a ring count, and how the ball behaves under wild tapping.
#include "engine/body.h"
#include "levels/toolkit/level_test.h"
#include "play/stage.h"

namespace {

struct FlappyBall : InLevel {
  FlappyBall() : InLevel("FlappyJump") {}
  Ref<Body> ball = level.Child("Basketball").Get<Body>();
  std::string Throw(Vec from, Vec speed, int frames) {
    ball.SetPosition(from), ball->SetVelocity(speed), Frames(frames);
    return play::TextOf(play::Find("GoalText"));
  }
};

TEST_F(FlappyBall, OnlyFallingThroughRingCounts) {
  // The ball falls between the rings at 7 and 17.
  EXPECT_EQ(Throw({10.5, 3}, {}, 60), "0/5");
  // On its way up, the ball leaves the lower trigger before the upper one, which is the wrong
  // order.
  EXPECT_EQ(Throw({7, -2}, {0, 20}, 30), "0/5");
  EXPECT_EQ(Throw({7, 3}, {}, 60), "1/5");
}

TEST_F(FlappyBall, BallPassesRimFromBelowAndLandsOnItFromAbove) {
  Throw({4.9, -2}, {0, 16}, 18);
  EXPECT_GT(ball.Position().y, 1.8);
  Throw({4.9, 2.5}, {}, 30);
  EXPECT_GT(ball.Position().y, 1);
}

TEST_F(FlappyBall, SlowTappingCanWin) {
  constexpr int framesToATap = 48;
  for (int taps = 0; taps < 150 && play::TextOf(play::Find("GoalText")) != "5/5"; taps++) {
    const std::vector<Node> rings = level.Child("Rings").Children();
    // A ring stays the next one until the ball is 0.8 past it. The search finds one because
    // BasketballScript keeps a ring more than 10 ahead.
    const auto next =
        std::ranges::find_if(rings, [&](Node ring) { return ring.Position().x > ball.Position().x - 0.8f; });
    const Vec way = next->Position() - ball.Position();
    const bool isOverIt = std::abs(way.x) < 1.2f && way.y < -0.5f;
    // Over the ring, the ball is left to drop through. It may also sink while the ring is 2 or
    // more below it.
    if (!isOverIt && way.y > -2) Press(MainCamera().Position()), Lift();
    Frames(framesToATap);
  }
  EXPECT_EQ(play::TextOf(play::Find("GoalText")), "5/5");
}

TEST_F(FlappyBall, EveryKindOfRingHasFourColliders) {
  // Two solid rims, and the two triggers above and below the hole.
  for (Node kind : level.Child("Kinds").Children()) EXPECT_EQ(kind.All<Collider>().size(), 4u) << kind.Name();
}

TEST_F(FlappyBall, BallStaysOnScreenUnderRapidTapping) {
  for (int taps = 0; taps < 300; taps++) {
    Press(MainCamera().Position()), Lift();
    ASSERT_LT(std::abs(ball.Position().y), 9.5f);
  }
  EXPECT_GT(ball.Position().x, 20);
  // With the ball at 16, the slot is int(0.9) + 2 = 2, whose ring hangs at 7 + 2 * 10 = 27.
  EXPECT_GT(level.Child("Rings").Children().back().Position().x, ball.Position().x + 10);
}

}  // namespace
