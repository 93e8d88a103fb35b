// What a finger reaches: where it finds again what was let go, and what it has just missed.
#ifndef LEVELS_TOOLKIT_TOUCH_REACH_H
#define LEVELS_TOOLKIT_TOUCH_REACH_H

#include "game/level.h"

// The way on the screen by which what covers that place there comes out from behind an edge, the banner and the upper
// buttons over the level, which would take the finger that comes for it
Vec OffsetIntoReach(Rect place);

// Along one axis
float OffsetInto(float from, float length, float roomFrom, float roomLength);

// The point of the screen that counts for a finger. What is thin is often missed by a little: one that has just come
// down where nothing is has met what is right beside it.
Vec PointMeant(const Finger&, const std::function<bool(Vec point)>& isThere);

#endif
