/*
 * Brings tools onto the screen, lets a finger drag them, and slides them to a target when they are
 * close to it. Enter() places or moves a tool in, runs the callback and then, if asked, enables
 * touch. The tools differ in their drag: one passes on the finger's movements, the other holds the
 * object at the point that was touched. On arrival both run their callbacks first, and then pass
 * the index of the place, or 0 for a single target, to `reached_`.
 */
#include "levels/toolkit/carry/target_tool.h"

#include "levels/toolkit/carry/drag.h"

// ---- In and out

void BaseInOutDragScript::Load() {
  EnableTouchInput();
  object.SetAlpha(1);  // levels fade their tools
}

void BaseInOutDragScript::Unload() {
  DismissTouchInput();
  object.SetAlpha(1);
}

Vec BaseInOutDragScript::FixOriPos(Vec origin) const {
  // Half a screen width beyond the edge: on a screen 1000 wide, x becomes 1500 for an origin on
  // the right, and -500 for one on the left or at 0.
  Vec edge = MainCamera()->ToWorld({Screen().width * (origin.x > 0 ? 1.5f : -0.5f), 0, 10});
  return {edge.x, origin.y, edge.z};
}

Tween BaseInOutDragScript::ToolAnimation(Vec to, Callback<> then) {
  // Keeps the speed constant at half the camera size per 0.3 s. With a size of 10, a way of 5
  // takes 0.3 s and one of 10 takes 0.6 s.
  Seconds time{Length(to - object.LocalPosition()) * 0.3f / (MainCamera()->Size() * 0.5f)};
  return FlyTo(to, time, Ease::Linear).OnEnd(std::move(then));
}

Awaitable BaseInOutDragScript::ToolMoveInAnimation(Callback<> then) {
  if (canRotate) LeanAt(object.Parent().ToWorld(toolMovedPosition));
  return ToolAnimation(toolMovedPosition, std::move(then));
}

Awaitable BaseInOutDragScript::ToolMoveOutAnimation(Callback<> then) {
  // Leaves at the height where the tool was last, so only x comes from the origin.
  return ToolAnimation({toolOriginPosition.x, object.LocalPosition().y, 0}, std::move(then));
}

Sequence BaseInOutDragScript::Enter(Callback<> then, bool moveAnimation, bool isLoad) {
  object.Show();
  object.SetLocalPosition(moveAnimation ? toolOriginPosition : toolMovedPosition);
  if (moveAnimation) co_await ToolMoveInAnimation();
  else if (canRotate) LeanAt(object.Position());
  // Runs after the tool has arrived, and before this coroutine enables touch.
  then();
  if (isLoad) EnableTouchInput();
}

void BaseInOutDragScript::HandleDrag(const Finger& finger) {
  if (!finger.isAlone) return;
  // Uses the finger's movement, not its position, so the tool keeps its distance from the finger.
  // At a toolMoveXSpeed of 2, 10 sideways become 20.
  TranslateScreen(object, {finger.delta.x * toolMoveXSpeed, finger.delta.y}, Screen(), ToolCenterPos);
  HasMoved();
}

// ---- To a place

// The first place that is near and free. It is taken then.
static std::optional<int> TakePlace(const std::vector<Vec>& places, std::vector<bool>& taken, Vec point, float near) {
  taken.resize(std::max(taken.size(), places.size()));
  for (size_t i = 0; i < places.size(); i++) {
    // The order of the list decides, not the distance: with `near` at 0.5, a free place 0.4 away
    // wins over a later one 0.1 away. A distance of exactly `near` is too far.
    if (taken[i] || Length(places[i] - point) >= near) continue;
    taken[i] = true;
    return int(i);
  }
  return {};
}

Awaitable ToolDragScript::Init(Callback<> reached, Callback<> toolEnterCallback) {
  return Init(std::move(reached), {}, std::move(toolEnterCallback));
}

Awaitable ToolDragScript::Init(Callback<> reached, Callback<> willReach, Callback<> toolEnterCallback,
                               bool moveAnimation, bool isLoad, bool isFixOriPos) {
  moveToTargetPositionCallback = std::move(reached);
  WillToCallback = std::move(willReach);
  // Must come before Enter(), which may put the tool at this position.
  if (isFixOriPos) toolOriginPosition = FixOriPos(toolOriginPosition);
  return Enter(std::move(toolEnterCallback), moveAnimation, isLoad);
}

// With both lists empty, WhatCounts() falls back to the single target. Callbacks,
// toolTargetPosition and toolTargetRotations stay as they are.
void ToolDragScript::Reset() {
  rectList.clear();
  toolTargetPositions.clear();
  toolMovedList.clear();
  canTouchAfterTarget = isMoveToTarget = isMovedToTarget = isFinished = false;
  offSetV3 = {};
  object.SetAlpha(1);
}

// Marks a place as taken, so that TakePlace() skips it. An index beyond both lists is ignored.
void ToolDragScript::UpdateToolMovedListFinished(size_t index) {
  toolMovedList.resize(std::max(toolMovedList.size(), toolTargetPositions.size()));
  if (index < toolMovedList.size()) toolMovedList[index] = true;
}

Awaitable ToolDragScript::ToolMoveBackPos(Callback<> then) {
  return FlyTo(toolMovedPosition, 0.5s).OnEnd(std::move(then));
}

void ToolDragScript::HandlePress(const Finger& finger) {
  isTouchUp = false;
  // With canTouchAfterTarget the flag has to outlast the press, because IsAtPlace() needs it to
  // hold the tool at its target.
  if (!canTouchAfterTarget) isMoveToTarget = false;
  BaseInOutDragScript::HandlePress(finger);
}

