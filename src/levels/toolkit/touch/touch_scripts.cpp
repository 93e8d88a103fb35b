#include "levels/toolkit/touch/touch_scripts.h"

#include "engine/time.h"

Sequence PinchScript::WaitForPinch() {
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
  if (!isTold_ && Length(finger.WorldPoint() - startPosition_) > minCallbackDis) {
    isTold_ = true;
    touchMoveCallback();
  } else {
    moveCallback(finger.swipe.x < 0, Length(finger.delta));
  }
}

void SpitballSwipeScript::Init(Callback<std::int64_t, Vec> thrown) {
  touchMoveCallback = std::move(thrown);
  object.Show();
  EnableTouchInput();
}

Vec SpitballSwipeScript::GetTouchToWorldPoint(const Finger& finger) const {
  float depth = MainCamera()->ToScreen(object.Position()).z;
  return MainCamera()->ToWorld({finger.position.x, finger.position.y, depth});
}

void SpitballSwipeScript::HandlePress(const Finger& finger) {
  isSwiping_ = isTold_ = false;
  TouchTool::HandlePress(finger);
}

void SpitballSwipeScript::HandleDrag(const Finger& finger) {
  if (!finger.isSwiping || isTold_) return;
  Vec place = GetTouchToWorldPoint(finger);
  if (!std::exchange(isSwiping_, true)) {
    startPosition_ = place;
    startTime_ = TimeSinceStart();
  }
  Vec way = place - startPosition_;
  if (Length(way) <= minCallbackDis) return;
  isTold_ = true;
  touchMoveCallback(std::llround((TimeSinceStart() - startTime_) / 0.001s), way);
}

void TapScript::Init(Callback<> tapped) {
  tapCallback = std::move(tapped);
  object.Show();
  EnableTouchInput();
}

void TapScript::HandleRelease(const Finger& finger) {
  if (!finger.isTap) return;
  if (DismissTouchAfterTap) DismissTouchInput();
  tapCallback();
}
COMPONENT(PinchScript);
COMPONENT(TouchScript);
COMPONENT(TouchSpeedScript);
COMPONENT(SpitballSwipeScript);
COMPONENT(TapScript);
