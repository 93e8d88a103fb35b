// For levels that count how far a finger has gone: the same stroke does the same on every screen.
#ifndef LEVELS_TOOLKIT_TOUCH_STROKES_H
#define LEVELS_TOOLKIT_TOUCH_STROKES_H

#include "engine/camera.h"
#include "engine/touches.h"

// Things are as large as the screen is high. So this brings a stroke's pixels as they were on one that is 2436 high.
inline Vec AsOnPhone(Vec stroke) { return stroke * (2436 / Screen().height); }

// For taps that are all that counts. Who taps quickly slips a little.
inline bool HasTapped(const Finger& finger) {
  constexpr float slip = 80;
  return finger.isLifted && !finger.isOverUI && Length(AsOnPhone(finger.swipe)) < slip;
}

#endif
