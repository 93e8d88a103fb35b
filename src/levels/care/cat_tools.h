// What cats are groomed and fed with.
#ifndef LEVELS_CARE_CAT_TOOLS_H
#define LEVELS_CARE_CAT_TOOLS_H

#include "levels/toolkit/carry/picker_preset.h"
#include "levels/toolkit/carry/tool_presets.h"

// It sits on the level, and takes up floss, toothbrush, towel or swab, also in passing. They hang above the finger.
class CatCleanToolDragScript : public PickerPreset {
 public:
  CatCleanToolDragScript();
};

// A bag of food, which is taken only by itself.
class CatFoodDragScript : public DragScript {
 public:
  CatFoodDragScript() { isTakenAnywhere = false; }
};

// Gives each piece a box, of this share of its picture.
std::vector<Node> WithBoxes(std::vector<Node> pieces, float share);

#endif
