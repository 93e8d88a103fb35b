// Ready-made components that report a throw or a tap by a callback.
#ifndef LEVELS_TOOLKIT_TOUCH_TOUCH_SCRIPTS_H
#define LEVELS_TOOLKIT_TOUCH_TOUCH_SCRIPTS_H

#include "levels/toolkit/touch/finger_follower.h"

// For throwing: reports one swipe of each touch, as soon as it is long enough.
class SpitballSwipeScript : public FingerFollower {
 public:
  float minCallbackDis = FromScene("minCallbackDis", 0.2);  // length of the shortest reported swipe, in world units
  // Duration of the swipe in milliseconds, and its vector in world units
  Callback<std::int64_t, Vec> touchMoveCallback;
  void Init(Callback<std::int64_t, Vec> thrown);
  virtual Vec GetTouchToWorldPoint(const Finger&) const;  // the world point under the finger, at the depth of this node

 private:
  struct Moment {
    Vec place;
    Seconds time{};
  };
  Moment NowAt(const Finger& finger) const { return {GetTouchToWorldPoint(finger), TimeSinceStart()}; }
  void HandleGrab(const Finger&) override;
  void HandleDrag(const Finger&) override;
  void HandleRelease(const Finger&) override;
  void TellIfFar(Moment from, Moment to);

  Moment beforeSwipe_, swipeStart_;
  bool isSwiping_ = false, isReported_ = false;
};

// Reports taps anywhere on the scene, but not on buttons.
class TapScript : public GestureScript {
 public:
  bool DismissTouchAfterTap = FromScene("DismissTouchAfterTap", true);  // only the first tap is reported
  Callback<> tapCallback;
  void Init(Callback<> tapped);

 private:
  Sequence TakeGestures() override;
};

#endif
