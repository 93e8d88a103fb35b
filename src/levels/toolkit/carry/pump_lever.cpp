/*
 * Turns a finger's vertical movement into strokes of a lever and reports them through callbacks.
 * Init() stores the start position, which fixes x and is the height to spring back to, so the
 * lever must be in place before that call. Drags and the spring's tween both end in TellOfStep(),
 * which compares the height with the last one.
 */
#include "levels/toolkit/carry/pump_lever.h"

#include "foundation/other_helper.h"

void PumpBallonDragScript::Init(Callback<> toolEnterCallback) {
  posX_ = object.Position().x;
  posY_ = lastY_ = top_ = object.Position().y;
  object.Show();
  toolEnterCallback();
  EnableTouchInput();
}

void PumpBallonDragScript::Unload() {
  // Otherwise a lever that is springing up would go on moving and reporting steps.
  object.StopTweens();
  DismissTouchInput();
}

void PumpBallonDragScript::HandleGrab(const Finger& finger) {
  Node hit = First<Collider>(CollidersAt(finger.position));
  bool isBalloon = hit && hit.NameContains("ballon");
  isOnLever_ = !lever_ || hit == lever_;
  // A lever still springing up would pull against the finger.
  if (isOnLever_) rising_.Stop();
  HandleStandstill(finger);
  if (!hit || isBalloon) Drop();
  if (isBalloon) tapBallonCallback(hit);
  touchDownCallback();
}

void PumpBallonDragScript::HandleStandstill(const Finger& finger) {
  grip_ = finger.WorldPoint(object.Position().z) - object.Position();
}

void PumpBallonDragScript::HandleDrag(const Finger& finger) {
  if (!isOnLever_ || !finger.isSwiping) return;
  Translate(finger.WorldPoint(object.Position().z) - grip_);
  // Grabs the lever anew in each frame. So if the finger has gone past the lever's end, the lever follows again as soon
  // as the finger turns back.
  HandleStandstill(finger);
  TellOfStep();
}

void PumpBallonDragScript::HandleRelease(const Finger& finger) {
  FingerFollower::HandleRelease(finger);
  if (springsUp && object.Position().y < posY_)
    rising_ = object.MoveTo({.y = posY_}, 0.3s).OnStep({this, &PumpBallonDragScript::TellOfStep});
}

void PumpBallonDragScript::TellOfStep() {
  float y = object.Position().y, before = std::exchange(lastY_, y);
  // Steps down add up until the next rise: after 0.4 and then 0.6 down from height 1, the last
  // push is 0.6 and the stroke depth 1.
  if (y > before) top_ = y, moveUpCallback();
  if (y < before) push_ = before - y, moveDownCallback();
  moveCallback();
}

void PumpBallonDragScript::Translate(Vec wanted) {
  Vec to = MainCamera()->ToWorld(QZCommon::OtherHelper::CheckoutToolPos(MainCamera()->ToScreen(wanted)));
  object.SetPosition({.x = posX_, .y = std::clamp(to.y, minHeight_, maxHeight_)});
}
COMPONENT(PumpBallonDragScript);
