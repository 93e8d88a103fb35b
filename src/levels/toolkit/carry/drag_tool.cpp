#include "levels/toolkit/carry/drag_tool.h"

#include "levels/toolkit/carry/drag.h"

// ---- What all share

Sequence DragTool::Used() {
  isUsed_ = false;
  co_await Until([this] { return isUsed_; });
}

void DragTool::HandlePress(const Finger& finger) {
  object.Add<Sway>();
  TouchTool::HandlePress(finger);
}

void DragTool::HandleRelease(const Finger& finger) {
  isUsed_ = true;
  TouchTool::HandleRelease(finger);
}

void DragTool::HasMoved() {
  if (canRotate) LeanAt(object.Position());
  CheckTarget();
  isUsed_ = true;
  moveCallback();
}

float DragTool::GetCurrentRotateZ(Vec position, float defaultRotateZ) const {
  float half = int(Screen().width) / 2, way = MainCamera()->ToScreen(position).x - half;
  return maxRotateZ * (isMirror ? -way : way) / half + defaultRotateZ;
}

Axes DragTool::Lean(Vec position) const {
  float angle = GetCurrentRotateZ(position, toolDefaultRotateZ);
  return isRotateZ ? Axes{.z = angle} : Axes{.y = angle};
}

void DragTool::LeanAt(Vec position) { object.SetLocalAngles(Lean(position)); }

Tween DragTool::FlyTo(Vec place, Seconds time, Ease ease) {
  if (canRotate) object.LocalRotateTo(Lean(object.Parent().ToWorld(place)), time, ease);
  return object.LocalMoveTo(place, time, ease);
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

Sequence ToolNoTargetDragScript::Enter(Callback<> toolEnterCallback, bool moveAnimation, bool isLoad) {
  object.Show();
  object.SetLocalPosition(moveAnimation ? originPosition : movedPosition);
  if (canRotate) LeanAt(object.Parent().ToWorld(movedPosition));
  if (moveAnimation) co_await ToolMoveInAnimation();
  toolEnterCallback();
  if (isLoad) EnableTouchInput();
}

Awaitable ToolNoTargetDragScript::ToolMoveInAnimation(Callback<> then) {
  return FlyTo(movedPosition, 0.5s).OnEnd({this, [this, then] {
                                             EnableTouch();
                                             then();
                                           }});
}

Awaitable ToolNoTargetDragScript::ToolMoveOutAnimation(Callback<> then) {
  DisableTouch();
  return ToolMoveBackOriginPos(std::move(then));
}

Awaitable ToolNoTargetDragScript::ToolMoveBackOriginPos(Callback<> then) {
  return FlyTo(originPosition, 0.5s).OnEnd(std::move(then));
}

void ToolNoTargetDragScript::Unload() {
  object.StopMoving();
  DismissTouchInput();
}

void ToolNoTargetDragScript::HandleDrag(const Finger& finger) {
  if (finger.delta == Vec()) return;
  float before = object.LocalPosition().y, step = finger.delta.y * toolMoveYSpeed;
  TranslateScreen(object, {finger.delta.x * toolMoveXSpeed, step}, Screen(), centerPos);
  float way = object.LocalPosition().y - before;
  if (way > 0) moveUpCallback(step);
  else if (way < 0) moveDownCallback(step);
  else stopMoveCallback();
  HasMoved();
}

void SingleToolNoTargetDragScript::Release() {
  object.StopMoving();
  Drop();
  EnableTouch();
}
COMPONENT(ToolNoTargetDragScript);
COMPONENT(SingleToolNoTargetDragScript);
