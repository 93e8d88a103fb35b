// How the player picks up socks, key rings, kitchenware and garbage.
#ifndef LEVELS_SORTING_SORTING_PICKERS_H
#define LEVELS_SORTING_SORTING_PICKERS_H

#include "levels/toolkit/carry/picker_preset.h"

struct SocksSortDragScript : PickerPreset {};

// Things with a body, which hang from their upper end. Walls have "box" in their names.
struct KeychainDragScript : PickerPreset {
  static constexpr float halfOfWhatHangs = 2;
  KeychainDragScript();
};
struct KitchenWareDragScript : KeychainDragScript {};

struct TrashCanDragScript : PickerPreset {
  TrashCanDragScript();
  Node& currentTrashCan = held_;
  void Unload() override { LetGo(), DismissTouchInput(); }
};

// It tells of every press and release, with garbage or without.
class GarbageSortingDragScript : public PickerPreset {
 public:
  GarbageSortingDragScript();
  Node& currentGarbage = held_;
  Callback<>& touchDownCallback = FingerFollower::touchDownCallback;
  void SetTouchDownAndTouchUpCallback(Callback<> down, Callback<Node> up) { touchDownCallback = down, onDrop = up; }
  void Unload() override { object.StopTweens(), DismissTouchInput(); }

 private:
  void HandleGrab(const Finger&) override;
  void HandleRelease(const Finger&) override;
};

#endif
