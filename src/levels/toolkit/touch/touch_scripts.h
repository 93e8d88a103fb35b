// Single components that listen to fingers, for things that need no more than that.
#ifndef LEVELS_TOOLKIT_TOUCH_TOUCH_SCRIPTS_H
#define LEVELS_TOOLKIT_TOUCH_TOUCH_SCRIPTS_H

#include "levels/toolkit/touch/finger_follower.h"

// Something is thrown: one swipe of each touch is told, once it has gone far enough.
class SpitballSwipeScript : public FingerFollower {
 public:
  float minCallbackDis = FromScene("minCallbackDis", 0.2);  // in units, from where it became a swipe
  Callback<std::int64_t, Vec> touchMoveCallback;            // in how many milliseconds, and which way
  void Init(Callback<std::int64_t, Vec> thrown);
  virtual Vec GetTouchToWorldPoint(const Finger&) const;  // as far from the camera as its own thing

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
  bool isSwiping_ = false, isTold_ = false;
};

// Taps anywhere but on buttons.
class TapScript : public GestureScript {
 public:
  bool DismissTouchAfterTap = FromScene("DismissTouchAfterTap", true);  // only the first one
  Callback<> tapCallback;
  void Init(Callback<> tapped);

 private:
  Sequence TakeGestures() override;
};

#endif
