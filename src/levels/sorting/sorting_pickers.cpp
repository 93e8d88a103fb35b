#include "levels/sorting/sorting_pickers.h"

constexpr int aboveTheOthers = 10;

KeychainDragScript::KeychainDragScript() {
  refuses = {"box"};
  lift = Lift::AboveFinger, height = UsualHeight() + halfOfWhatHangs, liftTime = 0.15s;
  floor = -6.5;
  bodySpeed = std::numeric_limits<float>::max();
}

TrashCanDragScript::TrashCanDragScript() {
  lift = Lift::Raised;
  stopsMoves = true;
  order = aboveTheOthers;
}

GarbageSortingDragScript::GarbageSortingDragScript() {
  takes = {"KitchenWaste", "Recyclables", "HazardousWaste"};
  ignores = {"Ground"};
  lift = Lift::AboveFinger;
  takesInPassing = stopsMoves = true;
}

// What is taken in passing keeps its order.
void GarbageSortingDragScript::HandleGrab(const Finger& finger) {
  Picker::HandleGrab(finger);
  if (held_) held_.SetOrder(aboveTheOthers);
}

void GarbageSortingDragScript::HandleRelease(const Finger& finger) {
  if (!held_) onDrop({});
  Picker::HandleRelease(finger);
}

COMPONENT(SocksSortDragScript);
COMPONENT(KeychainDragScript);
COMPONENT(KitchenWareDragScript);
COMPONENT(TrashCanDragScript);
COMPONENT(GarbageSortingDragScript);
