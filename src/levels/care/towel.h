// Wiping spots away: drops, pimples.
#ifndef LEVELS_CARE_TOWEL_H
#define LEVELS_CARE_TOWEL_H

#include "levels/toolkit/carry/tool_presets.h"

// A spot that does something else than vanish when it is wiped.
struct WipedSpot : Component {
  virtual void BeWiped() = 0;
};

// A towel or a pad. It wipes each spot that its collider meets, and counts them.
class TowelToolDragScript : public BaseInOutDragScript {
 public:
  int waterDropCount = FromScene("waterDropCount", 0);
  int currentCount = 0;
  Callback<> FinishedCallback;  // that many have been wiped

  Awaitable Init(Callback<> finished, Callback<> moveInCallback);  // from half a screen beyond the edge
  Awaitable Init(Callback<> finished, Callback<> moveInCallback, bool toolAnimation);  // from where its origin is

 private:
  void WhenMet(Ref<Collider>) override;
};

#endif
