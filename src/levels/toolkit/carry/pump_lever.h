// The lever of an air pump. It only moves up and down, and reports each step.
#ifndef LEVELS_TOOLKIT_CARRY_PUMP_LEVER_H
#define LEVELS_TOOLKIT_CARRY_PUMP_LEVER_H

#include "levels/toolkit/touch/finger_follower.h"

// Reports every press. A press on a collider whose name contains "ballon" is also reported as a tap on a balloon, and
// doesn't move the lever. Releases are only reported after presses on other colliders.
class PumpBallonDragScript : public FingerFollower {
 public:
  // moveCallback is called at every step, even if the lever can't move any further
  Callback<> moveUpCallback, moveDownCallback, moveCallback;
  Callback<Node> tapBallonCallback;
  bool springsUp = false;  // when released below its start height, the lever returns there

  void Init(Callback<> toolEnterCallback = {});  // enables the lever, which stays at its present x
  void Unload() override;

  void SetMinMaxHeight(float minHeight, float maxHeight) { minHeight_ = minHeight, maxHeight_ = maxHeight; }
  void SetLever(Node lever) { lever_ = lever; }  // only presses on this node move the lever; default: on any collider
  void SetTouchMoveCallback(Callback<> up, Callback<> down) { moveUpCallback = up, moveDownCallback = down; }
  void SetTouchMoveCallback(Callback<> move) { moveCallback = move; }
  void TapBallonCallback(Callback<Node> tapped) { tapBallonCallback = tapped; }

  // For pumps that blow in air in proportion to the lever's movement.
  float LastPush() const { return push_; }             // length of the last step down
  float StrokeDepth() const { return top_ - lastY_; }  // distance since the lever began to move down

 private:
  void HandleGrab(const Finger&) override;
  void HandleDrag(const Finger&) override;
  void HandleStandstill(const Finger&) override;
  void HandleRelease(const Finger&) override;
  bool KeepsFinger() const override { return isOnLever_; }
  void Translate(Vec wanted);
  void TellOfStep();

  Node lever_;
  float minHeight_ = -0.97, maxHeight_ = 2;  // in world space
  float posX_ = 0, posY_ = 0, lastY_ = 0, top_ = 0, push_ = 0;
  bool isOnLever_ = false;
  Vec grip_;
  Tween rising_;
};

#endif
