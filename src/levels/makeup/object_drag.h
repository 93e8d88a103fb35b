// The picker of the make-up levels.
#ifndef LEVELS_MAKEUP_OBJECT_DRAG_H
#define LEVELS_MAKEUP_OBJECT_DRAG_H

#include "levels/toolkit/carry/picker_preset.h"

// It takes whatever has a collider, but for furniture with "box" in its name. While it is switched off it forgets its
// finger: then any other one may take the next thing.
class FixESPToolDragScript : public PickerPreset {
 public:
  FixESPToolDragScript() { refuses = {"box"}; }
  void ReleaseObjs() { LetGo(); }

 private:
  void WhenSwitched() override {
    if (!IsListening()) Drop();
  }
};

#endif
