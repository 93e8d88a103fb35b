#include "levels/toolkit/rub/rubbed_layer.h"

Sequence RubbedLayer::RubbedOff(float left, SoundName rubbing, Seconds later) {
  m_Layer->WipeOff(later);
  return Rubbed(true, left, rubbing, later);
}

Sequence RubbedLayer::RubbedIn(float share, SoundName rubbing, Seconds later) {
  m_Layer->PaintIn(later);
  return Rubbed(false, share, rubbing, later);
}

Sequence RubbedLayer::Rubbed(bool isOff, float share, SoundName rubbing, Seconds later) {
  co_await later;
  auto isDone = [&] {
    float now = m_Layer->AlphaRatio();
    return isOff ? now < share || now == 0 : now > share || now == 1;
  };
  for (int heard = m_Layer->AlphaCount(); !isDone(); co_await NextFrame) {
    int now = m_Layer->AlphaCount();
    if (now == heard) continue;
    heard = now;
    PlaySound(rubbing);
  }
  m_Layer->Finish();
}
COMPONENT(RubbedLayer);
