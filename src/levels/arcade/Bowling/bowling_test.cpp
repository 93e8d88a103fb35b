// Throws with the swipes of a real hand, and how they end a round.
#include "engine/geometry.h"
#include "engine/random.h"
#include "engine/run/frame.h"
#include "engine/space.h"
#include "levels/toolkit/level_test.h"
#include "play/hand.h"
#include "play/stage.h"
#include "ui/finger_guides.h"

namespace {

using GameController::BowlingFinishNumber;

// Throws the ball in the real level and reads the outcome from two things: BowlingFinishNumber,
// which goes up when a round is cleared, and level, which becomes empty when the round's level is
// replaced. A typical test calls RestartLevel, arranges the pins, then calls Swipe and Watch
// before it checks either of them. Pins must be arranged after the restart, since that brings in a
// new set.
struct BowlingLevel : InLevel {
  BowlingLevel() : InLevel("Bowling") {}
  // The number outlives the level, so a leftover value would make the next test begin in a later
  // round.
  ~BowlingLevel() override { BowlingFinishNumber = 0; }

  static Node AddNode(const char* name) { return GameController::CurrentGameObj().Child(name); }
  static Node Ball() { return AddNode("Ball"); }

  void RestartLevel() {
    // This has to come before the restart, because the new ball and controller read the number as
    // they start.
    BowlingFinishNumber = 0;
    PlayAgain(30);
  }

  void Swipe(Vec way, Seconds time = 0.25s) {
    hand.Press(play::ScreenPointOf(Ball()));
    hand.Fling(way, time);
  }
  static Vec Aslant(float degrees, Vec way = {0, 500}) { return TurnedAbout(way, {}, {0, 0, 1}, -degrees); }

  // Waits until the ball is back or the round is over, and returns how long that took.
  Seconds Watch() {
    // The wait ends at once if the ball is still within 0.05 of its start, so the ball must have
    // left before Watch is called. The limit of 1200 frames is 20 seconds.
    int frames = 0;
    while (level && Length(Ball().Position() - start) > 0.05f && frames < 1200) Frames(1), frames++;
    return Seconds(float(frames) / 60);
  }

  static std::vector<Node> Standing() {
    std::vector<Node> pins = AddNode("Pins").Children();
    // The factor 0.995 allows about 5.7 degrees of tilt, slightly more than the game's 5, so a pin
    // at 5.5 degrees is down for the game but still listed here. Scaling by the pin's height
    // factor is needed because the direction carries the scale.
    std::erase_if(pins, [](Node pin) { return pin.DirectionToWorld({0, 1, 0}).y < 0.995f * pin.Scale().y; });
    return pins;
  }

  static Node LeaveOnePin() {
    // Hidden pins are ignored when the round is judged, so the remaining pin alone decides it.
    // This relies on Pin1 being the first child.
    for (Node pin : AddNode("Pins").Children()) pin.Show(pin.Index() == 0);
    return AddNode("Pin1");
  }

