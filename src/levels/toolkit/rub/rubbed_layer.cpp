#include "levels/toolkit/rub/rubbed_layer.h"

Sequence RubbedLayer::RubbedOff(float left, SoundName rubbing, Seconds later) {
  layer_->WipeOff(later);
  return Rubbed(true, left, rubbing, later);
}

Sequence RubbedLayer::RubbedIn(float share, SoundName rubbing, Seconds later) {
  layer_->PaintIn(later);
  return Rubbed(false, share, rubbing, later);
}

Sequence RubbedLayer::Rubbed(bool isOff, float share, SoundName rubbing, Seconds later) {
  co_await later;
  auto isDone = [&] {
    float now = layer_->AlphaRatio();
    return isOff ? now < share || now == 0 : now > share || now == 1;
  };
  for (int heard = layer_->AlphaCount(); !isDone(); co_await NextFrame) {
    int now = layer_->AlphaCount();
    if (now == heard) continue;
    heard = now;
    PlaySound(rubbing);
  }
  layer_->Finish();
}
COMPONENT(RubbedLayer);
