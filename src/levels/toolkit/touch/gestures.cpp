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
  if (areDown != std::exchange(m_IsTouchDown, areDown)) {
    if (areDown) touchDownCallback();
    else touchUpCallback();
  } else if (areDown && distance < lastDis) {
    std::exchange(TouchMoveCallback, nullptr)();
  }
  lastDis = distance;
}

void ToolTapScript::HandlePress(const Finger& finger) {
  if (!m_Enabled) return;
  TouchTool::HandlePress(finger);
  TouchDownCallbackPos(finger.WorldPoint());
}

void ToolTapScript::HandleRelease(const Finger& finger) {
  if (!m_Enabled) return;
  TouchTool::HandleRelease(finger);
  TouchUpCallback(finger.WorldPoint());
}

namespace QZCommonMain {

void TapTargetObjScript::Init(Callback<> tapped) {
  m_TapCallback = std::move(tapped);
  object.Show();
  EnableTouchInput();
}

Sequence TapTargetObjScript::TakeTaps() {
  do {
    Node thing;
    while (!thing) thing = co_await Tapped();
    m_TapCallback();
    objCallback(thing);
  } while (!DismissTouchInputAfterTap);
}

void TapTargetScript::Init(Vec targetPosition, Callback<> tapped) {
  m_TargetPosition = targetPosition;
  m_TapCallback = std::move(tapped);
  object.Show();
  EnableTouchInput();
}

void TapTargetScript::HandleRelease(const Finger& finger) {
  Vec target = MainCamera()->ToScreen(m_TargetPosition);
  if (!finger.isTap || Length(finger.position - Vec(target.x, target.y)) > minDistation) return;
  DismissTouchInput();
  m_TapCallback();
}

}  // namespace QZCommonMain

using QZCommonMain::TapTargetObjScript, QZCommonMain::TapTargetScript;
COMPONENT(ToolPullScript);
COMPONENT(ToolPinchScript);
COMPONENT(ToolTapScript);
COMPONENT(SingleToolTapScript);
COMPONENT(TapTargetObjScript);
COMPONENT(TapTargetScript);
