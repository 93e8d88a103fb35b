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

void ToolPullScript::HandleDrag(const Finger& finger) {
  if (isPulled_ || finger.swipe.y >= 0 || Length(finger.swipe) < minScrrenDistance) return;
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
