// What the player's fingers do without carrying anything. A function that waits needs none of this: it awaits
// Pinched() or Tapped(). These are for whoever listens for longer.
#ifndef LEVELS_TOOLKIT_TOUCH_GESTURES_H
#define LEVELS_TOOLKIT_TOUCH_GESTURES_H

#include "levels/toolkit/touch/finger_follower.h"

// Two fingers pinch something. A tap does as well: many have only one hand free, or a mouse.
//   co_await Until(Squeezed());
std::function<bool()> Squeezed();

// A finger goes down on that thing, and is lifted: a tap, or a stroke, as one flips a switch or pulls a door.
//   co_await Until(WasTouched(switch_));
std::function<bool()> WasTouched(Node thing);

// One finger pulls down, once for each Init. Presses and releases are told until then. What counts is its way since it
// was taken up, as it may have come with another stroke, or from where it has been highest since.
class ToolPullScript : public FingerFollower {
 public:
  ToolPullScript() { pauses = Pause::WithSecondFinger; }
  float minScrrenDistance = FromScene("minScrrenDistance", 50);  // in pixels
  Callback<> pullTargetDistanceCallback;
  void Init(Callback<> pulled);

 protected:
  void HandleDrag(const Finger&) override;

 private:
  bool IsMeantBy(const Finger&) const override { return IsFollowing() && !isPulled_; }
  // the finger that brought a dryer may dry
  EarlyFingers AcceptedEarlyFingers() const override { return {.takeUsed = true}; }
  void HandleGrab(const Finger&) override;
  void HandleStandstill(const Finger& finger) override { way_ += finger.delta; }
  void HandleRelease(const Finger&) override;
  Vec way_;  // in pixels
  bool isPulled_ = false;
};

// One finger touches the scene anywhere, and is lifted.
class ToolTapScript : public FingerFollower {
 public:
  ToolTapScript() { pauses = Pause::WithSecondFinger; }
  Callback<Vec> TouchDownCallbackPos, TouchUpCallback;  // where in the world
  void Init() { Drop(), object.Show(), EnableTouchInput(); }
  void SetTouchDown(Callback<Vec> down) { TouchDownCallbackPos = std::move(down); }
  void SetTouchUp(Callback<Vec> up) { TouchUpCallback = std::move(up); }
  void DismissTouchDown() { TouchDownCallbackPos = nullptr; }
  void DismissTouchUp() { TouchUpCallback = nullptr; }

 protected:
  void HandleGrab(const Finger&) override;
  void HandleRelease(const Finger&) override;
};

// Touches its own thing. It is told of every release, wherever that is.
class SingleToolTapScript : public ToolTapScript {
  void BeforeFirstFrame() override { MakeTouchable(); }
  void HandleGrab(const Finger& finger) override {
    if (IsOnMe(finger)) ToolTapScript::HandleGrab(finger);
  }
};

#endif
