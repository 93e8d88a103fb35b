#include "levels/toolkit/peel/poster.h"

void FlipAPosterScript::WhenHidden() {
  if (IsOff()) SoundMgr::StopSoundPlayer();
}
COMPONENT(FlipAPosterScript);

void FlipAPosterDragScript::SetTouchDownAndTouchUpCallback(Callback<> down, Callback<> up) {
  touchDownCallback = std::move(down);
  touchUpCallback = std::move(up);
}

void FlipAPosterDragScript::SetCurrentAPosterScript(Ref<FlipAPosterScript> poster) {
  Unload();
  current_ = poster;
  isTorn_ = false;
  poster.SetOrder(100 + 5 * stepCount_++);
  poster->OnPress({this, [this] { Press(); }});
  poster->OnRelease({this, [this](bool comesOff) { Release(comesOff); }});
  poster->OnSpringBack({this, [this] { SpringBack(); }});
  poster->OnComeOff({this, [this] {
                       isTorn_ = true;
                       FinishedCallback();
                     }});
}

void FlipAPosterDragScript::Init(Callback<> finished, Callback<> undo) {
  FinishedCallback = std::move(finished);
  undoCallback = std::move(undo);
  EnableTouch();
  current_->EnableTouchInput();
}

Sequence FlipAPosterDragScript::TornOff() {
  Init(FinishedCallback, undoCallback);
  co_await Until([this] { return isTorn_; });
}

void FlipAPosterDragScript::Unload() {
  if (!current_) return;
  DisableTouch();
  current_->DismissTouchInput();
}

void FlipAPosterDragScript::Freeze(bool isFrozen) const {
  if (current_) current_->SetFrozen(isFrozen);
}

void FlipAPosterDragScript::Press() const {
  touchDownCallback();
  ViewController::CloseView("FixFingerGuide");
  PlaySound("tear_2");
}

void FlipAPosterDragScript::Release(bool comesOff) const {
  touchUpCallback();
  if (comesOff) PlaySound("tear_1");
  else PlaySound("roll_paper");
}

void FlipAPosterDragScript::SpringBack() const {
  current_->ResetSortOrder();
  undoCallback();
}
COMPONENT(FlipAPosterDragScript);
