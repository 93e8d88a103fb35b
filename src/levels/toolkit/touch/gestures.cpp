#include "levels/toolkit/touch/gestures.h"

std::function<bool()> Squeezed() {
  return [pinch = Pinched(), tap = Tapped()] { return !pinch.IsRunning() || !tap.IsRunning(); };
}

void ToolPullScript::Init(Callback<> pulled) {
  pullTargetDistanceCallback = std::move(pulled);
  isPulled_ = false;
  object.Show();
  EnableTouchInput();
}

void ToolPullScript::HandlePress(const Finger& finger) {
  way_ = finger.delta;
  TouchTool::HandlePress(finger);
}

void ToolPullScript::HandleDrag(const Finger& finger) {
  way_ += finger.delta;
  if (isPulled_ || way_.y >= 0 || Length(way_) < minScrrenDistance) return;
  isPulled_ = true;
  Drop();
  DismissTouchInput();
  pullTargetDistanceCallback();
}

void ToolPullScript::HandleRelease(const Finger& finger) {
  if (IsFollowing()) TouchTool::HandleRelease(finger);
}

void ToolTapScript::HandlePress(const Finger& finger) {
  if (!IsFollowing()) return;
  TouchTool::HandlePress(finger);
  TouchDownCallbackPos(finger.WorldPoint());
}

void ToolTapScript::HandleRelease(const Finger& finger) {
  if (!IsFollowing()) return;
  TouchTool::HandleRelease(finger);
  TouchUpCallback(finger.WorldPoint());
}

COMPONENT(ToolPullScript);
COMPONENT(ToolTapScript);
COMPONENT(SingleToolTapScript);
