#include "levels/toolkit/carry/sway.h"

// The object hangs from the finger on a damped spring, so its lower end lags behind.
void Sway::AfterMoves(Seconds step) {
  constexpr float degreesPerSpeed = 0.45, largest = 8, stiffness = 170, damping = 15, jump = 2;
  float way = object.Position().x - std::exchange(last_, object.Position()).x;
  if (step <= 0s) return;
  if (std::abs(way) > jump) way = 0;  // such a jump comes from the level, not from a finger
  float goal = std::clamp(-way / step.count() * degreesPerSpeed, -largest, largest);
  speed_ += ((goal - swing_) * stiffness - speed_ * damping) * step.count();
  swing_ += speed_ * step.count();
  if (goal == 0 && std::abs(swing_) < 0.05f && std::abs(speed_) < 1) swing_ = speed_ = 0;
  if (swing_ == 0) return;
  before_ = object.LocalAngles().z;
  object.SetLocalAngles({.z = before_ + swing_});
  shown_ = object.LocalAngles().z;
}

void Sway::TakeBack() {
  if (shown_ != before_ && object.LocalAngles().z == shown_) object.SetLocalAngles({.z = before_});
  before_ = shown_ = 0;
}

void Sway::WhenHidden() {
  TakeBack();
  swing_ = speed_ = 0;
}
COMPONENT(Sway);
