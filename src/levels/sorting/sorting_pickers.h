// How the player picks up socks, keychains, kitchenware and garbage.
#ifndef LEVELS_SORTING_SORTING_PICKERS_H
#define LEVELS_SORTING_SORTING_PICKERS_H

#include "levels/toolkit/carry/picker_preset.h"

struct SocksSortDragScript : PickerPreset {};

// Picks up objects that hang from their upper end, such as keychains. Doesn't pick up walls, which have "box" in their
// names.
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

// Calls its callbacks at every press and release, also if no garbage is picked up.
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
