// Lets a level wait until the player has rubbed something off, such as dirt, or on, such as foam.
#ifndef LEVELS_TOOLKIT_RUB_RUBBED_LAYER_H
#define LEVELS_TOOLKIT_RUB_RUBBED_LAYER_H

#include "levels/toolkit/carry/tool.h"

class RubbedLayer;

struct Rubbing {
  Ref<Tool> with;                      // the tool that rubs; empty: the finger, or whatever else has a Brush
  std::vector<Ref<RubbedLayer>> also;  // other layers that have to reach the same fraction
  Seconds after = 0s;                  // delay before brushes have an effect, while nodes slide to their places
  bool everyFrame = false;             // checks the progress in every frame, not only when the tool has moved
  SoundName sound = "none";            // played on progress
  Callback<> onProgress;               // called on progress
  float leastProgress = 0;             // only a change by more than this fraction counts as progress
  bool tellsOfTheEnd = false;          // the stroke that finishes the layer counts as progress, too
  Seconds lastSpecks = 0.3s;           // fade time of the last specks; the level goes on meanwhile
};

// An image that a Brush in the scene rubs off or on. The player needn't find the last speck: the rest follows by itself
// as soon as the fraction that the level asks for is reached, or when only a few specks are left and the player pauses.
//   co_await foam_->RubbedIn(0.95, {.with = sponge_, .sound = "spread_foam"});
//   co_await rain_->RubbedOff(0.1, {.after = 0.5s});
class RubbedLayer : public Component {
 public:
  Sequence RubbedOff(float left, Rubbing = {});     // shows the image, and waits until less than this fraction is left
  Sequence RubbedIn(float fraction, Rubbing = {});  // hides the image, and waits until more than this fraction is there

 private:
  Sequence Rubbed(bool isOff, float fraction, Rubbing);
  Sequence ClearSpecks(std::vector<Ref<CoverageLayer>>, bool isOff, Seconds fade);
  Ref<CoverageLayer> layer_ = object.Add<CoverageLayer>();
};

#endif
