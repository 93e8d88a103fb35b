// Picks up the blackboard's eraser and the objects on the desk.
#ifndef LEVELS_CLEANING_BLACKBOARD_PICKER_H
#define LEVELS_CLEANING_BLACKBOARD_PICKER_H

#include "levels/toolkit/carry/picker_preset.h"

struct ClearBlackBoardDragScript : PickerPreset {
  ClearBlackBoardDragScript();
  void ReleaseCurrentObj() { held_ = {}; }  // as in the base, but this finger may pick up the next object
  void Unload() override { object.StopTweens(), DismissTouchInput(); }
};

#endif
