// Picks up the blackboard's eraser and the objects on the desk.
#ifndef LEVELS_CLEANING_BLACKBOARD_PICKER_H
#define LEVELS_CLEANING_BLACKBOARD_PICKER_H

#include "levels/toolkit/carry/picker_preset.h"

struct ClearBlackBoardDragScript : PickerPreset {
  ClearBlackBoardDragScript();
  // Drops the object without any callback; this finger may pick up another one.
  void ReleaseCurrentObj() { held_ = {}; }
  void Unload() override { object.StopTweens(), DismissTouchInput(); }
};

#endif
