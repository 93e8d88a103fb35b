/*
 * Strokes a pump lever with simulated fingers and checks its position and its callbacks. The
 * fixture gives the callbacks different marks, such as "(" for a press and "v" for a step down,
 * and the tests compare the joined string. The lever starts at (1, 1), away from a pump and a
 * balloon that serve as other colliders.
 */
#include "levels/toolkit/carry/pump_lever.h"

#include "levels/toolkit/stage_test.h"

namespace {

struct PumpLever : OnStage {
  Ref<PumpBallonDragScript> lever = AddNode("Lever", {1, 1}).Add<PumpBallonDragScript>();

  PumpLever() {
    AddNode("Pump", {-3, 0});
    AddNode("Red ballon", {-3, 4});
    lever->Init(Tell("in "));
    lever->SetTouchDownAndTouchUpCallback(Tell("("), Tell(")"));
    lever->SetTouchMoveCallback(Tell("^"), Tell("v"));
    lever->TapBallonCallback({owner, [this](Node balloon) { recorded += balloon.Name(); }});
    Frames(1);
  }
  void Stroke(Vec from, float down) { Press(from), Flick(from - Vec(0, down)); }
};

TEST_F(PumpLever, LeverStaysOnItsLineAndBetweenItsEnds) {
  lever->SetTouchMoveCallback(Tell("."));
  Press({1, 1});
  // The steps to 0 and to -0.97 add "v." each. The third can't move the lever any further and adds
  // only ".".
  for (Vec to : {Vec(3, 0), Vec(0, -4), Vec(0, -5)}) Move(to);
  ExpectNear(lever.Position(), {1, -0.97});
  Move({2, 6});
  ExpectNear(lever.Position(), {1, 2});
  EXPECT_EQ(recorded, "in (v.v..^.");
}

TEST_F(PumpLever, LeverReversesWithFingerThatWentPastItsEnd) {
  Press({1, 1}), Move({1, -4});
  // The lever turns back at once with the finger: -0.97 + 1.5 = 0.53.
  Move({1, -2.5});
  ExpectNear(lever.Position(), {1, 0.53});
}

TEST_F(PumpLever, AnyColliderButABalloonWorksAsLeverUntilOneIsSet) {
  Stroke({-3, 4}, 1);
  Stroke({0, -5}, 1);
  Stroke({-3, 0}, 1);
  lever->SetLever(lever);
  Stroke({-3, 0}, 1);
  // The four strokes add "Red ballon(", "(", "(v)" and "()" in turn.
  EXPECT_EQ(recorded, "in Red ballon(((v)()");
  ExpectNear(lever.Position(), {1, 0});
}

TEST_F(PumpLever, LeverDoesNotJumpAfterPauseAndIgnoresTouchWhenUnloaded) {
  Press({1, 1});
  lever->DisableTouch();
  Move({1, -3});
  lever->EnableTouch();
  // Only the way from -3 to -4 counts, so the lever goes from 1 to 0.
  Flick({1, -4});
  ExpectNear(lever.Position(), {1, 0});
  lever.MoveTo({.y = 2}, 1s);
  lever->Unload();
  Stroke({1, 0}, 0.5);
  ExpectNear(lever.Position(), {1, 0});
  EXPECT_EQ(recorded, "in (v)");
}

TEST_F(PumpLever, LeverSpringsUpForNextStroke) {
  lever->springsUp = true;
  Stroke({1, 1}, 2);
  Frames(30);
  ExpectNear(lever.Position(), {1, 1});
  recorded.clear();
  Stroke({1, 1}, 2);
  EXPECT_EQ(recorded, "(v)");
}

}  // namespace
