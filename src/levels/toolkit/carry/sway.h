// Makes a dragged object swing a little, and settle softly.
#ifndef LEVELS_TOOLKIT_CARRY_SWAY_H
#define LEVELS_TOOLKIT_CARRY_SWAY_H

#include "data/global.h"
#include "game/level.h"

// The swing is only added to the node's angle for drawing, and removed again in the next frame.
class Sway : public Component {
 private:
  void EveryFrame(Seconds) override { TakeBack(); }
  void AfterMoves(Seconds) override;
  void WhenHidden() override;
  void TakeBack();

  Vec last_ = object.Position();  // position in the last frame
  float swing_ = 0, speed_ = 0;   // the swing in degrees, and its change per second
  float before_ = 0, shown_ = 0;  // the node's angle without the swing, and with it
};

#endif
