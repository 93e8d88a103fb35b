// Single components that listen to fingers, for things that need no more than that.
#ifndef LEVELS_TOOLKIT_TOUCH_TOUCH_SCRIPTS_H
#define LEVELS_TOOLKIT_TOUCH_TOUCH_SCRIPTS_H

#include "levels/toolkit/touch/touch_tool.h"

// Is dragged to another thing, also over what lies in space: then it slides along the surface below the finger.
class BaseDragScript : public TouchTool {
 public:
  Node targetTransform;                                          // where it is wanted
  std::string hitLayer = FromScene("hitLayer", "");              // the object layer of the surfaces; empty: all
  float minDistance = FromScene("minDistance", 100);             // how near it has to look, in pixels
  bool UseHitPos = FromScene("UseHitPos", true);                 // it slides on surfaces
  bool UseStableCameraZ = FromScene("UseStableCameraZ", false);  // the finger stays as deep as the thing was at first
  bool needAutoMoveToTarget = FromScene("needAutoMoveToTarget", true);
  bool canTouchAfterTarget = FromScene("canTouchAfterTarget", false);
  bool isMovedToTarget = false;

  void Init();
  void Release();
  void SetDragCallback(Callback<> start, Callback<> end);
  void SetReachTargetCallback(Callback<> willTo, Callback<> reach);

 private:
  void HandlePress(const Finger& finger) override { HandleStandstill(finger); }
  void HandleStandstill(const Finger&) override;
  void HandleDrag(const Finger&) override;
  void HandleRelease(const Finger&) override;
  void CheckTarget();
  Vec GetTouchToWorldPoint(const Finger&) const;

  float originPosZ_ = 0;
  Vec dragOffset_;  // where the finger has it, seen from the thing
  Callback<> startDragCallback_, endDragCallback_, willToCallback_, reachTargetCallback_;
};

// Two fingers come closer together, once.
class PinchScript : public Component {
 public:
  Callback<> TouchMoveCallback;
  void Init() { object.Show(), wait_ = WaitForPinch(); }
  void SetTouchPinchMove(Callback<> pinched) { TouchMoveCallback = std::move(pinched); }
  void Unload() { wait_.Stop(); }

 private:
  Sequence WaitForPinch();
  Sequence wait_;
};

// Presses and releases anywhere.
class TouchScript : public TouchTool {
 public:
  void Init() { object.Show(), EnableTouchInput(); }
};

// Tells once that a swipe has begun in earnest, and from then on which way it goes and how fast.
class TouchSpeedScript : public TouchTool {
 public:
  float minCallbackDis = FromScene("minCallbackDis", 0.2);  // in units
  Callback<> touchMoveCallback;
  Callback<bool, float> moveCallback;  // to the left?; pixels since the last frame
  void Init(Callback<> moved);
  void SetTouchMoveCallback(Callback<bool, float> moved) { moveCallback = std::move(moved); }

 private:
  void HandleDrag(const Finger&) override;
  Vec startPosition_;  // where it became a swipe
  bool isCallbacked = false;
};

// Something is thrown: one swipe of each touch is told, once it has gone far enough.
class SpitballSwipeScript : public TouchTool {
 public:
  float minCallbackDis = FromScene("minCallbackDis", 0.2);  // in units, from where it became a swipe
  Callback<std::int64_t, Vec> touchMoveCallback;            // in how many milliseconds, and which way
  void Init(Callback<std::int64_t, Vec> thrown);
  virtual Vec GetTouchToWorldPoint(const Finger&) const;  // as far from the camera as its own thing

 private:
  void HandlePress(const Finger&) override;
  void HandleDrag(const Finger&) override;
  Vec startPosition_;
  Seconds startTouchTime{};
  bool isOnDrag_ = false, isCallbacked = false;
};

// Taps anywhere but on buttons.
class TapScript : public TouchTool {
 public:
  bool DismissTouchAfterTap = FromScene("DismissTouchAfterTap", true);  // only the first one
  Callback<> tapCallback;
  void Init(Callback<> tapped);

 private:
  void HandleRelease(const Finger&) override;
};

#endif
