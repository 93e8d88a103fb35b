// Reports everything that a finger slides over, such as the bubbles that it presses.
#ifndef LEVELS_TOOLKIT_TOUCH_POKING_H
#define LEVELS_TOOLKIT_TOUCH_POKING_H

#include "levels/toolkit/touch/finger_follower.h"

// Calls bubbleCallback in every frame for each collider under the finger, until touch input is disabled. Pauses while a
// second finger moves.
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
