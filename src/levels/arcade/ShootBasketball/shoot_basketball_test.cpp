// Shots with the swipes of a real hand, and how the hoop moves after a basket.
#include "data/global.h"
#include "engine/geometry.h"
#include "engine/run/frame.h"
#include "levels/toolkit/level_test.h"
#include "play/hand.h"
#include "play/stage.h"

namespace {

// Plays the basketball level through swipes and checks which shots score and how the hoop moves
// afterwards. Begin sets the number of baskets and restarts the level; Scores then swipes, waits
// until the ball is gone or the level is won, and compares the displayed count before and after.
// The config is global, so the destructor resets it for later tests.
struct BasketballCourt : InLevel {
  BasketballCourt() : InLevel("ShootBasketball") {}
  ~BasketballCourt() override { Global::SetRemoteConfig({}); }

  void Begin(int ballsNeeded) {
    // The controller reads the config while it is being constructed, so the number has to be set
    // before the level restarts.
    Global::SetRemoteConfig({.ShootBasketballTargetNum = ballsNeeded});
    PlayAgain();
  }

  // Swipes from the ball, `degrees` to the left of the net, and waits for the next ball. Returns whether the first ball
  // went in.
  bool Scores(float degrees) {
    const std::string before = Count();
    const Node ball = play::Find("Ball");
    hand.Press(play::ScreenPointOf(ball));
    const Vec way = play::ScreenPointOf(level.Child("Basket")) - hand.Point();
    hand.Fling(TurnedAbout(way * (500 / Length(way)), {}, {0, 0, 1}, degrees), 0.25s);
    // A landed ball is destroyed 0.1s after it has asked for the next one, so its end means that a
    // new ball is ready. The winning ball ignores further contacts and never gets there, hence the
    // second condition.
    for (int frames = 0; frames < 400 && ball && !play::IsWon(); frames++) Frames(1);
    EXPECT_TRUE(!ball || play::IsWon()) << "no next ball after " << degrees;
    return Count() != before;
  }

  std::string Count() const { return play::TextOf(level.Child("Board")); }

  play::Hand hand{NextFrameOfGame};
};

TEST_F(BasketballCourt, SlightlyInaccurateSwipeScoresAndEachMissBringsNextBall) {
  // Even the downward swipe of 180 degrees shoots: its upward force is raised to the minimum of
  // 10, so the ball rises a little, lands and is replaced.
  for (auto [degrees, scores] : {std::pair(-4, true), {4, true}, {20, false}, {-88, false}, {180, false}}) {
    Begin(3);
    EXPECT_EQ(Scores(degrees), scores) << degrees;
  }
}

TEST_F(BasketballCourt, HoopMovesAfterEachBasketButNeverThreeTimesTheSameWay) {
  Begin(99);
  const Node column = level.Child("Column"), board = level.Child("Board");
  std::string moves;
  for (int shots = 0; shots < 14; shots++) {
    const Vec angles = column.Angles(), place = board.Position();
    if (!Scores(0)) continue;
    Frames(20);
    EXPECT_NE(board.Position(), place);
    // A tilt turns the pole back by 15 to 30 degrees: from -20 it ends between -5 and 10, from 0
    // between -30 and -15. So it stays within 30 degrees, and 0.1 is left for rounding.
    EXPECT_LE(AngleBetween(column.Angles(), {}), 30.1f);
    moves += column.Angles() == angles ? 's' : 't';
  }
  EXPECT_GE(moves.size(), 12u) << "a swipe at the net must score, wherever the net is";
  EXPECT_EQ(moves.find("sss"), moves.npos) << moves;
  EXPECT_EQ(moves.find("ttt"), moves.npos) << moves;
}

TEST_F(BasketballCourt, BallBouncingInNetMovesHoopOnce) {
  Begin(99);
  const Node column = level.Child("Column"), board = level.Child("Board"), net = level.Child("Basket");
  for (int baskets = 0; baskets < 4; baskets++) {
    const Node ball = play::Find("Ball");
    ball.SetObjectLayer("Default");
    ball.SetScale(0.5f);
    // The ball leaves the net three times within 48 frames, less than the second that a hoop move
    // takes with its delay. A second move in that time could slide the board towards a place that
    // the tilting pole has left.
    for (int times = 0; times < 3; times++)
      for (float above : {0.f, 3.f}) ball.SetPosition(net.Position() + Vec(0, above)), Frames(8);
    Frames(90);
    const Vec pole = column.DirectionToWorld({0, 1}), way = board.Position() - column.Position();
    EXPECT_NEAR(SignedAngle(pole, way), 0, 0.1) << "the board has left its pole";
  }
}

TEST_F(BasketballCourt, AtLeastOneBasketIsNeeded) {
  Begin(0);
  EXPECT_EQ(Count(), "1");
  Scores(0);
  Frames(30);
  EXPECT_TRUE(play::IsWon());
}

}  // namespace
