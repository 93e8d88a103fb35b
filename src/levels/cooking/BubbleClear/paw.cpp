#include "levels/cooking/BubbleClear/paw.h"

void BubbleClearDragScript::Init(Callback<> toolEnterCallback) {
  object.Show();
  object.SetPosition(rightOriginPosition);
  toolEnterCallback();
  EnableTouchInput();
}

void BubbleClearDragScript::Unload() {
  object.StopTweens();
  DismissTouchInput();
}

void BubbleClearDragScript::HandleGrab(const Finger& finger) {
  Vec place = finger.WorldPoint(object.Position().z);
  isRight = place.x >= 0;
  ToolMoveInAnimation(place);
  FingerFollower::HandleGrab(finger);
}

void BubbleClearDragScript::HandleDrag(const Finger& finger) {
  if (finger.isSwiping) Step(finger);
}

void BubbleClearDragScript::WhenStepped(const Finger&, Vec) {
  Vec place = object.Position();
  if (place.x != 0) isRight = place.x > 0;
  Face(place);
}

void BubbleClearDragScript::HandleRelease(const Finger& finger) {
  ToolMoveOutAnimation();
  FingerFollower::HandleRelease(finger);
}

void BubbleClearDragScript::Face(Vec position) {
  object.SetLocalAngles({0, isRight ? 0 : 180, GetCurrentRotateZ(position)});
}

Awaitable BubbleClearDragScript::ToolMoveInAnimation(Vec position, Callback<> then) {
  DisableTouch();
  object.StopTweens();
  object.SetPosition(isRight ? rightOriginPosition : leftOriginPosition);
  Face(position);
  return object.MoveTo(position, 0.1s).OnEnd({this, [this, then] {
                                                EnableTouch();
                                                then();
                                              }});
}

Awaitable BubbleClearDragScript::ToolMoveOutAnimation(Callback<> then) {
  DisableTouch();
  object.StopTweens();
  return object.MoveTo(isRight ? rightOriginPosition : leftOriginPosition, 0.2s).OnEnd(std::move(then));
}
COMPONENT(BubbleClearDragScript);
