#include "levels/toolkit/carry/balloon_pump.h"

constexpr float full = 0.8, largest = 1;  // scale at which the balloon counts as full, and its largest scale
constexpr float deep = 2;                 // shortest stroke that sends visible air through the hose, in world units

void BalloonPump::Init() {
  lever->Init();
  lever->SetLever(lever);
  lever->springsUp = true;
  lever->moveDownCallback = {this, &BalloonPump::Push};
}

Sequence BalloonPump::BlowUp(Node balloon, float growth) {
  balloon_ = balloon;
  size_ = balloon.Scale().x;
  growth_ = growth;
  co_await Until([this] { return size_ > full; });
  co_await 0.5s;
}

void BalloonPump::Push() {
  if (balloon_ && size_ <= full) {
    PlaySound(sound);
    size_ = std::min(size_ + lever->LastPush() * growth_, largest);
    balloon_.ScaleTo(size_, 0.5s);
    if (lever->StrokeDepth() > deep && !puffing_.IsRunning()) puffing_ = hose_->Blow(air_);
  }
  onPush();
}
COMPONENT(BalloonPump);
