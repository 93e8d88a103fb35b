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
  else if (!isHeld_) Forget();  // while a finger holds the object, the release of that finger must still be noticed
  WhenSwitched();
}

void FingerFollower::HandleFingerDown(const Finger& finger) {
  isHeld_ = isListening_ && !HasCompany(finger) && IsMeantBy(finger);
  if (isHeld_) SetGrabPoint(object, finger), HandleGrab(finger);
  if (!isHeld_) Forget();
}

// Ignores the current finger until it is lifted. If touch input is disabled, stops listening to all fingers instead:
// EnableTouchInput then reports those that are still down.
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

// The node's position, the centre of what is visible of it, and the point at which it was grabbed
std::vector<Vec> FingerFollower::PointsMeant(Node node) const {
  return {node.Position(), WithSeenParts(node).Centre(), node.ToWorld(grabPoint_)};
}

std::vector<Vec> FingerFollower::WhereLetGo(Node node) const {
  const Vec place = node.Position();
  std::vector<Vec> places{place + RemainingOffset(node)};
  for (Vec point : PointsMeant(node)) places.push_back(place + Vec(finger_.x - point.x, finger_.y - point.y));
  places.push_back(place);
  return places;
}

void FingerFollower::MakeTouchable() {
  if (object.All<Collider>().empty()) object.Add<BoxCollider>();
}

// The tool that a touch is meant for: the topmost one under the finger, or right beside it. This is decided once for
// each touch: a tool may move away when it is picked up, and then the one behind it must not be picked up as well.
Node FingerFollower::ToolUnder(const Finger& finger) {
  static std::uint64_t touch;
  static Node tool;
  if (std::exchange(touch, finger.number) == finger.number && tool) return tool;
  return tool = TopmostAt(PointMeant(finger, [](Vec near) {
           return std::ranges::any_of(CollidersAt(near),
                                      [](Node hit) { return bool(hit.GetInParents<FingerFollower>()); });
         }));
}

// A tool takes precedence over a larger one that it is part of, and a resting tool over one that is flying somewhere
// and can't be picked up.
Node FingerFollower::TopmostAt(Vec point) {
  auto isFlying = [](Ref<FingerFollower> tool) { return !tool->IsListening() && !Tween::Changing(tool).empty(); };
  auto isPartOf = [](Node part, Node whole) {
    while (part && part != whole) part = part.Parent();
    return bool(part);
  };
  auto goesBefore = [=](Ref<FingerFollower> tool, Ref<FingerFollower> other) {
    if (isPartOf(other, tool)) return false;
    return isPartOf(tool, other) || (isFlying(other) && !isFlying(tool));
  };
  std::vector<Ref<Collider>> hits = CollidersAt(point);
  std::vector<Ref<FingerFollower>> tools;
  for (Node hit : hits)
    if (Ref<FingerFollower> tool = hit.GetInParents<FingerFollower>()) tools.push_back(tool);
  std::erase_if(hits, [&](Node hit) {
    const Ref<FingerFollower> own = hit.GetInParents<FingerFollower>();
    return !own || std::ranges::any_of(tools, [&](Ref<FingerFollower> tool) { return goesBefore(tool, own); });
  });
  return hits.empty() ? Node() : FirstVisible(hits, point).GetInParents<FingerFollower>();
}

Sequence FingerFollower::BringIntoReach(Node node) {
  const Vec place = node.Position();
  co_await NextFrame;  // the level may respond to the drop first, and put the tool away
  co_await Until([=, this] { return !node || (!IsHeld() && Tween::Changing(node).empty()); });
  if (!node || node.Position() != place || node.Get<Body>()) co_return;
  const Vec middle = WithSeenParts(node).Centre(), point = MainCamera()->ToScreen(middle);
  const Vec out = OffsetIntoReach(Rect::Around(point, {}));
  if (Length(out) < 1) co_return;
  const Vec way = MainCamera()->ToWorld(point + out) - middle;
  Tween slide = node.MoveTo({.x = place.x + way.x, .y = place.y + way.y}, 0.2s);
  co_await Until([=, this] { return !slide.IsRunning() || (IsHeld() && taken_ == node); });
  slide.Stop();
}
