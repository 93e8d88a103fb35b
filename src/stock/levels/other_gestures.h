// Other ways to hear of taps, pinches and swipes than levels take: a function that waits awaits Tapped() or Pinched().
#ifndef STOCK_LEVELS_OTHER_GESTURES_H
#define STOCK_LEVELS_OTHER_GESTURES_H

#include "levels/toolkit/touch/touch_tool.h"

// Two fingers come closer together, once for each callback. Its press is that of the second finger.
class ToolPinchScript : public TouchTool {
 public:
  Callback<> TouchMoveCallback;
  void Init() { object.Show(), EnableTouchInput(); }
  void SetTouchPinchMove(Callback<> pinched) { TouchMoveCallback = std::move(pinched); }
  void DismissTouchMove() { TouchMoveCallback = nullptr; }

 private:
  bool IsMeantBy(const Finger&) const override { return false; }  // by no single one
  void EveryFrame(Seconds) override;
  bool areDown_ = false;
  float distance_ = 0;  // between them, a frame ago
};

// Two fingers come closer together, once.
class PinchScript : public GestureScript {
 public:
  Callback<> TouchMoveCallback;
  void Init() { object.Show(), EnableTouchInput(); }
  void SetTouchPinchMove(Callback<> pinched) { TouchMoveCallback = std::move(pinched); }

 private:
  Sequence TakeGestures() override;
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
  bool isTold_ = false;
};

namespace QZCommonMain {

// Taps on anything that has a collider.
class TapTargetObjScript : public GestureScript {
 public:
  bool DismissTouchInputAfterTap = FromScene("DismissTouchInputAfterTap", true);  // only the first one
  Callback<> tapCallback;
  Callback<Node> objCallback;  // what was hit
  void Init(Callback<> tapped = {});
  void SetTapObjCallback(Callback<Node> tapped) { objCallback = std::move(tapped); }

 private:
  Sequence TakeGestures() override;
};

// One tap near a place of the world.
class TapTargetScript : public TouchTool {
 public:
  float minDistation = FromScene("minDistation", 50);  // in pixels
  void Init(Vec targetPosition, Callback<> tapped);

 private:
  void HandleRelease(const Finger&) override;
  Vec targetPosition_;
  Callback<> tapCallback_;
};

}  // namespace QZCommonMain

#endif