  play::Hand hand{NextFrameOfGame};
  const Vec start = Ball().Position();
};

TEST_F(BowlingLevel, SwipesWithinTenDegreesAreMostlyStrikes) {
  int throws = 0, strikes = 0, left = 0;
  for (float degrees = -10; degrees <= 10; degrees += 2)
    for (Seconds time : {0.12s, 0.4s}) {
      RestartLevel();
      Swipe(Aslant(degrees), time);
      Watch();
      throws++;
      // After a restart and a single throw the number is 0 or 1, so adding it counts the strikes.
      strikes += BowlingFinishNumber;
      if (level) left += int(Standing().size());
      else EXPECT_EQ(BowlingFinishNumber, 1) << degrees << " degrees end in the gutter";
    }
  EXPECT_GE(strikes, throws / 2);
  // Eleven angles at two speeds give 22 throws; on average, at most one pin may be left per throw.
  EXPECT_LE(left, throws);
}

TEST_F(BowlingLevel, SwipeAtLastPinKnocksItOverAtAnyPosition) {
  for (Vec place : {Vec(-1.56f, 0, 3.4f), Vec(1.56f, 0, 3.4f), Vec(0.5f, 0, 1.6f), Vec(2.1f, 0, 4.5f), Vec(0, 0, 4.62f),
                    Vec(-2.42f, 0, 4.62f)})
    for (float degrees : {-3, 0, 3}) {
      RestartLevel();
      Node pin = LeaveOnePin();
      pin.SetPosition({.x = place.x, .z = place.z});
      Swipe(Aslant(degrees, play::ScreenPointOf(pin) - play::ScreenPointOf(Ball())), 0.4s);
      Watch();
      EXPECT_EQ(BowlingFinishNumber, 1) << place.x << ", off by " << degrees;
    }
}

TEST_F(BowlingLevel, InaccurateThrowsClearRoundWithinSixThrows) {
  Random::Seed(3);
  for (int round = 0; round < 15; round++) {
    RestartLevel();
    int throws = 0;
    for (; level && throws < 6; throws++) {
      // The list can't be empty here: the ball comes back only if a pin is within the game's 5
      // degrees, and Standing accepts a little more.
      Vec aim = play::ScreenPointOf(Standing().front()) - play::ScreenPointOf(Ball());
      Swipe(Aslant(Random::Float(-5, 5), aim), Seconds(Random::Float(0.2f, 0.6f)));
      Watch();
    }
    EXPECT_EQ(BowlingFinishNumber, 1) << round;
  }
}

TEST_F(BowlingLevel, PinCountsAsDownWhenTiltedMoreThanFiveDegrees) {
  for (auto [angles, isDown] : {std::pair(Vec(0, 0, 4), false),
                                {Vec(0, 0, -1), false},
                                {Vec(0, 120, 0), false},
                                {Vec(0, 0, 6), true},
                                {Vec(0, 0, -6), true},
                                {Vec(90, 0, 0), true}}) {
    RestartLevel();
    Node pin = LeaveOnePin();
    // A kinematic pin keeps the exact angle given below. The controller makes pins dynamic when
    // the level starts, so this must follow the restart.
    pin.Get<Body3D>()->SetType(BodyType::Kinematic);
    pin.SetPosition({.x = 2});
    pin.SetAngles(angles);
    Swipe({0, 500});
    Watch();
    EXPECT_EQ(BowlingFinishNumber, isDown) << angles.x << " " << angles.y << " " << angles.z;
  }
}

TEST_F(BowlingLevel, PinsKeepPositionBetweenThrowsAndCornerPinCanBeHit) {
  Node fallen = AddNode("Pin4"), pushed = AddNode("Pin7");
  for (Node pin : AddNode("Pins").Children()) pin.Show(pin == fallen || pin == pushed);
  fallen.SetPosition({.x = 2});
  fallen.SetAngles({0, 0, 80});
  pushed.SetPosition({-2.4f, pushed.Position().y, 4.6f});
  // Lets both pins come to rest first, so that the positions noted next don't include their
  // settling.
  Frames(60);
  const Vec lies = fallen.Position(), stands = pushed.Position();
  Swipe({0, 500});
  Watch();
  ASSERT_TRUE(level);
  Frames(60);
  EXPECT_LT(Length(fallen.Position() - lies), 0.1f);
  EXPECT_LT(Length(pushed.Position() - stands), 0.1f);
  // The other pin already lies, so knocking over this one clears the round.
  Swipe(play::ScreenPointOf(pushed) - play::ScreenPointOf(Ball()), 0.4s);
  Watch();
  EXPECT_EQ(BowlingFinishNumber, 1);
}

TEST_F(BowlingLevel, PullingBallBackShootsItLikeASlingshot) {
  Swipe({0, -350});
  // A pull is thrown only when the finger lifts, so the ball may still be at its start; without
  // these frames Watch could return immediately.
  Frames(10), Watch();
  EXPECT_TRUE(BowlingFinishNumber == 1 || Standing().size() < 5);
}

TEST_F(BowlingLevel, HeldBallIsNotThrownWhenAViewOpens) {
  const Vec from = play::ScreenPointOf(Ball());
  PressFinger(0, from), Frames(2);
  // This pull is long enough to be thrown on lifting, but the ball throws at the end of a touch
  // only if the finger was really lifted.
  MoveFinger(0, from - Vec(0, 350)), Frames(2);
  ViewController::ShowView("GameSettingView"), Frames(2);
  ViewController::CloseView("GameSettingView"), Frames(60);
  EXPECT_LT(Length(Ball().Position() - start), 1);
}

TEST_F(BowlingLevel, GuideHandReturnsToBallWhenNothingIsThrown) {
  Swipe({-300, 0});
  EXPECT_FALSE(ViewController::FindView("FixFingerGuide"));
  // 320 frames are about 5.3 seconds, just over the 5 quiet seconds after which the ball shows the
  // guide again. The sideways swipe only slid the ball, so it still waits to be thrown.
  Frames(320);
  Ref<FixFingerGuide> view = ViewController::FindView("FixFingerGuide").Get<FixFingerGuide>();
  ASSERT_TRUE(view);
  EXPECT_LT(Length(play::ScreenPointOf(view->GuideOf(GuideStep::BowlingFingerGuide)) - play::ScreenPointOf(Ball())),
            60);
}

TEST_F(BowlingLevel, BallReturnsLaterAfterSecondMiss) {
  LeaveOnePin().SetPosition({.x = 2});
  // One second of each wait is the roll time. The rest is the check timer, about 0.5 seconds at
  // first and 2 after ResetState has set the longer interval.
  for (float seconds : {1.5f, 3.f}) {
    Swipe({0, 500}, 0.05s);
    Frames(30);
    EXPECT_EQ(SoundMgr::StateOfLoop(), SoundMgr::LoopState::Held);
    EXPECT_NEAR(0.5f + Watch().count(), seconds, 0.1f);
    EXPECT_FALSE(SoundMgr::LoopSoundPlayer().IsPlaying());
  }
}

TEST_F(BowlingLevel, SidewaysSwipesKeepBallOnLaneAndTouchBesideBallDoesNothing) {
  ASSERT_TRUE(ViewController::FindView("FixFingerGuide"));
  hand.Press(play::ScreenPointOf(Ball()) + Vec(300, 0));
  hand.Fling({0, 500}, 0.2s);
  EXPECT_FALSE(ViewController::FindView("FixFingerGuide"));
  EXPECT_NEAR(Ball().Position().z, start.z, 0.01f);
  // Each swipe drifts back too little to count as a pull, so it slides the ball. Together they
  // would go beyond the playroom, whose limits of 2.2 sideways and 0.5 in depth give the values
  // below.
  for (int slides = 0; slides < 8; slides++) Swipe({-500, -40});
  Frames(600);
  ASSERT_TRUE(level);
  EXPECT_EQ(Standing().size(), 10u);
  EXPECT_NEAR(Ball().Position().x, -2.2f, 0.01f);
  EXPECT_NEAR(Ball().Position().z, start.z - 0.5f, 0.01f);
}

TEST_F(BowlingLevel, WallHitRestartsRoundOnlyBeforeAPinIsHit) {
  BowlingFinishNumber = 1;
  Swipe(Aslant(50));
  Watch();
  EXPECT_FALSE(level);
  EXPECT_EQ(BowlingFinishNumber, 1);
  // The ball shows its guide at the start only in the first round, when the number is 0.
  EXPECT_FALSE(ViewController::FindView("FixFingerGuide"));

  RestartLevel();
  AddNode("Pin7").Get<Body3D>()->SetType(BodyType::Kinematic);  // this pin can't fall, so the round goes on
  // The straight throw hits a pin, and the ball remembers that through ResetState, so the second
  // throw's wall hit no longer ends the round.
  for (float degrees : {0, 50}) Swipe(Aslant(degrees)), Watch();
  EXPECT_TRUE(level);
}

TEST_F(BowlingLevel, WallHitWinsIfNoPinStands) {
  // With all pins hidden, the check for fallen pins holds trivially, so the wall hit leads
  // straight to the win, whatever the round.
  LeaveOnePin().Hide();
  Swipe(Aslant(50));
  Frames(80);
  EXPECT_TRUE(play::IsWon());
}

TEST_F(BowlingLevel, SkippingWhileBallRollsDoesNotRestartLevel) {
  LeaveOnePin();
  Swipe({0, 500});
  // Skips before the throw is judged, then waits 7 seconds, long enough for a late judgement to
  // show itself by restarting Bowling.
  Push(play::Find("InGameView/Skip")), Frames(7 * 60);
  EXPECT_NE(GameController::CurrentLevelId(), "Bowling");
}

TEST_F(BowlingLevel, SkippingLevelResetsRoundNumber) {
  BowlingFinishNumber = 2;
  GameController::SkipLevel();
  Frames(180);
  EXPECT_EQ(BowlingFinishNumber, 0);
}

}  // namespace
