// How the player picks up the scissors, and the shards of the mirror.
#ifndef LEVELS_COOKING_ONE_THING_PICKER_H
#define LEVELS_COOKING_ONE_THING_PICKER_H

#include "levels/toolkit/carry/picker_preset.h"

struct OneThingPicker : PickerPreset {
  Callback<Node> tapBallonCallback;  // only kept: these levels have no balloon
  void TapBallonCallback(Callback<Node> tapped) { tapBallonCallback = std::move(tapped); }
};

#endif
