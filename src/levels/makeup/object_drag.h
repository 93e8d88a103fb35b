// The picker of the make-up levels
#ifndef LEVELS_MAKEUP_OBJECT_DRAG_H
#define LEVELS_MAKEUP_OBJECT_DRAG_H

#include "levels/toolkit/carry/picker_preset.h"

// Picks up all nodes with a collider, except furniture, which has "box" in its name. While disabled it forgets its
// finger, so that any other finger can pick up the next object.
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
