// How long it takes until an egg hatches: a bar that empties, and the time on it.
#ifndef UI_PET_GAME_COMPLETED_VIEW_HATCH_PROGRESS_H
#define UI_PET_GAME_COMPLETED_VIEW_HATCH_PROGRESS_H

#include "engine/engine.h"

class HatchProgress : public Component {
 public:
  void ShowTime(float seconds);
  Sequence CountFrom(int seconds);  // it hurries to what is left by now, and goes on with the clock to the end

 private:
  Ref<Image> fill_ = Child("Fill");
  Ref<Text> time_ = Child("Time");
};

#endif
