// The countdown until an egg hatches: a bar that empties, and the remaining time.
#ifndef UI_PET_GAME_COMPLETED_VIEW_HATCH_PROGRESS_H
#define UI_PET_GAME_COMPLETED_VIEW_HATCH_PROGRESS_H

#include "engine/engine.h"

class HatchProgress : public Component {
 public:
  void ShowTime(float seconds);
  // Runs quickly from `seconds` to the remaining time, then follows the clock. At the end, calls Egg::End.
  Sequence CountFrom(int seconds);

 private:
  Ref<Image> fill_ = Child("Fill");
  Ref<Text> time_ = Child("Time");
};

#endif
