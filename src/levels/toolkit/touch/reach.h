// Where a finger finds again what was let go.
#ifndef LEVELS_TOOLKIT_TOUCH_REACH_H
#define LEVELS_TOOLKIT_TOUCH_REACH_H

#include "game/level.h"

// The way on the screen by which what covers that place there comes out from behind an edge, the banner and the upper
// buttons over the level, which would take the finger that comes for it
Vec WayIntoReach(Rect place);

// Along one axis
float WayInto(float from, float length, float roomFrom, float roomLength);

#endif
