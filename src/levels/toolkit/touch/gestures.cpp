#include "levels/toolkit/touch/gestures.h"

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

// Fingers that are lifted are still there in that frame, and may have pinched in it.
void ToolPinchScript::EveryFrame(Seconds) {
  std::vector<Finger> two = Fingers(2);
  bool areDown = !two.empty() && !two[0].isLifted && !two[1].isLifted, wereDown = std::exchange(areDown_, areDown);
  float before = std::exchange(distance_, two.empty() ? distance_ : Length(two[0].position - two[1].position));
  auto isOn = [this] { return IsListening() && IsFollowing(); };
  if (isOn() && areDown && !wereDown) touchDownCallback();
  if (isOn() && wereDown && distance_ < before) std::exchange(TouchMoveCallback, nullptr)();
  if (isOn() && wereDown && !areDown) touchUpCallback();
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

namespace QZCommonMain {

void TapTargetObjScript::Init(Callback<> tapped) {
  tapCallback = std::move(tapped);
  object.Show();
  EnableTouchInput();
}

Sequence TapTargetObjScript::TakeGestures() {
  do {
    Node thing;
    while (!thing) thing = co_await Tapped();
    tapCallback();
    objCallback(thing);
  } while (!DismissTouchInputAfterTap);
}

void TapTargetScript::Init(Vec targetPosition, Callback<> tapped) {
  targetPosition_ = targetPosition;
  tapCallback_ = std::move(tapped);
  object.Show();
  EnableTouchInput();
}

void TapTargetScript::HandleRelease(const Finger& finger) {
  Vec target = MainCamera()->ToScreen(targetPosition_);
  if (!finger.isTap || Length(finger.position - Vec(target.x, target.y)) > minDistation) return;
  DismissTouchInput();
  tapCallback_();
}

}  // namespace QZCommonMain

using QZCommonMain::TapTargetObjScript, QZCommonMain::TapTargetScript;
COMPONENT(ToolPullScript);
COMPONENT(ToolPinchScript);
COMPONENT(ToolTapScript);
COMPONENT(SingleToolTapScript);
COMPONENT(TapTargetObjScript);
COMPONENT(TapTargetScript);
