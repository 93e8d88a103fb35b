#include "levels/care/BellyButtonController/belly_tools.h"

constexpr Seconds flying = 0.65s;

Awaitable HTFingerDragScript::Init(Callback<> moved, Callback<> entered) {
  SetTouchMoveCallback(std::move(moved));
  StandAt(away);
  return ToolMoveInAnimation({this, [this, entered] { entered(), EnableTouchInput(); }});
}

Awaitable HTFingerDragScript::ToolMoveInAnimation(Callback<> then) {
  return SlideTo(rest, flying, Ease::Linear).OnEnd(std::move(then));
}

Awaitable HTFingerDragScript::ToolMoveOutAnimation(Callback<> then) {
  return SlideTo({away.x, object.LocalPosition().y}, flying, Ease::Linear).OnEnd(std::move(then));
}
COMPONENT(HTFingerDragScript);

void UnderarmCleanNongController::UpdateChangeRatio(float ratio) {
  Node stain = object.Child(isXueShui ? "RosyStain" : "Stain");
  stain.Show();
  stain.SetAlpha(1 - ratio);
}

// Fades the pad out as it moves: on a tablet, its final position is still visible.
Tween UnderarmCleanNongController::MoveOut() {
  object.FadeTo(0, flying, Ease::InQuad);
  return object.LocalMoveTo({.x = 3.5}, flying);
}
COMPONENT(UnderarmCleanNongController);
