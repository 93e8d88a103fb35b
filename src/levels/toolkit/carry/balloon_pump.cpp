#include "levels/toolkit/carry/balloon_pump.h"

constexpr float full = 0.8, largest = 1;  // sizes of a balloon

void BalloonPump::Init() {
  lever->Init();
  lever->SetLever(lever);
  lever->springsUp = true;
  lever->moveDownCallback = {this, &BalloonPump::Push};
}

Sequence BalloonPump::BlowUp(Node balloon, float growth) {
  balloon_ = balloon;
  limp_ = size_ = balloon.Scale().x;
  growth_ = growth;
  co_await Until([this] { return size_ > full; });
  co_await 0.5s;
}

void BalloonPump::Push() {
  if (balloon_ && size_ <= full) {
    PlaySound(sound);
    size_ = std::min(size_ + lever->LastPush() * growth_, largest);
    balloon_.ScaleTo(size_, 0.5s);
    if (IsStrokeDeep() && !puffing_.IsRunning()) puffing_ = hose_->Blow(air_);
  }
  onPush();
}

float BalloonPump::Fullness() const { return std::min((size_ - limp_) / (full - limp_), 1.f); }

bool BalloonPump::IsStrokeDeep() const { return lever->StrokeDepth() > 2; }
COMPONENT(BalloonPump);
