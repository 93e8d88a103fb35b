// The roller that paints over a dirty wall.
#ifndef LEVELS_CLEANING_WALL_ROLLER_H
#define LEVELS_CLEANING_WALL_ROLLER_H

#include "levels/toolkit/carry/tool_presets.h"
#include "levels/toolkit/rub/rubbed_layer.h"

// The nap of its "Drum" scrolls as it goes up and down, so it seems to turn.
class WallRoller : public ToolNoTargetDragScript {
 public:
  WallRoller();
  Sequence RollOver(Ref<RubbedLayer> dirt);  // it comes in, and stays until the dirt is gone

 private:
  void Scroll(float pixels);

  Node drum_ = Child("Drum");
  float resetPosY_ = FromScene("resetPosY", 1.35);  // so far apart the nap repeats
};

#endif
