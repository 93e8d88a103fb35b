// Callback-based components for taps, pinches and swipes. Levels use coroutines instead: they await Tapped() or
// Pinched().
#ifndef STOCK_LEVELS_OTHER_GESTURES_H
#define STOCK_LEVELS_OTHER_GESTURES_H

#include "levels/toolkit/touch/finger_follower.h"

// Detects that two fingers move closer together. Each callback is called once. The "down" callback is called when the
// second finger is pressed.
class ToolPinchScript : public FingerFollower {
 public:
  Callback<> TouchMoveCallback;
  void Init() { object.Show(), EnableTouchInput(); }
  void SetTouchPinchMove(Callback<> pinched) { TouchMoveCallback = std::move(pinched); }
  void DismissTouchMove() { TouchMoveCallback = nullptr; }

 private:
  bool IsMeantBy(const Finger&) const override { return false; }  // ignores single fingers
  void EveryFrame(Seconds) override;
  bool areDown_ = false;
  float distance_ = 0;  // distance between the fingers in the previous frame
};

// Detects one pinch.
class PinchScript : public GestureScript {
 public:
  Callback<> TouchMoveCallback;
  void Init() { object.Show(), EnableTouchInput(); }
  void SetTouchPinchMove(Callback<> pinched) { TouchMoveCallback = std::move(pinched); }

 private:
  Sequence TakeGestures() override;
};

// Detects presses and releases anywhere on the screen.
class TouchScript : public FingerFollower {
 public:
  void Init() { object.Show(), EnableTouchInput(); }
};

// Calls touchMoveCallback once, when a swipe gets longer than minCallbackDis. In all other frames of a swipe, calls
// moveCallback.
class TouchSpeedScript : public FingerFollower {
 public:
  float minCallbackDis = FromScene("minCallbackDis", 0.2);  // in world units
  Callback<> touchMoveCallback;
  Callback<bool, float> moveCallback;  // whether the finger moves left, and pixels since the last frame
  void Init(Callback<> moved);
  void SetTouchMoveCallback(Callback<bool, float> moved) { moveCallback = std::move(moved); }

 private:
  void HandleDrag(const Finger&) override;
  Vec startPosition_;  // where the swipe began
  bool isReported_ = false;
};

namespace QZCommonMain {

// Detects taps on any object with a collider.
class TapTargetObjScript : public GestureScript {
 public:
  bool DismissTouchInputAfterTap = FromScene("DismissTouchInputAfterTap", true);  // stops after the first tap
  Callback<> tapCallback;
  Callback<Node> objCallback;  // passes the object that was hit
  void Init(Callback<> tapped = {});
  void SetTapObjCallback(Callback<Node> tapped) { objCallback = std::move(tapped); }

 private:
  Sequence TakeGestures() override;
};

// Detects one tap near a world position.
class TapTargetScript : public FingerFollower {
 public:
  float minDistation = FromScene("minDistation", 50);  // largest distance of the tap from the position, in pixels
  void Init(Vec targetPosition, Callback<> tapped);

 private:
  void HandleRelease(const Finger&) override;
  Vec targetPosition_;
  Callback<> tapCallback_;
};

}  // namespace QZCommonMain

#endif
