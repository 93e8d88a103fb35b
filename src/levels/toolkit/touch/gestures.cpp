#include "levels/toolkit/touch/gestures.h"

#include <map>

std::function<bool()> WatchForSqueeze() {
  return [pinch = Pinched(), tap = Tapped()] { return !pinch.IsRunning() || !tap.IsRunning(); };
}

std::function<bool()> WatchForTouch(Node node) {
  auto isOnIt = [node](Vec point) {
    const std::vector<Ref<Collider>> parts = node.All<Collider>(), hits = CollidersAt(point);
    return std::ranges::find_first_of(hits, parts) != hits.end();
  };
  return [=, tap = Tapped(node), cameDownOnIt = std::map<int, bool>()]() mutable {
    for (const Finger& finger : Fingers()) {
      auto [one, isUnknown] = cameDownOnIt.try_emplace(finger.index);
      // A finger that was down before the wait began counts as new: the node may have arrived under it since.
      const bool wasFirst = isUnknown && !finger.isSwiping && !finger.isLifted;
      if (finger.isNew || wasFirst) one->second = isOnIt(finger.position);
      if (finger.isLifted && one->second) return true;
    }
    return !tap.IsRunning();
  };
}

void ToolPullScript::Init(Callback<> pulled) {
  pullTargetDistanceCallback = std::move(pulled);
  isPulled_ = false;
  object.Show();
  EnableTouchInput();
}

void ToolPullScript::HandleGrab(const Finger& finger) {
  way_ = finger.delta;
  FingerFollower::HandleGrab(finger);
}

void ToolPullScript::HandleDrag(const Finger& finger) {
  way_ += finger.delta;
  if (way_.y > 0) way_ = {};  // starts again from the highest point, as a pull may begin upwards
  if (isPulled_ || way_.y >= 0 || Length(way_) < minScrrenDistance) return;
  isPulled_ = true;
  Drop();
  DismissTouchInput();
  pullTargetDistanceCallback();
}

void ToolPullScript::HandleRelease(const Finger& finger) {
  if (IsFollowing()) FingerFollower::HandleRelease(finger);
}

void ToolTapScript::HandleGrab(const Finger& finger) {
  if (!IsFollowing()) return;
  FingerFollower::HandleGrab(finger);
  TouchDownCallbackPos(finger.WorldPoint());
}

void ToolTapScript::HandleRelease(const Finger& finger) {
  if (!IsFollowing()) return;
  FingerFollower::HandleRelease(finger);
  TouchUpCallback(finger.WorldPoint());
}

COMPONENT(ToolPullScript);
COMPONENT(ToolTapScript);
COMPONENT(SingleToolTapScript);
