#include "levels/cooking/cut_knife.h"

void CutKnife::Init(E_CutType cutType, Node food) {
  cutType_ = cutType;
  food_ = food;
  EnableTouchInput();
  MoveAnim();
}

void CutKnife::AddCutListener(Callback<float> listener) { onCut_.push_back(std::move(listener)); }
void CutKnife::AddMoveListener(Callback<> listener) { onMoveOver_.push_back(std::move(listener)); }

Sequence CutKnife::Reset() {
  if (cutType_ == E_CutType::Cucumber) {
    // Lifts the blade, which may have been down when the knife reached the end.
    blade_.LocalMoveTo({.y = restY_}, 0.5s, Ease::Linear);
    co_await object.LocalMoveTo({.x = leftX_}, 0.5s, Ease::Linear);
  }
  MoveAnim();
}

void CutKnife::MoveAnim() { Run(cutType_ == E_CutType::Watermelon ? SwingUntilCut() : Sweep()); }

Sequence CutKnife::SwingUntilCut() {
  do {
    Sequence swinging = Swing();
    co_await Touched();
    swinging.Stop();
    co_await Drop();
  } while (!hasCut_);
}

Sequence CutKnife::Swing() {
  float x = object.LocalPosition().x;
  for (bool isToLeft = x - leftX_ <= rightX_ - x;; isToLeft = !isToLeft) co_await TravelTo(isToLeft ? leftX_ : rightX_);
}

Tween CutKnife::TravelTo(float x) { return object.LocalMoveTo({.x = x}, 0s, Ease::Linear).AtSpeed(moveSpeed_); }

Sequence CutKnife::Sweep() {
  isUsed_ = false;
  Sequence chopping = ChopAtEveryTouch();
  co_await Until([this] { return isUsed_; });
  co_await TravelTo(rightX_);
  chopping.Stop();
  isReady_ = false;
  for (const Callback<>& listener : onMoveOver_) listener();
}

Sequence CutKnife::ChopAtEveryTouch() {
  while (true) {
    co_await Touched();
    co_await Drop();
  }
}

Sequence CutKnife::Touched() {
  isReady_ = true;
  co_await touched_.Ask();
}

void CutKnife::HandleFingerDown(const Finger& finger) {
  isTouchSpent_ = false;
  HandleFingerUpdate(finger);
}

// Each touch drops the knife only one time: immediately, or as soon as the knife is ready.
void CutKnife::HandleFingerUpdate(const Finger&) {
  if (!isReady_ || isTouchSpent_) return;
  isReady_ = false;
  isTouchSpent_ = isUsed_ = true;
  touched_.Give(true);
}

Sequence CutKnife::Drop() {
  Seconds eachWay = cutType_ == E_CutType::Watermelon ? 0.4s : 0.08s;
  hasCut_ = false;
  auto cutOnce = [this] {
    if (hasCut_ || !Rect::Around({}, food_.SpriteSize()).Contains(food_.ToLocal(blade_.Position()))) return;
    hasCut_ = true;
    for (const Callback<float>& listener : onCut_) listener(blade_.Position().x);
  };
  co_await blade_.LocalMoveTo({.y = restY_ - depth_}, eachWay).OnStep({this, cutOnce});
  co_await blade_.LocalMoveTo({.y = restY_}, eachWay);
}
COMPONENT(CutKnife);

void ShowBetween(Node piece, float fromX, float toX) {
  Node span = piece.Child("Span");
  span.SetLocalPosition({.x = (fromX + toX) / 2});
  span.SetScale({.x = (toX - fromX) / span.SpriteSize().x});
}

float Offstage(Node food) { return std::max(10.f, (MainCamera()->View().width + food.SpriteSize().x) / 2 + 1); }
