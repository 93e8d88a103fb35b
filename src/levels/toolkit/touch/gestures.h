// What the player's fingers do without carrying anything. A function that waits needs none of this: it awaits
// PulledDown(), Pinched() or Tapped(). These are for whoever listens for longer.
#ifndef LEVELS_TOOLKIT_TOUCH_GESTURES_H
#define LEVELS_TOOLKIT_TOUCH_GESTURES_H

#include "levels/toolkit/touch/touch_tool.h"

// One finger pulls down, once for each Init. Presses and releases are told until then.
class ToolPullScript : public TouchTool {
 public:
  ToolPullScript() { pauses = Pause::WithSecondFinger; }
  float minScrrenDistance = FromScene("minScrrenDistance", 50);  // in pixels
  Callback<> pullTargetDistanceCallback;
  void Init(Callback<> pulled);

 protected:
  void HandleDrag(const Finger&) override;

 private:
  bool IsMeantBy(const Finger&) const override { return IsFollowing() && !isPulled_; }
  void HandleRelease(const Finger&) override;
  bool isPulled_ = false;
};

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

// One finger touches the scene anywhere, and is lifted.
class ToolTapScript : public TouchTool {
 public:
  ToolTapScript() { pauses = Pause::WithSecondFinger; }
  Callback<Vec> TouchDownCallbackPos, TouchUpCallback;  // where in the world
  void Init() { object.Show(), EnableTouchInput(); }
  void SetTouchDown(Callback<Vec> down) { TouchDownCallbackPos = std::move(down); }
  void SetTouchUp(Callback<Vec> up) { TouchUpCallback = std::move(up); }
  void DismissTouchDown() { TouchDownCallbackPos = nullptr; }
  void DismissTouchUp() { TouchUpCallback = nullptr; }

 protected:
  void HandlePress(const Finger&) override;
  void HandleRelease(const Finger&) override;
};

// Touches its own thing. It is told of every release, wherever that is.
class SingleToolTapScript : public ToolTapScript {
  void BeforeFirstFrame() override { MakeTouchable(); }
  void HandlePress(const Finger& finger) override {
    if (IsOnMe(finger)) ToolTapScript::HandlePress(finger);
  }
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
