#include "levels/toolkit/touch/touch_scripts.h"

#include "engine/time.h"
#include "foundation/other_helper.h"

// ---- Dragged to a thing

void BaseDragScript::Init() {
  originPosZ_ = object.Position().z;
  EnableTouchInput();
}

void BaseDragScript::Release() {
  DismissTouchInput();
  object.StopMoving();
}

void BaseDragScript::SetDragCallback(Callback<> start, Callback<> end) {
  startDragCallback_ = std::move(start);
  endDragCallback_ = std::move(end);
}

void BaseDragScript::SetReachTargetCallback(Callback<> willTo, Callback<> reach) {
  willToCallback_ = std::move(willTo);
  reachTargetCallback_ = std::move(reach);
}

Vec BaseDragScript::GetTouchToWorldPoint(const Finger& finger) const {
  return finger.WorldPoint(UseStableCameraZ ? originPosZ_ : object.Position().z);
}

void BaseDragScript::HandleStandstill(const Finger& finger) {
  dragOffset_ = GetTouchToWorldPoint(finger) - object.Position();
}

void BaseDragScript::HandleRelease(const Finger& finger) {
  if (finger.isSwiping) endDragCallback_();
}

void BaseDragScript::HandleDrag(const Finger& finger) {
  if (finger.isFirstSwipe) startDragCallback_();
  if (finger.delta == Vec() || isMovedToTarget) return;
  constexpr float reach = 100;
  Vec place = GetTouchToWorldPoint(finger) - dragOffset_, eye = MainCamera().Position(), way = place - eye;
  if (UseHitPos)
    for (const Hit& hit : HitsOnWay(eye, way * (reach / Length(way)), 0, {.objectLayer = hitLayer, .except = object})) {
      place = hit.point + Vec(0, 0, 0.03);  // a little before it
      break;
    }
  object.SetPosition(place);
  CheckTarget();
}

void BaseDragScript::CheckTarget() {
  Vec way = MainCamera()->ToScreen(targetTransform.Position()) - MainCamera()->ToScreen(object.Position());
  if (Length({way.x, way.y}) >= minDistance) return;
  if (needAutoMoveToTarget && canTouchAfterTarget) isMovedToTarget = true;
  else DismissTouchInput();
  willToCallback_();
  if (needAutoMoveToTarget) object.MoveTo(targetTransform.Position(), 0.5s).OnEnd(reachTargetCallback_);
  else reachTargetCallback_();
}

// ---- Gestures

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
  if (!isCallbacked && Length(finger.WorldPoint() - startPosition_) > minCallbackDis) {
    isCallbacked = true;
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
  isOnDrag_ = isCallbacked = false;
  TouchTool::HandlePress(finger);
}

void SpitballSwipeScript::HandleDrag(const Finger& finger) {
  if (!finger.isSwiping || isCallbacked) return;
  Vec place = GetTouchToWorldPoint(finger);
  if (!std::exchange(isOnDrag_, true)) {
    startPosition_ = place;
    startTouchTime = TimeSinceStart();
  }
  Vec way = place - startPosition_;
  if (Length(way) <= minCallbackDis) return;
  isCallbacked = true;
  touchMoveCallback(std::llround((TimeSinceStart() - startTouchTime) / 0.001s), way);
}

void TapScript::Init(Callback<> tapped) {
  tapCallback = std::move(tapped);
  object.Show();
  EnableTouchInput();
}

void TapScript::HandleRelease(const Finger& finger) {
  if (!finger.isTap || finger.isOverUI) return;
  if (DismissTouchAfterTap) DismissTouchInput();
  tapCallback();
}
COMPONENT(BaseDragScript);
COMPONENT(PinchScript);
COMPONENT(TouchScript);
COMPONENT(TouchSpeedScript);
COMPONENT(SpitballSwipeScript);
COMPONENT(TapScript);
