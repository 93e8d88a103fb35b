/*
 * Drags the shield's body by a grip, the finger's offset from the body when it took hold. A touch
 * stores the body and the grip, each movement puts the body at the finger's position minus the
 * grip, and a lift passes the hold to another moving finger or ends it. Init must run first, as
 * the shield doesn't follow before.
 */
#include "puzzles/rise_up/shield.h"

#include "foundation/other_helper.h"

namespace RiseUp {

void CirleDragScript::Init() {
  object.Show();
  EnableTouch();
  EnableTouchInput();
}

void CirleDragScript::Unload() {
  object.StopTweens();
  DisableTouch();
  held_ = nullptr;
  DismissTouchInput();
}

void CirleDragScript::SetTouchDownAndTouchUpCallback(Callback<> down, Callback<> up) {
  touchDownCallback_ = std::move(down);
  touchUpCallback_ = std::move(up);
}

void CirleDragScript::HandleFingerDown(const Finger& finger) {
  if (finger.isOverUI) return;
  held_ = BodyFor(finger);
  if (held_) grip_ = finger.WorldPoint() - held_.Position();
  touchDownCallback_();
}

void CirleDragScript::HandleFingerUpdate(const Finger& finger) {
  // While the shield is locked, the grip keeps up with the finger, so that the shield doesn't jump
  // when it is unlocked.
  if (!held_ || !finger.isSwiping || finger.isOverUI) return;
  if (isMovable_) Translate(finger.WorldPoint() - grip_);
  else grip_ = finger.WorldPoint() - held_.Position();
}

// If another finger is already moving, it takes over the shield.
void CirleDragScript::HandleFingerUp(const Finger& finger) {
  // The new grip is measured from where the shield is now, so changing fingers doesn't move it.
  const std::optional<Finger> other = held_ && finger.isLifted ? FollowMovingFinger(finger) : std::nullopt;
  if (other) grip_ = other->WorldPoint() - held_.Position();
  else if (std::exchange(held_, nullptr)) touchUpCallback_();
}

void CirleDragScript::Translate(Vec point) {
  const Ref<Camera> camera = MainCamera();
  held_->DragTo(camera->ToWorld(QZCommon::OtherHelper::CheckoutToolPos(camera->ToScreen(point))));
}

COMPONENT(CirleDragScript);

}  // namespace RiseUp
