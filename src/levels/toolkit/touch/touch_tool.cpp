#include "levels/toolkit/touch/touch_tool.h"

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

void TouchTool::MakeTouchable() {
  if (object.All<Collider>().empty()) object.Add<BoxCollider>();
}

bool TouchTool::IsOnMe(const Finger& finger) const {
  auto isPartOf = [this](Node whole) {
    Node thing = object;
    while (thing && thing != whole) thing = thing.Parent();
    return bool(thing);
  };
  for (Node hit : Pick(finger.position)) {
    Node tool = hit.Above<TouchTool>();
    if (tool == object) return true;
    if (tool && !isPartOf(tool)) return false;
  }
  return false;
}
