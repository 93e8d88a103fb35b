// A towel or a pad that wipes off spots, such as drops and pimples
#ifndef LEVELS_CARE_TOWEL_H
#define LEVELS_CARE_TOWEL_H

#include "levels/toolkit/carry/tool_presets.h"

// A spot with its own reaction to being wiped. Other spots are just hidden.
struct WipedSpot : Component {
  virtual void BeWiped() = 0;
};

// Wipes each spot that its collider touches, and counts them.
//   co_await towel_->WipeAll(drops_);
class TowelToolDragScript : public BaseInOutDragScript {
 public:
  int currentCount = 0;

  Sequence WipeAll(Node group);  // wipes only while the player holds the towel

 protected:
  void Wipe(Node spot);
};

#endif
