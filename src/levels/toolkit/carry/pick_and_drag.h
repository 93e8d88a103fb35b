// Whatever lies under the finger comes along.
#ifndef LEVELS_TOOLKIT_CARRY_PICK_AND_DRAG_H
#define LEVELS_TOOLKIT_CARRY_PICK_AND_DRAG_H

#include "game/level.h"

// It sits on the level. A thing with a collider is picked up by a touch, or in passing, and lifted above the finger, so
// that the player sees it. Books stay on their shelf: they only slide sideways.
class ClearBlackBoardDragScript : public Component {
 public:
  Node currentObj;  // in the hand
  Callback<Node> touchDownCallback, touchUpCallback;
  Callback<> moveCallback;
  void SetTouchDownAndTouchUpCallback(Callback<Node> down, Callback<Node> up);
  void SetTouchMoveCallback(Callback<> moved) { moveCallback = std::move(moved); }

  void Init(Callback<> toolEnterCallback = {});
  void ReleaseCurrentObj() { currentObj = {}; }  // out of the hand, and nobody is told
  void EnableTouch() { enabled_ = true; }
  void DisableTouch() { enabled_ = false; }  // what is held is still held, but doesn't follow
  void Unload() { DismissTouchInput(); }

 private:
  void HandleFingerDown(const Finger&) override;
  void HandleFingerUpdate(const Finger&) override;
  void HandleFingerUp(const Finger&) override;
  void PickUp(const Finger&);
  void Translate(Vec to) const;

  bool enabled_ = true;
  Vec startPosition_;  // of the finger, seen from what it holds
};

#endif
