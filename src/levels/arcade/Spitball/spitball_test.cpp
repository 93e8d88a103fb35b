// Throws with the swipes of a real hand, and how they are counted.
#include "engine/geometry.h"
#include "engine/run/frame.h"
#include "engine/space.h"
#include "levels/toolkit/level_test.h"
#include "play/hand.h"
#include "play/stage.h"

namespace {

// Throws paper balls with a simulated hand, in a level with a resting bin and in one with a
// sliding bin, and checks hits, forces and the life of the balls. Swipe makes one throw; GoesIn
// restarts the level first and reports whether that ball vanished in the bin. Balls lists the
// visible balls by age, so the front one was thrown first and the back one is in the hand once the
// finger is lifted.
struct PaperTossLevel : InLevel {
  explicit PaperTossLevel(const char* name = "PaperToss") : InLevel(name) {}

  // Swipes by `length` pixels, in a direction that is `degrees` to the right of straight up.
  void Swipe(float length, Seconds time, float degrees = 0) {
    hand.Press({Screen().width / 2, 400});
    hand.Fling(TurnedAbout({0, length}, {}, {0, 0, 1}, -degrees), time);
  }

  bool GoesIn(float length, Seconds time, float degrees, Seconds after = 0s) {
    PlayAgain(0);
    hand.Wait(after);
    Swipe(length, time, degrees);
    Node ball = Balls().front();
    // The bin hides a ball that gets deep enough. The wait of 240 frames is 4s, shorter than the
    // 5s a thrown ball lives, so a miss that has timed out can't pass for a hit.
    for (int frames = 0; frames < 240 && ball.IsShown(); frames++) Frames(1);
    return !ball.IsShown();
  }

  std::vector<Node> Balls() const {  // visible balls, the oldest first
    std::vector<Node> balls = level.Children();
    // A thrown ball is renamed to "thrown zhituan", so the name is searched and not compared.
    std::erase_if(balls, [](Node node) { return !node.IsShown() || !node.NameContains("zhituan"); });
    return balls;
  }