void ToolDragScript::HandleDrag(const Finger& finger) {
  if (!IsAtPlace()) BaseInOutDragScript::HandleDrag(finger);
}

void ToolDragScript::HandleRelease(const Finger& finger) {
  // Callbacks that run as the slide starts still find isTouchUp false.
  if (CheckAfterUp) LookForPlace();
  isTouchUp = true;
  BaseInOutDragScript::HandleRelease(finger);
}

bool ToolDragScript::IsAtPlace() const { return canTouchAfterTarget && isMoveToTarget && WhatCounts() == Goal::Single; }

ToolDragScript::Goal ToolDragScript::WhatCounts() const {
  // Four corners take precedence over a list of places. With any other number of corners, rectList
  // has no effect.
  if (rectList.size() == 4) return Goal::Corners;
  return toolTargetPositions.empty() ? Goal::Single : Goal::List;
}

void ToolDragScript::LookForPlace() {
  if (NoCheck || IsAtPlace()) return;
  Vec point = object.LocalPosition() + offSetV3;
  switch (WhatCounts()) {
    case Goal::Single:
      if (Length(toolTargetPosition - point) < minDistance) SlideTo(toolTargetPosition);
      return;
    case Goal::Corners:
      // Corner 0 gives the left edge, corner 1 the right and upper ones, corner 2 the lower one.
      // With (-1, 1), (1, 1) and (1, -1), the point (0, 0.5) is inside, but (1, 0) on the edge is
      // not.
      if (rectList[0].x < point.x && point.x < rectList[1].x && rectList[2].y < point.y && point.y < rectList[1].y)
        SlideTo(toolTargetPosition);
      return;
    case Goal::List:
      if (auto index = TakePlace(toolTargetPositions, toolMovedList, point, minDistance))
        SlideTo(toolTargetPositions[*index], index);
  }
}

void ToolDragScript::SlideTo(Vec place, std::optional<int> index) {
  isMoveToTarget = true;
  // Touch stays enabled only for a single target with canTouchAfterTarget. There IsAtPlace()
  // blocks further drags and searches instead.
  if (!canTouchAfterTarget || WhatCounts() != Goal::Single) DismissTouchInput();
  object.LocalMoveTo(place, moveToTargetDuration).OnEnd({this, [this, index] { Arrive(index); }});
  if (!index) return WillToCallback();
  if (*index < int(toolTargetRotations.size())) object.LocalRotateTo(toolTargetRotations[*index], moveToTargetDuration);
  currentWillFinishCallback(*index);
}

void ToolDragScript::Arrive(std::optional<int> index) {
  isFinished = true;
  isMovedToTarget = canTouchAfterTarget && !index;
  if (index) {
    currentFinishedCallback(*index);
  } else {
    moveToTargetPositionCallback();
    currentSingleFinishedCallback();
  }
  reached_.Give(index.value_or(0));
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

void DragScript::HandlePress(const Finger& finger) {
  HandleStandstill(finger);
  DragTool::HandlePress(finger);
}

void DragScript::HandleStandstill(const Finger& finger) {
  startPosition_ = finger.WorldPoint(object.Position().z) - object.Position();
}

void DragScript::HandleDrag(const Finger& finger) {
  if (finger.delta == Vec() || isMovedToTarget) return;
  // Starts from the finger's position, so if the object moved less than wanted before, this step
  // makes up for it.
  Vec place = finger.WorldPoint(object.Position().z) - startPosition_;
  TranslateScreen(object, OnScreen(place) - OnScreen(object.Position()), Screen(), centerPos);
  HasMoved();
}

Vec DragScript::OnScreen(Vec world) {
  Vec point = MainCamera()->ToScreen(world);
  // Leaves out the depth, so that distances between screen points are measured only across the
  // screen.
  return {point.x, point.y};
}

void DragScript::CheckTarget() {
  std::vector<Vec> places = targetPositions;
  Vec place = targetPosition, point = object.LocalPosition() + offSetV3;
  // In this mode minDistance is measured on the screen, and offSetV3 is added in world space
  // before the conversion. The converted copy keeps the order of the list, so the index found also
  // fits targetPositionForwordList.
  if (isUseScreenPos) {
    places = targetPositionForwordList;
    for (Vec& one : places) one = OnScreen(one);
    place = OnScreen(targetPositionForWord);
    point = OnScreen(object.Position() + offSetV3);
  }
  if (!places.empty()) {
    if (auto index = TakePlace(places, movedList, point, minDistance)) SlideTo(*index);
  } else if (Length(place - point) < minDistance) {
    SlideHome();
  }
}

void DragScript::SlideTo(int index) {
  DisableTouch();
  Tween slide = isUseScreenPos ? object.MoveTo(targetPositionForwordList[index], 0.5s)
                               : object.LocalMoveTo(targetPositions[index], 0.5s);
  slide.OnEnd({this, [this, index] {
                 currentFinishedCallback(index);
                 reached_.Give(index);
               }});
}

void DragScript::SlideHome() {
  // Touch stays enabled in this case, and HandleDrag() ignores the finger because of this flag.
  if (canTouchAfterTarget) isMovedToTarget = true;
  else DismissTouchInput();
  if (haveTargetRotate) object.LocalRotateTo(targetRotate, 0.5s);
  object.LocalMoveTo(targetPosition, 0.5s).OnEnd({this, [this] {
                                                    moveToTargetPositionCallback();
                                                    reached_.Give(0);
                                                  }});
  // Runs as the slide starts, half a second before moveToTargetPositionCallback.
  WillToCallback();
}
COMPONENT(ToolDragScript);
COMPONENT(SingleToolDragScript);
COMPONENT(DragScript);
