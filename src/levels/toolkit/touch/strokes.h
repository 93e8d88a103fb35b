// For levels that measure how far a finger moves: the same stroke has the same effect on every screen.
#ifndef LEVELS_TOOLKIT_TOUCH_STROKES_H
#define LEVELS_TOOLKIT_TOUCH_STROKES_H

#include "engine/camera.h"
#include "engine/touches.h"

// Scales a distance in pixels from this screen to one 2436 pixels high. The camera's view is scaled to the screen's
// height, too.
inline Vec AsOnPhone(Vec stroke) { return stroke * (2436 / Screen().height); }

// For levels that are played by taps alone: tolerates longer movements than Finger::isTap, as quick taps slip a little.
inline bool HasTapped(const Finger& finger) {
  constexpr float slip = 80;
  return finger.isLifted && !finger.isOverUI && Length(AsOnPhone(finger.swipe)) < slip;
}

#endif
