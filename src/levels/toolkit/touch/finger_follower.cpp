#include "levels/toolkit/touch/finger_follower.h"

#include "engine/body.h"
#include "foundation/edges.h"
#include "levels/toolkit/touch/reach.h"

void FingerFollower::SetTouchDownAndTouchUpCallback(Callback<> down, Callback<> up) {
  touchDownCallback = std::move(down);
  touchUpCallback = std::move(up);
}

void FingerFollower::Switch(bool isListening, bool isFollowing) {
  isListening_ = isListening;
  isFollowing_ = isFollowing;
  if (isListening) Component::EnableTouchInput(AcceptedEarlyFingers());
  else if (!isHeld_) Forget();  // else it still has to know when its finger is lifted
  WhenSwitched();
}

void FingerFollower::HandleFingerDown(const Finger& finger) {
  isHeld_ = isListening_ && !HasCompany(finger) && IsMeantBy(finger);
  if (isHeld_) SetGrabPoint(object, finger), HandleGrab(finger);
  if (!isHeld_) Forget();
}

// While it is off, whoever comes waits with the engine until it is on.
void FingerFollower::Forget() { isListening_ ? IgnoreFinger() : Component::DismissTouchInput(); }

void FingerFollower::HandleFingerUpdate(const Finger& finger) {
  if (finger.isResting && !finger.isAlone && IsEmpty()) isHeld_ = false;
  if (!isHeld_) return Forget();
  if (pauses == Pause::OverButtons && finger.isOverUI) return;
  if (isListening_ && isFollowing_ && !HasCompany(finger)) HandleDrag(finger);
  else HandleStandstill(finger);
}

void FingerFollower::HandleFingerUp(const Finger& finger) {
  finger_ = finger.WorldPoint(object.Position().z);
  if (isHeld_ && finger.isLifted && pauses == Pause::WithSecondFinger && !IsEmpty())
    if (std::optional<Finger> other = FollowMovingFinger(finger)) return HandleStandstill(*other);
  if (std::exchange(isHeld_, false) && isListening_) HandleRelease(finger);
  if (!isListening_) Forget();
}

void FingerFollower::SetGrabPoint(Node taken, const Finger& finger) {
  taken_ = taken;
  grabPoint_ = taken.ToLocal(finger.WorldPoint(taken.Position().z));
}

// Where it stands or hangs, its middle, or the spot at which it was taken
std::vector<Vec> FingerFollower::PointsMeant(Node thing) const {
  return {thing.Position(), WithSeenParts(thing).Centre(), thing.ToWorld(grabPoint_)};
}

std::vector<Vec> FingerFollower::WhereLetGo(Node thing) const {
  const Vec place = thing.Position();
  std::vector<Vec> places{place + RemainingOffset(thing)};
  for (Vec point : PointsMeant(thing)) places.push_back(place + Vec(finger_.x - point.x, finger_.y - point.y));
  places.push_back(place);
  return places;
}

void FingerFollower::MakeTouchable() {
  if (object.All<Collider>().empty()) object.Add<BoxCollider>();
}

// All are asked, one after the other. Whoever takes the finger may move away at once, and bares those below.
bool FingerFollower::IsOnMe(const Finger& finger) const {
  static std::pair<std::uint64_t, int> taken;
  static Node taker;
  const std::pair press(FingersSoFar(), finger.index);
  if (press == taken && taker != object) return false;
  const Vec point = PointMeant(finger, [](Vec near) {
    return std::ranges::any_of(CollidersAt(near), [](Node hit) { return bool(hit.GetInParents<FingerFollower>()); });
  });
  if (TopmostAt(point) != object) return false;
  taken = press;
  taker = object;
  return true;
}

// Those that it is a part of don't count.
Node FingerFollower::TopmostAt(Vec point) const {
  auto isPartOf = [this](Node whole) {
    Node thing = object;
    while (thing && thing != whole) thing = thing.Parent();
    return bool(thing);
  };
  std::vector<Ref<Collider>> hits = CollidersAt(point);
  std::erase_if(hits, [=, this](Node hit) {
    const Node tool = hit.GetInParents<FingerFollower>();
    return !tool || (tool != object && isPartOf(tool));
  });
  return hits.empty() ? Node() : FirstVisible(hits, point).GetInParents<FingerFollower>();
}

Sequence FingerFollower::BringIntoReach(Node thing) {
  const Vec place = thing.Position();
  co_await NextFrame;  // the level has its say first, and what it worked with is put away
  co_await Until([=, this] { return !thing || (!IsHeld() && Tween::Changing(thing).empty()); });
  if (!thing || thing.Position() != place || thing.Get<Body>()) co_return;
  const Vec middle = WithSeenParts(thing).Centre(), point = MainCamera()->ToScreen(middle);
  const Vec out = OffsetIntoReach(Rect::Around(point, {}));
  if (Length(out) < 1) co_return;
  const Vec way = MainCamera()->ToWorld(point + out) - middle;
  Tween slide = thing.MoveTo({.x = place.x + way.x, .y = place.y + way.y}, 0.2s);
  co_await Until([=, this] { return !slide.IsRunning() || (IsHeld() && taken_ == thing); });
  slide.Stop();
}
