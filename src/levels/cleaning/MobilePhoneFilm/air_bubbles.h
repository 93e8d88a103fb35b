// Air under a film, and the finger that pushes it out.
#ifndef LEVELS_CLEANING_MOBILEPHONEFILM_AIR_BUBBLES_H
#define LEVELS_CLEANING_MOBILEPHONEFILM_AIR_BUBBLES_H

#include "levels/toolkit/touch/finger_follower.h"

// Takes a bubble, whose name has "qipao" in it, also in passing. That lags behind the finger, and never goes back
// against the way in which it set out.
class MobilePhoneQiPaoDragScript : public FingerFollower {
 public:
  MobilePhoneQiPaoDragScript() { pauses = Pause::WithSecondFinger; }
  Callback<> moveCallback;  // in every frame in which it has a bubble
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

// On a bubble. The film's outline is called "shoujimo".
class MobilePhoneQiPaoCollisionScript : public Component {
 public:
  bool isMoved = false;  // off the film

 private:
  void WhenMet(Ref<Collider>) override;
  void WhenParted(Ref<Collider>) override;
};

#endif
