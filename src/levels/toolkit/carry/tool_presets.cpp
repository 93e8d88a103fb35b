#include "levels/toolkit/carry/tool_presets.h"

Sequence ToolPreset::Enter(Callback<> entered, bool moveAnimation, bool isLoad) {
  StandAt(moveAnimation ? away : rest);
  if (moveAnimation) co_await FlyIn();
  entered();
  if (isLoad) EnableTouchInput();
}

// ---- Tools that slide in

Awaitable ToolNoTargetDragScript::Init(Callback<> toolEnterCallback, bool moveAnimation) {
  return Enter(std::move(toolEnterCallback), moveAnimation);
}

Awaitable ToolNoTargetDragScript::ToolMoveOutAnimation(Callback<> then) {
  DisableTouch();
  return ToolMoveBackOriginPos(std::move(then));
}

Awaitable ToolNoTargetDragScript::ToolMoveBackOriginPos(Callback<> then) {
  // A tool that is dragged by its image may stay visible at `away`, so it turns to the angle for that position.
  Tween way = isTakenAnywhere ? FlyOut() : SlideTo(away);
  return way.OnEnd(std::move(then));
}

void ToolNoTargetDragScript::Unload() {
  object.StopTweens();
  DismissTouchInput();
}

void ToolNoTargetDragScript::WhenStepped(const Finger& finger, Vec way) {
  constexpr float rounding = 1e-4;  // error of the conversion to the screen and back
  if (std::abs(way.y) < rounding) stopMoveCallback();
  else (way.y > 0 ? moveUpCallback : moveDownCallback)(finger.delta.y * speed.y);
  moveCallback();
}
COMPONENT(ToolNoTargetDragScript);

SingleToolNoTargetDragScript::SingleToolNoTargetDragScript() {
  isTakenAnywhere = false;
  speed = FromScene("speed", Vec(GameData::toolMoveXSpeed, 1));
}

void SingleToolNoTargetDragScript::Release() {
  object.StopTweens();
  Drop();
  EnableTouch();
}
COMPONENT(SingleToolNoTargetDragScript);
COMPONENT(DragScript);

// ---- Tools that come from beyond the edge

BaseInOutDragScript::BaseInOutDragScript() {
  speed = FromScene("speed", Vec(GameData::toolMoveXSpeed, 1));
  pauses = Pause::WithSecondFinger;
  flight = Flight::FromEdge;
  away = FromScene("away", Vec());
}
COMPONENT(ToolDragScript);
COMPONENT(SingleToolDragScript);
