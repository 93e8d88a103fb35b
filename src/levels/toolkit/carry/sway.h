// What is carried swings a little, and comes to rest softly.
#ifndef LEVELS_TOOLKIT_CARRY_SWAY_H
#define LEVELS_TOOLKIT_CARRY_SWAY_H

#include "data/global.h"
#include "game/level.h"

// This is only for the eye: its angle is what it was.
class Sway : public Component {
 private:
  void EveryFrame(Seconds) override { TakeBack(); }
  void AfterMoves(Seconds) override;
  void WhenHidden() override;
  void TakeBack();

  Vec last_ = object.Position();  // where it was a frame ago
  float swing_ = 0, speed_ = 0;   // in degrees
  float before_ = 0, shown_ = 0;  // its angle without the swing, and with it
};

#endif
