#include "levels/toolkit/touch/poking.h"

void PokeBubbleWrapDragScript::HandleGrab(const Finger& finger) {
  touchDownCallback();
  if (Node hit = First<Collider>(CollidersAt(finger.position))) bubbleCallback(hit);
}

// A fast finger moves far within a frame, so everything along its path counts as pressed.
void PokeBubbleWrapDragScript::HandleDrag(const Finger& finger) {
  constexpr float step = 30;  // pixels between the points that are tested
  int steps = 1 + int(Length(finger.delta) / step);
  for (int i = steps - 1; i >= 0; i--)
    for (Node hit : CollidersAt(finger.position - finger.delta * (float(i) / float(steps)))) bubbleCallback(hit);
}

// A finger that is already down goes on pressing after DisableTouch.
void PokeBubbleWrapDragScript::HandleStandstill(const Finger& finger) {
  if (IsListening() && finger.isAlone) HandleDrag(finger);
}

void PokeBubbleWrapDragScript::HandleRelease(const Finger& finger) {
  if (IsFollowing()) FingerFollower::HandleRelease(finger);
}
COMPONENT(PokeBubbleWrapDragScript);
