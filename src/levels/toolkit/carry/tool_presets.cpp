#include "levels/toolkit/carry/tool_presets.h"

#include "engine/space.h"

Sequence ToolPreset::Enter(Callback<> entered, bool moveAnimation, bool isLoad) {
  StandAt(moveAnimation ? away : rest);
  if (moveAnimation) co_await FlyIn();
  entered();
  if (isLoad) EnableTouchInput();
}

// ---- Free tools

void ToolNoTargetDragScript::SetTouchMoveCallback(Callback<float> up, Callback<float> down, Callback<> stop) {
  moveUpCallback = std::move(up);
  moveDownCallback = std::move(down);
  stopMoveCallback = std::move(stop);
}

Awaitable ToolNoTargetDragScript::Init(Callback<> toolEnterCallback, bool moveAnimation) {
  return Enter(std::move(toolEnterCallback), moveAnimation);
}

Awaitable ToolNoTargetDragScript::ToolMoveInAnimation(Callback<> then) {
  return FlyIn().OnEnd({this, [this, then] { EnableTouch(), then(); }});
}

Awaitable ToolNoTargetDragScript::ToolMoveOutAnimation(Callback<> then) {
  DisableTouch();
  return ToolMoveBackOriginPos(std::move(then));
}

Awaitable ToolNoTargetDragScript::ToolMoveBackOriginPos(Callback<> then) { return FlyOut().OnEnd(std::move(then)); }

void ToolNoTargetDragScript::Unload() {
  object.StopMoving();
  DismissTouchInput();
}

void ToolNoTargetDragScript::WhenStepped(const Finger& finger, Vec way) {
  constexpr float rounding = 1e-4;  // of the way to the screen and back
  if (std::abs(way.y) < rounding) stopMoveCallback();
  else (way.y > 0 ? moveUpCallback : moveDownCallback)(finger.delta.y * speed.y);
  moveCallback();
}

SingleToolNoTargetDragScript::SingleToolNoTargetDragScript() {
  isTakenAnywhere = false;
  speed = FromScene("speed", Vec(GameData::toolMoveXSpeed, 1));
}

void SingleToolNoTargetDragScript::Release() {
  object.StopMoving();
  Drop();
  EnableTouch();
}

// ---- From the edge

BaseInOutDragScript::BaseInOutDragScript() {
  speed = FromScene("speed", Vec(GameData::toolMoveXSpeed, 1));
  pauses = Pause::WithSecondFinger;
  flight = Flight::FromEdge;
  away = FromScene("away", Vec());
}

void ToolDragScript::Load() {
  EnableTouchInput();
  ResetSpineMat();
}

void ToolDragScript::Unload() {
  DismissTouchInput();
  ResetSpineMat();
}

Awaitable ToolDragScript::Init(Callback<> reached, Callback<> toolEnterCallback) {
  return Init(std::move(reached), {}, std::move(toolEnterCallback));
}

Awaitable ToolDragScript::Init(Callback<> reached, Callback<> willReach, Callback<> toolEnterCallback,
                               bool moveAnimation, bool isLoad, bool isFixOriPos) {
  moveToTargetPositionCallback = std::move(reached);
  WillToCallback = std::move(willReach);
  if (isFixOriPos) away = BeyondEdge(away);
  return Enter(std::move(toolEnterCallback), moveAnimation, isLoad);
}

void ToolDragScript::Reset() {
  rectList.clear();
  toolTargetPositions.clear();
  toolMovedList.clear();
  canTouchAfterTarget = isMoveToTarget = isMovedToTarget = isFinished = false;
  tip = {};
  ResetSpineMat();
}

void ToolDragScript::UpdateToolMovedListFinished(size_t index) {
  toolMovedList.resize(std::max(toolMovedList.size(), toolTargetPositions.size()));
  if (index < toolMovedList.size()) toolMovedList[index] = true;
}

void ToolDragScript::HandlePress(const Finger& finger) {
  isTouchUp = false;
  if (!canTouchAfterTarget) isMoveToTarget = false;
  Tool::HandlePress(finger);
}

void ToolDragScript::HandleDrag(const Finger& finger) {
  if (!IsAtPlace()) Step(finger);
}

void ToolDragScript::WhenStepped(const Finger&, Vec) {
  if (!CheckAfterUp) LookForPlace();
  moveCallback();
}

void ToolDragScript::HandleRelease(const Finger& finger) {
  if (CheckAfterUp) LookForPlace();
  isTouchUp = true;
  Tool::HandleRelease(finger);
}

bool ToolDragScript::IsAtPlace() const { return canTouchAfterTarget && isMoveToTarget && WhatCounts() == Goal::Single; }

ToolDragScript::Goal ToolDragScript::WhatCounts() const {
  if (rectList.size() == 4) return Goal::Corners;
  return toolTargetPositions.empty() ? Goal::Single : Goal::List;
}

void ToolDragScript::LookForPlace() {
  if (NoCheck || IsAtPlace() || IsInTurn()) return;  // in its turn the level says where it goes
  Approach approach{.near = minDistance};
  if (WhatCounts() == Goal::Corners)
    approach.within = {rectList[0].x, rectList[2].y, rectList[1].x - rectList[0].x, rectList[1].y - rectList[2].y};
  if (WhatCounts() != Goal::List) {
    if (IsAt(toolTargetPosition, approach)) Snap(toolTargetPosition);
  } else if (auto index = TakePlace(toolTargetPositions, toolMovedList, approach)) {
    Snap(toolTargetPositions[*index], index);
  }
}

