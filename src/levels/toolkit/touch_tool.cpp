#include "levels/toolkit/touch_tool.h"

void TouchTool::SetTouchDownAndTouchUpCallback(Callback<> down, Callback<> up) {
  touchDownCallback = std::move(down);
  touchUpCallback = std::move(up);
}

void TouchTool::EnableTouchInput() {
  m_Enabled = m_IsListening = true;
  Component::EnableTouchInput();
}

void TouchTool::DismissTouchInput() { m_Enabled = m_IsListening = false; }

void TouchTool::HandleFingerDown(const Finger& finger) {
  if (!m_IsListening || !IsMeantBy(finger)) return;
  m_IsTouchDown = true;
  HandlePress(finger);
}

void TouchTool::HandleFingerUpdate(const Finger& finger) {
  if (!m_IsTouchDown || finger.isOverUI) return;
  if (m_Enabled) HandleDrag(finger);
  else HandleStandstill(finger);
}

void TouchTool::HandleFingerUp(const Finger& finger) {
  if (std::exchange(m_IsTouchDown, false) && m_IsListening) HandleRelease(finger);
}

bool TouchTool::IsOnMe(const Finger& finger) const {
  for (Node hit : Pick(finger.position)) {
    if (hit == object || (hit.Parent() == object && hit.Name() == object.Name())) return true;
    if (hit.Get<TouchTool>()) return false;
  }
  return false;
}
