#include "levels/toolkit/carry/drag_to_place.h"

// ---- From the edge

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

void ToolDragScript::Load() {
  EnableTouchInput();
  ResetSpineMat();
}

void ToolDragScript::Unload() {
  DismissTouchInput();
  ResetSpineMat();
}

void ToolDragScript::Reset() {
  rectList.clear();
  toolTargetPositions.clear();
  toolMovedList.clear();
  canTouchAfterTarget = isMoveToTarget = isMovedToTarget = isFinished = isSettled_ = false;
  tip = {};
  ResetSpineMat();
}

void ToolDragScript::UpdateToolMovedListFinished(size_t index) {
  toolMovedList.resize(std::max(toolMovedList.size(), toolTargetPositions.size()));
  if (index < toolMovedList.size()) toolMovedList[index] = true;
}

void ToolDragScript::HandlePress(const Finger& finger) {
  isTouchUp = false;
  isMoveToTarget = isSettled_;
  Tool::HandlePress(finger);
}

void ToolDragScript::HandleDrag(const Finger& finger) {
  if (!isSettled_) Step(finger);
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

void ToolDragScript::LookForPlace() {
  if (NoCheck || isSettled_ || IsInTurn()) return;  // in its turn the level says where it goes
  if (rectList.size() == 4) {
    const Vec low = rectList[3], size = rectList[1] - low;
    if (IsAt(toolTargetPosition, {.within = Rect{low.x, low.y, size.x, size.y}})) Run(GoToPlace(false));
  } else if (toolTargetPositions.empty()) {
    if (IsAt(toolTargetPosition, {.near = minDistance})) Run(GoToPlace(canTouchAfterTarget));
  } else if (auto index = TakePlace(toolTargetPositions, toolMovedList, {.near = minDistance})) {
    Run(GoToPlaceOfList(*index));
  }
}

Sequence ToolDragScript::GoToPlace(bool canBeTouched) {
  isMoveToTarget = true;
  isSettled_ = canBeTouched;
  if (!canBeTouched) DismissTouchInput();
  Tween way = object.LocalMoveTo(toolTargetPosition, moveToTargetDuration);
  WillToCallback();
  co_await way;
  isFinished = true;
  isMovedToTarget = canBeTouched;
  moveToTargetPositionCallback();
  currentSingleFinishedCallback();
}

Sequence ToolDragScript::GoToPlaceOfList(int index) {
  isMoveToTarget = true;
  DismissTouchInput();
  Tween way = object.LocalMoveTo(toolTargetPositions[index], moveToTargetDuration);
  if (index < std::ssize(toolTargetRotations)) object.LocalRotateTo(toolTargetRotations[index], moveToTargetDuration);
  currentWillFinishCallback(index);
  co_await way;
  isFinished = true;
  currentFinishedCallback(index);
}
COMPONENT(ToolDragScript);
COMPONENT(SingleToolDragScript);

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
  const Approach approach{.near = minDistance, .isOnScreen = isUseScreenPos};
  auto toLocal = [this](Vec place) { return isUseScreenPos ? object.Parent().ToLocal(place) : place; };
  std::vector<Vec> places = isUseScreenPos ? targetPositionForwordList : targetPositions;
  for (Vec& place : places) place = toLocal(place);
  if (places.empty()) {
    if (IsAt(toLocal(isUseScreenPos ? targetPositionForWord : targetPosition), approach)) Run(GoToPlace());
  } else if (auto index = TakePlace(places, movedList, approach)) {
    Run(GoToPlaceOfList(places[*index], *index));
  }
}

Sequence DragScript::GoToPlace() {
  if (canTouchAfterTarget) isMovedToTarget = true;
  else DismissTouchInput();
  Tween way = object.LocalMoveTo(targetPosition, 0.5s);
  if (haveTargetRotate) object.LocalRotateTo(targetRotate, 0.5s);
  WillToCallback();
  co_await way;
  moveToTargetPositionCallback();
}

Sequence DragScript::GoToPlaceOfList(Vec place, int index) {
  DisableTouch();
  co_await object.LocalMoveTo(place, 0.5s);
  currentFinishedCallback(index);
}
COMPONENT(DragScript);
