// A ball that is thrown, a tap, scissors, and what trembles.
#include "engine/body.h"
#include "levels/toolkit/props/contacts.h"
#include "levels/toolkit/props/decoration.h"
#include "levels/toolkit/stage_test.h"
#include "levels/toolkit/touch/touch_scripts.h"

namespace {

struct SmallParts : OnStage {
  int heard = 0;
};

TEST_F(SmallParts, EachTouchThrowsOnce) {
  auto ball = stage.Create("Ball").Add<SpitballSwipeScript>();
  ball->minCallbackDis = 1.5f;
  Vec thrown;
  std::int64_t time = 0;
  ball->Init(
      {ball.operator->(), [&](std::int64_t milliseconds, Vec way) { heard++, time = milliseconds, thrown = way; }});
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

TEST_F(SmallParts, AThrowThatBeginsAcrossAButtonCountsFromItsPress) {
  ButtonAtTheRight button(stage);
  auto ball = stage.Create("Ball").Add<SpitballSwipeScript>();
  Vec thrown;
  ball->Init({ball.operator->(), [&](std::int64_t, Vec way) { thrown = way; }});
  Frames(1);
  Press({-1, 0}), Move({1, 1});
  EXPECT_EQ(thrown, Vec());
  Move({-1, 2});
  ExpectNear(thrown, {0, 2});
}

TEST_F(SmallParts, TapsAreHeardOnceOrAlways) {
  for (bool isOnce : {true, false}) {
    auto jump = stage.Create("Bird").Add<TapScript>();
    jump->DismissTouchAfterTap = isOnce;
    heard = 0;
    jump->Init({jump.operator->(), [&] { heard++; }});
    Frames(1);
    Press({0, 0}), Move({2, 0}), Lift();
    EXPECT_EQ(heard, 0);
    for (int i = 0; i < 2; i++) Press({0, 0}), Lift();
    EXPECT_EQ(heard, isOnce ? 1 : 2);
    jump->Unload();
  }
}

TEST_F(SmallParts, TwoThumbsThatOverlapTapTwice) {
  auto jump = stage.Create("Bird").Add<TapScript>();
  jump->DismissTouchAfterTap = false;
  jump->Init(Tell("jump "));
  Press({-2, 0}), Press({2, 0}, 1), Lift(), Lift(1);
  EXPECT_EQ(told, "jump jump ");
}

TEST_F(SmallParts, SwipesTellWhereTheyGoAndHowFast) {
  auto hand = stage.Create("Hand").Add<TouchSpeedScript>();
  hand->minCallbackDis = 2;
  std::string ways;
  hand->SetTouchMoveCallback({hand.operator->(), [&](bool isLeft, float speed) {
                                ways += speed == 0 ? '.' : isLeft ? '<' : '>';
                              }});
  hand->Init({hand.operator->(), [&] { ways += '!'; }});
  Frames(1);
  Press({0, 0}), Frames(2);
  for (float x : {1, 2, 4, 5, -1}) Move({x, 0});
  Frames(1), Lift();
  EXPECT_EQ(ways, ">>!><.");
}

TEST_F(SmallParts, PressesAndOnePinchAreToldAnywhere) {
  auto press = stage.Add<TouchScript>();
  press->SetTouchDownAndTouchUpCallback(Tell("down "), Tell("up "));
  press->Init();
  auto pinch = stage.Add<PinchScript>();
  pinch->SetTouchPinchMove(Tell("pinch "));
  pinch->Init();
  Frames(1);
  Press({-2, 0}), Press({2, 0}, 1), Move({3, 0}, 1);
  EXPECT_EQ(told, "down ");
  Move({1, 0}, 1), Move({0, 0}, 1), Lift(1), Lift();
  EXPECT_EQ(told, "down pinch up ");
}

TEST_F(SmallParts, ScissorsCutEachButtonOnce) {
  Node button = stage.Create("Button"), blade = stage.Create("Scissors");
  button.Add<CircleCollider>()->SetRadius(0.5f);
  auto thread = button.Add<Body>();
  thread->SetType(BodyType::Static);
  blade.Add<BoxCollider>()->SetSize({1, 1});
  blade.Get<BoxCollider>()->SetTrigger(true);
  auto scissors = blade.Add<Scissors>();
  scissors->onCut = {scissors.operator->(), [&] { heard++; }};
  for (float y : {-3.0f, 0.0f, 5.0f, 0.0f}) {
    blade.SetPosition({.y = y});
    Frames(4);
  }
  EXPECT_EQ(heard, 1);
  EXPECT_EQ(thread->Type(), BodyType::Dynamic);
  EXPECT_GT(button.Position().y, 0.2);
}

TEST_F(SmallParts, WhatTremblesComesToRestWhereItWas) {
  auto dust = stage.Create("Dust").Add<ShakeScript>();
  dust.SetPosition({2, 3});
  dust->StopShake();
  dust->StartShake(), dust->StartShake();
  float farthest = 0;
  for (int i = 0; i < 30; i++) {
    Frames(1);
    farthest = std::max(farthest, Length(dust.Position() - Vec(2, 3)));
  }
  EXPECT_GT(farthest, 0.01);
  EXPECT_LT(farthest, 0.04);
  dust->StopShake();
  Frames(3);
  EXPECT_EQ(dust.Position(), Vec(2, 3));
}

}  // namespace
