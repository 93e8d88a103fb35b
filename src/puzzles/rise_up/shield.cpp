#include "puzzles/rise_up/shield.h"

#include "foundation/other_helper.h"

namespace RiseUp {

void CirleDragScript::Init() {
  object.Show();
  EnableTouch();
  EnableTouchInput();
}

void CirleDragScript::Unload() {
  object.StopMoving();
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
  grip_.reset();
  touchDownCallback_();
}

void CirleDragScript::HandleFingerUpdate(const Finger& finger) {
  if (!held_ || !finger.isSwiping || finger.isOverUI) return;
  if (!grip_) grip_ = MainCamera()->ToWorld(finger.position - finger.swipe) - held_.Position();  // a flick is over soon
  if (isMovable_) Translate(finger.WorldPoint() - *grip_);
  else grip_ = finger.WorldPoint() - held_.Position();
}

void CirleDragScript::HandleFingerUp(const Finger&) {
  if (std::exchange(held_, nullptr)) touchUpCallback_();
}

void CirleDragScript::Translate(Vec point) {
  const Ref<Camera> camera = MainCamera();
  held_->CarryTo(camera->ToWorld(QZCommon::OtherHelper::CheckoutToolPos(camera->ToScreen(point))));
}

COMPONENT(CirleDragScript);

}  // namespace RiseUp
