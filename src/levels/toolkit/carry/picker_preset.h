// A Picker with callbacks under other names, for levels that are driven by callbacks. Levels with a Play coroutine use
// Picker.
#ifndef LEVELS_TOOLKIT_CARRY_PICKER_PRESET_H
#define LEVELS_TOOLKIT_CARRY_PICKER_PRESET_H

#include "levels/toolkit/carry/picker.h"

class PickerPreset : public Picker {
 public:
  Node& currentObj = held_;
  Callback<Node>&touchDownCallback = onTake, &touchUpCallback = onDrop;
  Callback<> moveCallback;
  void SetTouchDownAndTouchUpCallback(Callback<Node> down, Callback<Node> up) { onTake = down, onDrop = up; }
  void SetTouchMoveCallback(Callback<> moved) { moveCallback = std::move(moved); }
  Callback<Node> tapBallonCallback;
  void TapBallonCallback(Callback<Node> tapped) { tapBallonCallback = std::move(tapped); }
  void ReleaseCurrentObj() { LetGo(); }  // drops the object without any callback; this finger picks up nothing else

  void Init(Callback<> toolEnterCallback = {}) {
    object.Show();
    toolEnterCallback();
    EnableTouchInput();
  }

 protected:
  PickerPreset() {
    onMove = {this, [this](Node) { moveCallback(); }};
  }
};

#endif
