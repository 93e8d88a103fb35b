#include "levels/toolkit/level_test.h"

namespace {

struct SortedBottle : InLevel {
  SortedBottle() : InLevel("ColorBallSort") {
    Frames(90);
    for (Node ball : Balls())
      if (ball.NameContains("red")) (IsInRedBottle(ball) ? red : strays).push_back(ball);
    for (Node ball : Balls())
      if (!ball.NameContains("red") && IsInRedBottle(ball)) guests.push_back(ball);
    for (size_t i = 0; i < strays.size(); i++) {
      const Vec place = strays[i].Position();
      strays[i].SetPosition(guests[i].Position());
      guests[i].SetPosition(place);
    }
    Frames(60);
  }

  std::vector<Node> Balls() {
    std::vector<Node> balls = level.Child("Balls").Children();
    std::erase_if(balls, [](Node ball) { return !ball.IsShown(); });
    return balls;
  }
  static bool IsInRedBottle(Node ball) { return ball.Position().x < -1.5; }
  bool IsCorked() { return level.Child("red_Cork").Get<Collider>()->IsEnabled(); }

  std::vector<Node> red, strays, guests;
};

TEST_F(SortedBottle, IsCorkedAndSendsStrangersBack) {
  EXPECT_TRUE(level.Child("red_Cork").IsShown());
  const float home = guests[0].Position().x;
  for (float height : {3.5f, 0.f}) {  // above it, and beside its balls
    Press(guests[0].Position()), Move({home, 3.5}), Move({-2.5, 3.5}), Frames(10), Move({-2.5, height}), Lift();
    Frames(120);
    EXPECT_NEAR(guests[0].Position().x, home, 1) << height;
    EXPECT_LT(guests[0].Position().y, 1.5) << height;
  }
}

TEST_F(SortedBottle, OpensForWhoeverWantsABallAndClosesOnceItIsBack) {
  Press(red[0].Position()), Frames(1);
  EXPECT_FALSE(IsCorked());
  Move({-2.5, 3.5}), Frames(60);
  EXPECT_GT(red[0].Position().y, 3);
  EXPECT_FALSE(IsCorked());
  Lift(), Frames(120);
  EXPECT_LT(red[0].Position().y, 1.5);
  EXPECT_TRUE(IsCorked());
}

}  // namespace