void ToolDragScript::Snap(Vec place, std::optional<int> index) {
  isMoveToTarget = true;
  if (!IsAtPlace()) DismissTouchInput();
  object.LocalMoveTo(place, moveToTargetDuration).OnEnd({this, [this, index] { Arrive(index); }});
  if (!index) return WillToCallback();
  if (*index < int(toolTargetRotations.size())) object.LocalRotateTo(toolTargetRotations[*index], moveToTargetDuration);
  currentWillFinishCallback(*index);
}

void ToolDragScript::Arrive(std::optional<int> index) {
  isFinished = true;
  isMovedToTarget = IsAtPlace();
  if (index) return currentFinishedCallback(*index);
  moveToTargetPositionCallback();
  currentSingleFinishedCallback();
}

// ---- Under the finger

Awaitable DragScript::Init(Callback<> reached, Callback<> toolEnterCallback) {
  return Init(std::move(reached), {}, std::move(toolEnterCallback));
}

Awaitable DragScript::Init(Callback<> reached, Callback<> willReach, Callback<> toolEnterCallback, bool moveAnimation,
                           bool isLoad) {
  moveToTargetPositionCallback = std::move(reached);
  WillToCallback = std::move(willReach);
  return Enter(std::move(toolEnterCallback), moveAnimation, isLoad);
}

void DragScript::HandleDrag(const Finger& finger) {
  if (!isMovedToTarget) Tool::HandleDrag(finger);
}

void DragScript::WhenStepped(const Finger&, Vec) {
  if (!IsInTurn()) LookForPlace();
  moveCallback();
}

void DragScript::LookForPlace() {
  Approach approach{.near = minDistance, .isOnScreen = isUseScreenPos};
  std::vector<Vec> places = isUseScreenPos ? targetPositionForwordList : targetPositions;
  if (isUseScreenPos)
    for (Vec& place : places) place = object.Parent().ToLocal(place);
  if (places.empty()) {
    if (IsAt(isUseScreenPos ? object.Parent().ToLocal(targetPositionForWord) : targetPosition, approach)) Snap();
  } else if (auto index = TakePlace(places, movedList, approach)) {
    DisableTouch();
    object.LocalMoveTo(places[*index], 0.5s).OnEnd({this, [this, index] { currentFinishedCallback(*index); }});
  }
}

void DragScript::Snap() {
  if (canTouchAfterTarget) isMovedToTarget = true;
  else DismissTouchInput();
  if (haveTargetRotate) object.LocalRotateTo(targetRotate, 0.5s);
  object.LocalMoveTo(targetPosition, 0.5s).OnEnd({this, [this] { moveToTargetPositionCallback(); }});
  WillToCallback();
}

// ---- To a thing in space

void BaseDragScript::Init() {
  firstDepth_ = object.Position().z;
  EnableTouchInput();
}

void BaseDragScript::Release() {
  DismissTouchInput();
  object.StopMoving();
}

void BaseDragScript::SetDragCallback(Callback<> start, Callback<> end) {
  started_ = std::move(start);
  ended_ = std::move(end);
}

void BaseDragScript::SetReachTargetCallback(Callback<> willTo, Callback<> reach) {
  willReach_ = std::move(willTo);
  reached_ = std::move(reach);
}

Vec BaseDragScript::PointOf(const Finger& finger) const {
  return finger.WorldPoint(UseStableCameraZ ? firstDepth_ : object.Position().z);
}

void BaseDragScript::HandleDrag(const Finger& finger) {
  if (finger.isFirstSwipe) started_();
  if (!isMovedToTarget) Tool::HandleDrag(finger);
}

void BaseDragScript::HandleRelease(const Finger& finger) {
  if (finger.isSwiping) ended_();
  Tool::HandleRelease(finger);
}

Vec BaseDragScript::Wanted(const Finger& finger) const {
  const Vec place = PointOf(finger) - grip_;
  if (!UseHitPos) return place;
  const Vec seenAt = MainCamera()->ToScreen(place);
  const std::vector<Hit> hits = HitsUnder(seenAt, 0, {.objectLayer = hitLayer, .except = object});
  return hits.empty() ? place : hits[0].point + hits[0].normal * 0.03f;  // a little before it
}

void BaseDragScript::WhenStepped(const Finger&, Vec) {
  if (!targetTransform) return;
  if (!IsAt(object.Parent().ToLocal(targetTransform.Position()), {.near = minDistance, .isOnScreen = true})) return;
  if (needAutoMoveToTarget && canTouchAfterTarget) isMovedToTarget = true;
  else DismissTouchInput();
  willReach_();
  if (needAutoMoveToTarget) object.MoveTo(targetTransform.Position(), 0.5s).OnEnd(reached_);
  else reached_();
}

COMPONENT(ToolNoTargetDragScript);
COMPONENT(SingleToolNoTargetDragScript);
COMPONENT(ToolDragScript);
COMPONENT(SingleToolDragScript);
COMPONENT(DragScript);
COMPONENT(BaseDragScript);
