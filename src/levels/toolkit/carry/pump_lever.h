// The handle of an air pump: it goes straight up and down, and tells of each step.
#ifndef LEVELS_TOOLKIT_CARRY_PUMP_LEVER_H
#define LEVELS_TOOLKIT_CARRY_PUMP_LEVER_H

#include "levels/toolkit/touch/finger_follower.h"

// It hears of every touch, but of the release only if the finger has met a collider. One with "ballon" in its name is
// tapped, and nothing else comes of that finger.
class PumpBallonDragScript : public FingerFollower {
 public:
  Callback<> moveUpCallback, moveDownCallback, moveCallback;  // the last one at every step, also against an end
  Callback<Node> tapBallonCallback;
  bool springsUp = false;  // when it is let go, to where it began

  void Init(Callback<> toolEnterCallback = {});  // from now on it stays at its x
  void Unload() override;

  void SetMinMaxHeight(float minHeight, float maxHeight) { minHeight_ = minHeight, maxHeight_ = maxHeight; }
  void SetLever(Node lever) { lever_ = lever; }  // it is taken only there; else by any collider
  void SetTouchMoveCallback(Callback<> up, Callback<> down) { moveUpCallback = up, moveDownCallback = down; }
  void SetTouchMoveCallback(Callback<> move) { moveCallback = move; }
  void TapBallonCallback(Callback<Node> tapped) { tapBallonCallback = tapped; }

  // Pumps blow in as much air as the handle goes down, so that every stroke counts.
  float LastPush() const { return push_; }             // how far its last step down went
  float StrokeDepth() const { return top_ - lastY_; }  // so far, from where it turned

 private:
  void HandleGrab(const Finger&) override;
  void HandleDrag(const Finger&) override;
  void HandleStandstill(const Finger&) override;
  void HandleRelease(const Finger&) override;
  bool KeepsFinger() const override { return isOnLever_; }
  void Translate(Vec wanted);
  void TellOfStep();

  Node lever_;
  float minHeight_ = -0.97, maxHeight_ = 2;  // in the world
  float posX_ = 0, posY_ = 0, lastY_ = 0, top_ = 0, push_ = 0;
  bool isOnLever_ = false;
  Vec grip_;
  Tween rising_;
};

#endif
