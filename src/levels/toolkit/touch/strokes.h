// For levels that measure how far a finger moves: the same stroke has the same effect on every screen.
#ifndef LEVELS_TOOLKIT_TOUCH_STROKES_H
#define LEVELS_TOOLKIT_TOUCH_STROKES_H

#include "engine/camera.h"
#include "engine/touches.h"

// Converts a distance in pixels on this screen to pixels on a screen 2436 pixels high. Only the height matters, because
// a camera shows the same height of the world on every screen.
inline Vec AsOnPhone(Vec stroke) { return stroke * (2436 / Screen().height); }

// Whether the finger has moved so little that it may be a tap. Tolerates longer movements than Finger::isTap, as quick
// taps slip a little.
inline bool HasHardlySlipped(const Finger& finger) {
  constexpr float slip = 80;
  return Length(AsOnPhone(finger.swipe)) < slip;
}

// For levels that are played by taps alone
inline bool HasTapped(const Finger& finger) { return finger.isLifted && !finger.isOverUI && HasHardlySlipped(finger); }

#endif
