// Gestures that don't drag anything. To wait for a single tap or pinch, just await Tapped() or Pinched().
#ifndef LEVELS_TOOLKIT_TOUCH_GESTURES_H
#define LEVELS_TOOLKIT_TOUCH_GESTURES_H

#include "levels/toolkit/touch/finger_follower.h"

// The returned function is true once two fingers have pinched, or one has tapped: many players have only one hand free,
// or use a mouse.
//   co_await Until(WatchForSqueeze());
std::function<bool()> WatchForSqueeze();

// The returned function is true once a finger has gone down on the node and been lifted, no matter where: after a tap,
// or a stroke that flips a switch or pulls a door.
//   co_await Until(WatchForTouch(switch_));
std::function<bool()> WatchForTouch(Node node);

// Calls back when a finger has pulled down far enough, once for each Init. Until then it reports presses and releases.
// The distance is measured from the highest point that the finger has reached. If the finger is lifted while another
// one moves, the other finger goes on with the same pull.
class ToolPullScript : public FingerFollower {
 public:
  ToolPullScript() { pauses = Pause::WithSecondFinger; }
  float minScrrenDistance = FromScene("minScrrenDistance", 50);  // length of the pull, in pixels
  Callback<> pullTargetDistanceCallback;
  void Init(Callback<> pulled);

 protected:
  void HandleDrag(const Finger&) override;

 private:
  bool IsMeantBy(const Finger&) const override { return IsFollowing() && !isPulled_; }
  // A touch that has already had an effect may pull, too: the player drags the dryer here, and pulls without lifting
  // the finger.
  EarlyFingers AcceptedEarlyFingers() const override { return {.takeUsed = true}; }
  void HandleGrab(const Finger&) override;
  void HandleStandstill(const Finger& finger) override { way_ += finger.delta; }
  void HandleRelease(const Finger&) override;
  Vec way_;  // the pull so far, in pixels
  bool isPulled_ = false;
};

// Reports where a finger presses the scene, and where it is lifted.
class ToolTapScript : public FingerFollower {
 public:
  ToolTapScript() { pauses = Pause::WithSecondFinger; }
  Callback<Vec> TouchDownCallbackPos, TouchUpCallback;  // called with the point in world space
  void Init() { Drop(), object.Show(), EnableTouchInput(); }
  void SetTouchDown(Callback<Vec> down) { TouchDownCallbackPos = std::move(down); }
  void SetTouchUp(Callback<Vec> up) { TouchUpCallback = std::move(up); }
  void DismissTouchDown() { TouchDownCallbackPos = nullptr; }
  void DismissTouchUp() { TouchUpCallback = nullptr; }

 protected:
  void HandleGrab(const Finger&) override;
  void HandleRelease(const Finger&) override;
};

// Only reports presses on its own node, but every release, also of touches that began elsewhere.
class SingleToolTapScript : public ToolTapScript {
  void BeforeFirstFrame() override { MakeTouchable(); }
  void HandleGrab(const Finger& finger) override {
    if (IsOnMe(finger)) ToolTapScript::HandleGrab(finger);
  }
};

#endif
