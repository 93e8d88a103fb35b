// Pulls and pinches for whoever listens for longer.
#include "levels/toolkit/touch/gestures.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct Gestures : OnStage {
  void Pinch() { Press({-2, 0}), Press({2, 0}, 1), Move({3, 0}, 1), Move({1, 0}, 1), Move({0, 0}, 1), Lift(1), Lift(); }
};

TEST_F(Gestures, PullsDownOnlyAndOnce) {
  auto pull = stage.Add<ToolPullScript>();
  pull->Init(Tell("pulled "));
  pull->SetTouchDownAndTouchUpCallback(Tell("down "), Tell("up "));
  Frames(1);
  pull->DisableTouch();
  Press({0, 0}), Move({0, -3}), Lift();
  pull->EnableTouch();
  Press({0, 0}), Move(Pixels(60, 0)), Move(Pixels(0, 51));
  EXPECT_EQ(told, "down ");
  Move(Pixels(30, -41)), Lift();
  pull->Load();
  Press({0, 0}), Move({0, -3}), Lift();
  EXPECT_EQ(told, "down pulled ");
}

TEST_F(Gestures, PinchesOnceForEachCallbackWhileItIsOn) {
  auto pinch = stage.Add<ToolPinchScript>();
  pinch->SetTouchDownAndTouchUpCallback(Tell("down "), Tell("up "));
  pinch->SetTouchPinchMove(Tell("pinched "));
  Pinch();
  pinch->Init(), pinch->DisableTouch();
  Pinch();
  EXPECT_EQ(told, "");
  pinch->EnableTouch();
  Pinch(), Pinch();
  pinch->Unload();
  Pinch();
  EXPECT_EQ(told, "down pinched up down up ");
}

TEST_F(Gestures, TapsAreToldWithWhatTheyHit) {
  Thing("Apple", {-2, 0}), Thing("Pear", {2, 0});
  auto taps = stage.Add<QZCommonMain::TapTargetObjScript>();
  taps->SetTapObjCallback({owner, [this, taps](Node thing) {
                             told += thing.Name() + " ";
                             if (thing.Name() == "Pear") taps->DismissTouchInput();
                           }});
  auto tapAll = [this] {
    for (Vec place : {Vec(0, 5), Vec(-2, 0), Vec(-2, 0), Vec(2, 0), Vec(-2, 0)}) Press(place), Lift();
    return std::exchange(told, "");
  };
  taps->Init(Tell("hit "));
  EXPECT_EQ(tapAll(), "hit Apple ");
  taps->DismissTouchInputAfterTap = false;
  taps->EnableTouchInput();
  EXPECT_EQ(tapAll(), "hit Apple hit Apple hit Pear ");
}

TEST_F(Gestures, ATapNearAPlaceIsToldOnce) {
  auto tap = stage.Add<QZCommonMain::TapTargetScript>();
  tap->Init({2, 0}, Tell("near "));
  Frames(1);
  for (float pixels : {51, 49, 0}) Press(Vec(2, 0) + Pixels(pixels, 0)), Lift();
  EXPECT_EQ(told, "near ");
}

}  // namespace
