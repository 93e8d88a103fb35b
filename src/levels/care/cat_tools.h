// Tools for grooming and feeding cats.
#ifndef LEVELS_CARE_CAT_TOOLS_H
#define LEVELS_CARE_CAT_TOOLS_H

#include "levels/toolkit/carry/picker_preset.h"
#include "levels/toolkit/carry/tool_presets.h"

// Attach it to the level. Picks up floss, toothbrush, towel or swab, even if the finger only slides onto the tool, and
// holds the tool above the finger.
class CatCleanToolDragScript : public PickerPreset {
 public:
  CatCleanToolDragScript();
};

// A bag of food. It must be grabbed directly; touches elsewhere don't move it.
class CatFoodDragScript : public DragScript {
 public:
  CatFoodDragScript() { isTakenAnywhere = false; }
};

// Gives each piece a box collider that measures the fraction `fraction` of the piece's image. Returns the pieces.
std::vector<Node> WithBoxes(std::vector<Node> pieces, float fraction);

#endif
