/*
 * Checks each drag step and release for two things: a listed point that the tool has reached, and
 * a target that it should snap to. Init stores the callbacks that report these and opens touch
 * input. Snapping and flying back share one tween, so the newest flight wins.
 */
#include "levels/makeup/NailSalon1/nail_salon_tool_drag.h"

void NailSalonToolDragScript::Init(Callback<> hitTargetCallback, Callback<> moveToTargetPositionCallback) {
  hit_ = std::move(hitTargetCallback);
  arrived_ = std::move(moveToTargetPositionCallback);
  object.Show();
  EnableTouchInput();
}

void NailSalonToolDragScript::Release() {
  object.StopTweens();
  Drop();
  EnableTouchInput();
}

void NailSalonToolDragScript::ToolMoveBackPos(Callback<> then) {
  // Touch comes back before `then` runs, so `then` can still switch it off again.
  ToolMoveOutAnimation({this, [this, then] { EnableTouch(), then(); }});
}

Awaitable NailSalonToolDragScript::ToolMoveOutAnimation(Callback<> then) {
  DisableTouch();
  return GoTo(originPosition).OnEnd(std::move(then));
}

void NailSalonToolDragScript::WhenStepped(const Finger&, Vec) {
  checkTargetPositions();
  // Tested after the hit callback, so a target that the callback changes counts in this same step.
  if (IsAtTarget()) MoveToTarget();
  moveCallback();
}

void NailSalonToolDragScript::HandleRelease(const Finger& finger) {
  checkTargetPositions();
  if (FindWhereLetGo(object, [this] { return IsAtTarget(); })) MoveToTarget();
  else Tool::HandleRelease(finger);
}

void NailSalonToolDragScript::checkTargetPositions() {
  // Several points in reach give one hit per check, but a tool that stays in reach hits again at
  // the next check. An empty list gives none.
  if (std::ranges::any_of(checkPositionList,
                          [this](Vec place) { return HasReached(place, {.maxDistance = minDistance}); }))
    hit_();
}

bool NailSalonToolDragScript::IsAtTarget() const {
  return NeedMoveToTarget && HasReached(targetPosition, {.maxDistance = minDistance});
}

void NailSalonToolDragScript::MoveToTarget() {
  // Input stays off after the arrival too, until Release, ToolMoveBackPos or Init turns it on.
  DismissTouchInput();
  GoTo(targetPosition).OnEnd({this, [this] { isFinished = true, arrived_(); }});
}

Tween NailSalonToolDragScript::GoTo(Vec place) {
  way_.Stop();
  return way_ = object.LocalMoveTo(place, moveToTargetDuration);
}
COMPONENT(NailSalonToolDragScript);
