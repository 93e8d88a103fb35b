// SpitballSwipeScript and TapScript.
#include "levels/toolkit/touch/touch_scripts.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct TouchScripts : OnStage {};

TEST_F(TouchScripts, EachTouchThrowsOnce) {
  auto ball = stage.Create("Ball").Add<SpitballSwipeScript>();
  ball->minCallbackDis = 1.5f;
  int heard = 0;
  std::int64_t time = 0;
  Vec thrown;
  ball->Init({owner, [&](std::int64_t milliseconds, Vec way) { heard++, time = milliseconds, thrown = way; }});
  Frames(1);
  for (int touch = 1; touch <= 2; touch++) {
    Press({0, -5});
    Move({0, -4});  // here it becomes a swipe
    Move({0, -3});
    EXPECT_EQ(heard, touch - 1);
    Move({1, -1});
    Move({1, 5});
    Lift();
    EXPECT_EQ(heard, touch);
    EXPECT_NEAR(thrown.x, 1, 0.01);
    EXPECT_NEAR(thrown.y, 3, 0.01);
    EXPECT_EQ(time, 33);
  }
}

TEST_F(TouchScripts, ThrowCrossingAButtonCountsFromThePress) {
  ButtonAtTheRight button(stage);
  auto ball = stage.Create("Ball").Add<SpitballSwipeScript>();
  Vec thrown;
  ball->Init({owner, [&](std::int64_t, Vec way) { thrown = way; }});
  Frames(1);
  Press({-1, 0}), Move({1, 1});
  EXPECT_EQ(thrown, Vec());
  Move({-1, 2});
  ExpectNear(thrown, {0, 2});
}

TEST_F(TouchScripts, RestingThumbThatRollsThrowsNothing) {
  auto ball = stage.Create("Ball").Add<SpitballSwipeScript>();
  int thrown = 0;
  ball->Init({owner, [&](std::int64_t, Vec) { thrown++; }});
  ball->minCallbackDis = 0;
  Frames(1);
  for (bool isLiftedAtOnce : {false, true}) {
    Press({}), Frames(20);
    Move(Pixels(12, 0)), Frames(isLiftedAtOnce ? 0 : 5), Lift();
    EXPECT_EQ(thrown, 0);
  }
  Press({}), Frames(20), Move({0, 1}), Move({0, 2}), Lift();
  EXPECT_EQ(thrown, 1) << "a ball may be held before it is thrown";
}

TEST_F(TouchScripts, TapScriptReportsOneTapOrEveryTap) {
  for (bool isOnce : {true, false}) {
    auto jump = stage.Create("Bird").Add<TapScript>();
    jump->DismissTouchAfterTap = isOnce;
    jump->Init(Tell("tap "));
    Frames(1);
    Press({0, 0}), Move({2, 0}), Lift();
    for (float slip : {0.f, 0.4f}) Press({0, 0}), Move({slip, 0}), Lift();
    EXPECT_EQ(std::exchange(recorded, ""), isOnce ? "tap " : "tap tap ");
    jump->Unload();
  }
}

TEST_F(TouchScripts, TwoOverlappingTapsCountTwice) {
  auto jump = stage.Create("Bird").Add<TapScript>();
  jump->DismissTouchAfterTap = false;
  jump->Init(Tell("jump "));
  Press({-2, 0}), Press({2, 0}, 1), Lift(), Lift(1);
  EXPECT_EQ(recorded, "jump jump ");
}

}  // namespace
