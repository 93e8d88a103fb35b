// Tests the callback-based components for taps, pinches and swipes.
#include "stock/levels/other_gestures.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct OtherGestures : OnStage {
  void Pinch() { Press({-2, 0}), Press({2, 0}, 1), Move({3, 0}, 1), Move({1, 0}, 1), Move({0, 0}, 1), Lift(1), Lift(); }
};

TEST_F(OtherGestures, PinchCallbackRunsOnceWhileTouchIsEnabled) {
  auto pinch = stage.Add<ToolPinchScript>();
  pinch->SetTouchDownAndTouchUpCallback(Tell("down "), Tell("up "));
  pinch->SetTouchPinchMove(Tell("pinched "));
  Pinch();
  pinch->Init(), pinch->DisableTouch();
  Pinch();
  EXPECT_EQ(recorded, "");
  pinch->EnableTouch();
  Pinch(), Pinch();
  pinch->Unload();
  Pinch();
  EXPECT_EQ(recorded, "down pinched up down up ");
}

TEST_F(OtherGestures, TapsReportTheNodeTheyHit) {
  AddNode("Apple", {-2, 0}), AddNode("Pear", {2, 0});
  auto taps = stage.Add<QZCommonMain::TapTargetObjScript>();
  taps->SetTapObjCallback({owner, [this, taps](Node node) {
                             recorded += node.Name() + " ";
                             if (node.Name() == "Pear") taps->DismissTouchInput();
                           }});
  auto tapAll = [this] {
    for (Vec place : {Vec(0, 5), Vec(-2, 0), Vec(-2, 0), Vec(2, 0), Vec(-2, 0)}) Press(place), Lift();
    return std::exchange(recorded, "");
  };
  taps->Init(Tell("hit "));
  EXPECT_EQ(tapAll(), "hit Apple ");
  taps->DismissTouchInputAfterTap = false;
  taps->EnableTouchInput();
  EXPECT_EQ(tapAll(), "hit Apple hit Apple hit Pear ");
}

TEST_F(OtherGestures, TapNearTheTargetIsReportedOnce) {
  auto tap = stage.Add<QZCommonMain::TapTargetScript>();
  tap->Init({2, 0}, Tell("near "));
  Frames(1);
  for (float pixels : {51, 49, 0}) Press(Vec(2, 0) + Pixels(pixels, 0)), Lift();
  EXPECT_EQ(recorded, "near ");
}

TEST_F(OtherGestures, SwipesReportDirectionAndSpeed) {
  auto hand = stage.Create("Hand").Add<TouchSpeedScript>();
  hand->minCallbackDis = 2;
  std::string ways;
  hand->SetTouchMoveCallback({owner, [&](bool isLeft, float speed) { ways += speed == 0 ? '.' : isLeft ? '<' : '>'; }});
  hand->Init({owner, [&] { ways += '!'; }});
  Frames(1);
  Press({0, 0}), Frames(2);
  for (float x : {1, 2, 4, 5, -1}) Move({x, 0});
  Frames(1), Lift();
  EXPECT_EQ(ways, ">>!><.");
}

TEST_F(OtherGestures, PressesAndOnePinchAreReportedAnywhere) {
  auto press = stage.Add<TouchScript>();
  press->SetTouchDownAndTouchUpCallback(Tell("down "), Tell("up "));
  press->Init();
  auto pinch = stage.Add<PinchScript>();
  pinch->SetTouchPinchMove(Tell("pinch "));
  pinch->Init();
  Frames(1);
  Press({-2, 0}), Press({2, 0}, 1), Move({3, 0}, 1);
  EXPECT_EQ(recorded, "down ");
  Move({1, 0}, 1), Move({-1, 0}), Move({0, 0}, 1), Lift(1), Lift();
  EXPECT_EQ(recorded, "down pinch up ");
}

}  // namespace
