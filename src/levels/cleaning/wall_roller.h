// A paint roller that covers the dirt on a wall.
#ifndef LEVELS_CLEANING_WALL_ROLLER_H
#define LEVELS_CLEANING_WALL_ROLLER_H

#include "levels/toolkit/carry/tool_presets.h"
#include "levels/toolkit/rub/rubbed_layer.h"

// The image of its node "Drum" scrolls as the roller moves up and down, so the drum seems to turn.
class WallRoller : public ToolNoTargetDragScript {
 public:
  WallRoller();
  Sequence RollOver(Ref<RubbedLayer> dirt);  // brings the roller in, and returns when the dirt is covered

 private:
  void Scroll(float pixels);

  Node drum_ = Child("Drum");
  float resetPosY_ = FromScene("resetPosY", 1.35);  // height after which the drum's pattern repeats
};

#endif