  play::Hand hand{NextFrameOfGame};
};

struct MovingBin : PaperTossLevel {
  MovingBin() : PaperTossLevel("ThrowPapers") {}
  std::string Count() const { return play::TextOf(level.Child("TipBG")); }
};

TEST_F(PaperTossLevel, SwipesAtAnyUsualSpeedHitBinIfAimedAtIt) {
  struct Swiped {
    float length;
    Seconds time;
    float degrees;  // the swipe may be off by this angle to either side
  };
  for (auto [length, time, degrees] :
       {Swiped{200, 0.5s, 14}, {300, 0.3s, 14}, {500, 0.25s, 8}, {600, 0.15s, 5}, {700, 0.1s, 3}}) {
    // For a tolerance of 14 degrees this tries -14, -7, 0, 7 and 14.
    for (float fraction : {-1.f, -0.5f, 0.f, 0.5f, 1.f})
      EXPECT_TRUE(GoesIn(length, time, degrees * fraction)) << length << " pixels, off by " << degrees * fraction;
    EXPECT_FALSE(GoesIn(length, time, 30)) << length;
  }
  EXPECT_FALSE(GoesIn(1500, 0.1s, 0)) << "far too hard";
  EXPECT_FALSE(level.Child("TipBG").IsShown());
}

TEST_F(PaperTossLevel, ThrowForceIsLimitedAndHardBackwardSwipeThrowsHard) {
  // Forward forces are limited by size before sign: an upward force of -3 is raised to the minimum
  // of 5, but -13 exceeds 12 in size and becomes 12. Sideways, the sign is kept.
  for (auto [step, force] : {std::pair(Vec(0, 20), Vec(0, 5, 2)),
                             {Vec(0, -20), Vec(0, 5, 2)},
                             {Vec(0, -300), Vec(0, 12, 4.8f)},
                             {Vec(-200, 300), Vec(-1.4f, 12, 4.8f)}}) {
    Ref<Body3D> ball = Balls().back().Get<Body3D>();
    hand.Press(Screen().Centre());
    hand.Nudge({0, 10});
    hand.Flick(step);
    // The ball starts at rest, so its mass times its velocity right after the throw is the impulse
    // it got.
    EXPECT_LT(Length(ball->Velocity() * ball->Mass() - force), 0.2f) << step.y;  // gravity has already slowed the ball
  }
}

TEST_F(PaperTossLevel, FlickWithinOneFrameThrowsBall) {
  for (int framesUntilLift : {0, 1}) {
    Ref<Body3D> ball = Balls().back().Get<Body3D>();
    PressFinger(0, Screen().Centre()), Frames(1);
    MoveFinger(0, Screen().Centre() + Vec(0, 300)), Frames(framesUntilLift);
    Lift(), Frames(1);
    EXPECT_GT(ball->Velocity().y, 0) << framesUntilLift;
    // The first pass leaves one thrown ball and the next one, which makes 2. The second pass adds
    // another, which makes 3, as no ball is old enough to vanish.
    EXPECT_EQ(Balls().size(), 2u + framesUntilLift);
  }
}

TEST_F(PaperTossLevel, NextBallAppearsOnLiftAndMissedBallVanishesAfterFiveSeconds) {
  hand.Press(Screen().Centre());
  // A tap without a swipe throws nothing, so lifting the finger must not bring a second ball.
  hand.Lift();
  EXPECT_EQ(Balls().size(), 1u);
  hand.Press(Screen().Centre());
  hand.MoveTo(hand.Point() + Vec(400, 200));
  hand.Wait(4.5s);
  EXPECT_EQ(Balls().size(), 1u);
  // Now 5.1s have passed since the throw. The finger is still down, so no ball has taken the place
  // of the old one.
  hand.Wait(0.6s);
  EXPECT_EQ(Balls().size(), 0u);
  hand.Lift();
  EXPECT_EQ(Balls().size(), 1u);
}

TEST_F(PaperTossLevel, BallBehindBinRollsOutIntoView) {
  constexpr float besideBin = 1.7;
  for (float length : {1200, 1300, 1500, 1700}) {
    PlayAgain(0);
    hand.Wait(0s);
    Swipe(length, 0.1s);
    const Node ball = Balls().front();
    Frames(240);
    EXPECT_GT(std::abs(ball.Position().x), besideBin) << length;
  }
}

TEST_F(MovingBin, StraightSwipeHitsMovingBinAtLeastAThirdOfTheTime) {
  int hits = 0;
  const int moments = 24;  // spread over the time in which the bin slides there and back
  // The throws start about 0.26s apart. Of the 24, at least 8 and at most 15 may hit, so the bin
  // must neither be out of reach nor too easy.
  for (int moment = 0; moment < moments; moment++) hits += GoesIn(500, 0.25s, 0, 6.2s * moment / moments);
  EXPECT_GE(hits, moments / 3);
  EXPECT_LT(hits, moments * 2 / 3);
}

TEST_F(MovingBin, BallsAreCountedDownAndLateBallIsIgnored) {
  Node bin = level.Child("Bin");
  // Three hits win, so the fourth ball is the late one. The swipes go far to the side to keep the
  // balls out of the bin until the test puts them there.
  for (int throws = 0; throws < 4; throws++) Swipe(300, 0.1s, 60);
  std::string counted = Count();
  std::vector<Node> thrown = Balls();
  // The last ball is still waiting to be thrown.
  thrown.pop_back();
  for (Node ball : thrown) {
    ball.SetPosition(bin.Position());
    Frames(4);
    counted += Count();
  }
  // The count starts at 3 and falls to 0 with the third ball; the fourth leaves it at 0.
  EXPECT_EQ(counted, "32100");
  Vec stopped = bin.Position();
  Frames(30);
  EXPECT_EQ(bin.Position(), stopped);
  EXPECT_TRUE(play::IsWon());
}

}  // namespace
