// Dirt that is rubbed off, foam that is spread.
#ifndef LEVELS_TOOLKIT_RUB_RUBBED_LAYER_H
#define LEVELS_TOOLKIT_RUB_RUBBED_LAYER_H

#include "game/level.h"

// A picture that players rub off, or on, with whatever has a "Brush". Nobody has to find the last speck: when it is
// all but done, the rest follows by itself. Brushes reach it only after a moment, while things slide to their places.
//   co_await foam_->RubbedIn(0.95, "spread_foam");
//   co_await foam_->RubbedOff(0.05, "spray_loop");
class RubbedLayer : public Component {
 public:
  Sequence RubbedOff(float left, SoundName rubbing, Seconds later = 0.5s);  // less than this share is left; 0: nothing
  Sequence RubbedIn(float share, SoundName rubbing, Seconds later = 0.5s);  // more than this share is there

 private:
  Sequence Rubbed(bool isOff, float share, SoundName rubbing, Seconds later);
  Ref<CoverageLayer> layer_ = object.Add<CoverageLayer>();
};

#endif
