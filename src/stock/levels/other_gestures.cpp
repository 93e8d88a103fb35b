#include "stock/levels/other_gestures.h"

// Also detects a pinch in the frame in which the fingers are lifted, as Fingers() still lists them in that frame.
void ToolPinchScript::EveryFrame(Seconds) {
  std::vector<Finger> two = Fingers(2);
  bool areDown = !two.empty() && !two[0].isLifted && !two[1].isLifted, wereDown = std::exchange(areDown_, areDown);
  float before = std::exchange(distance_, two.empty() ? distance_ : Length(two[0].position - two[1].position));
  auto isOn = [this] { return IsListening() && IsFollowing(); };
  if (isOn() && areDown && !wereDown) touchDownCallback();
  if (isOn() && wereDown && distance_ < before) std::exchange(TouchMoveCallback, nullptr)();
  if (isOn() && wereDown && !areDown) touchUpCallback();
}

Sequence PinchScript::TakeGestures() {
  co_await Pinched();
  TouchMoveCallback();
}

void TouchSpeedScript::Init(Callback<> moved) {
  touchMoveCallback = std::move(moved);
  object.Show();
  EnableTouchInput();
}

void TouchSpeedScript::HandleDrag(const Finger& finger) {
  if (finger.isFirstSwipe) startPosition_ = finger.WorldPoint();
  if (!finger.isSwiping) return;
  if (!isReported_ && Length(finger.WorldPoint() - startPosition_) > minCallbackDis) {
    isReported_ = true;
    touchMoveCallback();
  } else {
    moveCallback(finger.swipe.x < 0, Length(finger.delta));
  }
}

namespace QZCommonMain {

void TapTargetObjScript::Init(Callback<> tapped) {
  tapCallback = std::move(tapped);
  object.Show();
  EnableTouchInput();
}

Sequence TapTargetObjScript::TakeGestures() {
  do {
    Node node;
    while (!node) node = co_await Tapped();
    tapCallback();
    objCallback(node);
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
COMPONENT(ToolPinchScript);
COMPONENT(TapTargetObjScript);
COMPONENT(TapTargetScript);
COMPONENT(PinchScript);
COMPONENT(TouchScript);
COMPONENT(TouchSpeedScript);
