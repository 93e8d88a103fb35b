#include "levels/toolkit/touch/poking.h"

void PokeBubbleWrapDragScript::HandleGrab(const Finger& finger) {
  touchDownCallback();
  if (Node hit = First<Collider>(CollidersAt(finger.position))) bubbleCallback(hit);
}

// A quick finger is far away in the next frame, and has pressed what lies between.
void PokeBubbleWrapDragScript::HandleDrag(const Finger& finger) {
  constexpr float step = 30;  // pixels
  int steps = 1 + int(Length(finger.delta) / step);
  for (int i = steps - 1; i >= 0; i--)
    for (Node hit : CollidersAt(finger.position - finger.delta * (float(i) / float(steps)))) bubbleCallback(hit);
}

// DisableTouch doesn't stop a finger that is down already.
void PokeBubbleWrapDragScript::HandleStandstill(const Finger& finger) {
  if (IsListening() && finger.isAlone) HandleDrag(finger);
}

void PokeBubbleWrapDragScript::HandleRelease(const Finger& finger) {
  if (IsFollowing()) FingerFollower::HandleRelease(finger);
}
COMPONENT(PokeBubbleWrapDragScript);
