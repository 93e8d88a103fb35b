#include "levels/toolkit/touch/gestures.h"

void ToolPullScript::Init(Callback<> pulled) {
  pullTargetDistanceCallback = std::move(pulled);
  object.Show();
  EnableTouchInput();
}

void ToolPullScript::HandleDrag(const Finger& finger) {
  if (!finger.isAlone || finger.swipe.y >= 0 || Length(finger.swipe) < minScrrenDistance) return;
  DismissTouchInput();
  pullTargetDistanceCallback();
}

void ToolPinchScript::EveryFrame(Seconds) {
  std::vector<Finger> fingers = Fingers(2);
  bool areDown = fingers.size() == 2 && !fingers[0].isLifted && !fingers[1].isLifted;
  float distance = fingers.size() == 2 ? Length(fingers[0].position - fingers[1].position) : 0;
  if (areDown != std::exchange(isTouchDown_, areDown)) {
    if (areDown) touchDownCallback();
    else touchUpCallback();
  } else if (areDown && distance < lastDis) {
    std::exchange(TouchMoveCallback, nullptr)();
  }
  lastDis = distance;
}

void ToolTapScript::HandlePress(const Finger& finger) {
  if (!enabled_) return;
  TouchTool::HandlePress(finger);
  TouchDownCallbackPos(finger.WorldPoint());
}

void ToolTapScript::HandleRelease(const Finger& finger) {
  if (!enabled_) return;
  TouchTool::HandleRelease(finger);
  TouchUpCallback(finger.WorldPoint());
}

namespace QZCommonMain {

void TapTargetObjScript::Init(Callback<> tapped) {
  tapCallback_ = std::move(tapped);
  object.Show();
  EnableTouchInput();
}

Sequence TapTargetObjScript::TakeTaps() {
  do {
    Node thing;
    while (!thing) thing = co_await Tapped();
    tapCallback_();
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
