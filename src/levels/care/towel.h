// Wiping spots away: drops, pimples.
#ifndef LEVELS_CARE_TOWEL_H
#define LEVELS_CARE_TOWEL_H

#include "levels/toolkit/carry/tool_presets.h"

// A spot that does something else than vanish when it is wiped.
struct WipedSpot : Component {
  virtual void BeWiped() = 0;
};

// A towel or a pad. It wipes each spot that its collider meets, and counts them.
//   co_await towel_->WipeAll(drops_);
class TowelToolDragScript : public BaseInOutDragScript {
 public:
  int currentCount = 0;

  Sequence WipeAll(Node group);  // it wipes only while it is held

 protected:
  void Wipe(Node spot);
};

#endif
