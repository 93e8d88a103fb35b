/*
 * Lets a finger push a bubble, and records whether the bubble is clear of the film's outline. A
 * grab forgets the previous bubble and direction; each drag then looks for a bubble if none is
 * held, Push limits and slows the finger's step, and Translate applies it in screen pixels. The
 * collision component works on its own and sets isMoved from contact with the outline.
 */
#include "levels/cleaning/MobilePhoneFilm/air_bubbles.h"

#include "foundation/other_helper.h"

constexpr float shareOfFingerWay = 0.3;
constexpr std::string_view outline = "shoujimo";

void MobilePhoneQiPaoDragScript::HandleGrab(const Finger& finger) {
  bubble_ = {};
  direction_ = Direction::None;
  TakeBubble(finger);
  FingerFollower::HandleGrab(finger);
}

void MobilePhoneQiPaoDragScript::HandleDrag(const Finger& finger) {
  if (!bubble_) TakeBubble(finger);
  if (!bubble_) return;
  Translate(Push(finger));
  moveCallback();
}

void MobilePhoneQiPaoDragScript::TakeBubble(const Finger& finger) {
  // If several bubbles are hit, the last one is taken; if none is, bubble_ keeps its value.
  for (Node hit : CollidersAt(finger.position, {.nameContains = "qipao"})) bubble_ = hit;
}

Vec MobilePhoneQiPaoDragScript::Push(const Finger& finger) {
  // Set once per touch, by the longer axis of the swipe: a swipe of (3, -5) means down.
  if (direction_ == Direction::None && finger.isSwiping) {  // ignores the trembling of a finger that doesn't swipe yet
    const Vec stroke = finger.swipe;
    if (std::abs(stroke.x) >= std::abs(stroke.y)) direction_ = stroke.x > 0 ? Direction::right : Direction::left;
    else direction_ = stroke.y > 0 ? Direction::up : Direction::down;
  }
  Vec way = finger.delta;
  // Removes only movement against the direction; sideways movement stays. When pushing right, a
  // finger step of (-10, 10) becomes (0, 10), and then (0, 3) after slowing.
  if (direction_ == Direction::left) way.x = std::min(way.x, 0.f);
  if (direction_ == Direction::right) way.x = std::max(way.x, 0.f);
  if (direction_ == Direction::up) way.y = std::max(way.y, 0.f);
  if (direction_ == Direction::down) way.y = std::min(way.y, 0.f);
  return way * shareOfFingerWay;
}

void MobilePhoneQiPaoDragScript::Translate(Vec pixels) {
  const Vec wanted = MainCamera()->ToScreen(bubble_.Position()) + pixels;
  bubble_.SetPosition(MainCamera()->ToWorld(QZCommon::OtherHelper::CheckoutToolPos(wanted)));
}

void MobilePhoneQiPaoCollisionScript::WhenMet(Ref<Collider> other) {
  if (other.Name() == outline) isMoved = false;
}

void MobilePhoneQiPaoCollisionScript::WhenParted(Ref<Collider> other) {
  if (other && other.Name() == outline) isMoved = true;
}
