// A finger that presses whatever it slides over.
#ifndef LEVELS_TOOLKIT_TOUCH_POKING_H
#define LEVELS_TOOLKIT_TOUCH_POKING_H

#include "levels/toolkit/touch/finger_follower.h"

// Tells of each collider in every frame, until its owner switches it off. A second finger makes it pause.
class PokeBubbleWrapDragScript : public FingerFollower {
 public:
  PokeBubbleWrapDragScript() { pauses = Pause::WithSecondFinger; }
  Callback<Node> bubbleCallback;
  void Init() { EnableTouchInput(); }
  void SetBubbleCallback(Callback<Node> poked) { bubbleCallback = std::move(poked); }

 private:
  bool IsMeantBy(const Finger&) const override { return IsFollowing(); }
  void HandleGrab(const Finger&) override;
  void HandleDrag(const Finger&) override;
  void HandleStandstill(const Finger&) override;
  void HandleRelease(const Finger&) override;
};

#endif
