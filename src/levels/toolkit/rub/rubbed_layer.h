// The one way of waiting for rubbing: dirt that is rubbed off, foam that is spread.
#ifndef LEVELS_TOOLKIT_RUB_RUBBED_LAYER_H
#define LEVELS_TOOLKIT_RUB_RUBBED_LAYER_H

#include "levels/toolkit/carry/tool.h"

class RubbedLayer;

struct Rubbing {
  Ref<Tool> with;                      // it is this tool's turn; none: the bare finger, or whatever else has a Brush
  std::vector<Ref<RubbedLayer>> also;  // each of these has to get as far
  Seconds after = 0s;                  // until then brushes pass over it, while things slide to their places
  bool everyFrame = false;             // it is looked at; else, with a tool, only when that has moved
  SoundName sound = "none";            // of progress,
  Callback<> onProgress;               // and what else shows it,
  float leastProgress = 0;             // once it is more than this share
  bool tellsOfTheEnd = false;          // the same for the stroke that finishes it
  Seconds lastSpecks = 0.3s;           // they fade for so long, while the level goes on
};

// A picture that a "Brush" of the scene rubs off, or on. Nobody has to find the last speck: at the share that the level
// names, the rest follows by itself. So do the last specks that a level doesn't allow, where the hand pauses.
//   co_await foam_->RubbedIn(0.95, {.with = sponge_, .sound = "spread_foam"});
//   co_await rain_->RubbedOff(0.1, {.after = 0.5s});
class RubbedLayer : public Component {
 public:
  Sequence RubbedOff(float left, Rubbing = {});  // all of it is there, until less than this share is; 0: nothing
  Sequence RubbedIn(float share, Rubbing = {});  // nothing is there, until more than this share is

 private:
  Sequence Rubbed(bool isOff, float share, Rubbing);
  Sequence ClearSpecks(std::vector<Ref<CoverageLayer>>, bool isOff, Seconds fade);
  Ref<CoverageLayer> layer_ = object.Add<CoverageLayer>();
};

#endif
