// The gloved finger that spreads the wax, and the cotton pad that wipes off the pus.
#ifndef LEVELS_CARE_BELLYBUTTONCONTROLLER_BELLY_TOOLS_H
#define LEVELS_CARE_BELLYBUTTONCONTROLLER_BELLY_TOOLS_H

#include "levels/toolkit/carry/tool_presets.h"

// The gloved finger. Flies in and out in the same time on every screen size.
class HTFingerDragScript : public BaseInOutDragScript {
 public:
  // Flies in, then enables touch input.
  Awaitable Init(Callback<> moveCallback = {}, Callback<> toolEnterCallback = {});
  Awaitable ToolMoveInAnimation(Callback<> then = {});
  Awaitable ToolMoveOutAnimation(Callback<> then = {});
};

// The cotton pad, which gets stained as it wipes.
class UnderarmCleanNongController : public ToolDragScript {
 public:
  bool isXueShui = FromScene("isXueShui", false);  // the stain is rosy instead of yellow
  void UpdateChangeRatio(float ratio);             // `ratio`: fraction of the dirt that is left
  Tween MoveOut();
};

#endif
