// Air bubbles under a film, which the finger pushes out.
#ifndef LEVELS_CLEANING_MOBILEPHONEFILM_AIR_BUBBLES_H
#define LEVELS_CLEANING_MOBILEPHONEFILM_AIR_BUBBLES_H

#include "levels/toolkit/touch/finger_follower.h"

// Moves the bubble under the finger (a node with "qipao" in its name), also if the finger only slides onto it. The
// bubble moves more slowly than the finger, and never reverses its first direction.
class MobilePhoneQiPaoDragScript : public FingerFollower {
 public:
  MobilePhoneQiPaoDragScript() { pauses = Pause::WithSecondFinger; }
  Callback<> moveCallback;  // called in every frame in which the finger holds a bubble
  void SetTouchMoveCallback(Callback<> moved) { moveCallback = std::move(moved); }
  void Init() { EnableTouchInput(); }

 private:
  enum class Direction { None, left, right, up, down };

  void HandleGrab(const Finger&) override;
  void HandleDrag(const Finger&) override;
  bool KeepsFinger() const override { return bool(bubble_); }
  void TakeBubble(const Finger&);
  Vec Push(const Finger&);
  void Translate(Vec pixels);

  Node bubble_;
  Direction direction_ = Direction::None;
};

// Attach it to a bubble. The film's outline is a collider named "shoujimo".
class MobilePhoneQiPaoCollisionScript : public Component {
 public:
  bool isMoved = false;  // the bubble has left the film

 private:
  void WhenMet(Ref<Collider>) override;
  void WhenParted(Ref<Collider>) override;
};

#endif
