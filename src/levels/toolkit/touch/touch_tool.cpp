#include "levels/toolkit/touch/touch_tool.h"

void TouchTool::SetTouchDownAndTouchUpCallback(Callback<> down, Callback<> up) {
  touchDownCallback = std::move(down);
  touchUpCallback = std::move(up);
}

void TouchTool::EnableTouchInput() {
  enabled_ = isListening_ = true;
  Component::EnableTouchInput();
}

void TouchTool::DismissTouchInput() { enabled_ = isListening_ = false; }

void TouchTool::HandleFingerDown(const Finger& finger) {
  if (!isListening_ || !IsMeantBy(finger)) return;
  isTouchDown_ = true;
  HandlePress(finger);
}

void TouchTool::HandleFingerUpdate(const Finger& finger) {
  if (!isTouchDown_ || finger.isOverUI) return;
  if (enabled_) HandleDrag(finger);
  else HandleStandstill(finger);
}

void TouchTool::HandleFingerUp(const Finger& finger) {
  if (std::exchange(isTouchDown_, false) && isListening_) HandleRelease(finger);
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
