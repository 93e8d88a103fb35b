// The gloved finger that spreads the wax, and the cotton pad that wipes the pimples' drops away.
#ifndef LEVELS_CARE_BELLYBUTTONCONTROLLER_BELLY_TOOLS_H
#define LEVELS_CARE_BELLYBUTTONCONTROLLER_BELLY_TOOLS_H

#include "levels/toolkit/carry/tool_presets.h"

// Its flights take the same time on every screen.
class HTFingerDragScript : public BaseInOutDragScript {
 public:
  Awaitable Init(Callback<> moveCallback = {}, Callback<> toolEnterCallback = {});  // it flies in, and may be taken
  Awaitable ToolMoveInAnimation(Callback<> then = {});
  Awaitable ToolMoveOutAnimation(Callback<> then = {});
};

// What is wiped away shows on it.
class UnderarmCleanNongController : public ToolDragScript {
 public:
  bool isXueShui = FromScene("isXueShui", false);  // rosy, instead of yellow
  void UpdateChangeRatio(float ratio);             // with the share that is left to wipe
  Tween MoveOut();
};

#endif
