// Keeps objects within reach of the player's fingers, and forgives presses that miss an object by a little.
#ifndef LEVELS_TOOLKIT_TOUCH_REACH_H
#define LEVELS_TOOLKIT_TOUCH_REACH_H

#include "game/level.h"

// How far a rectangle has to move, in pixels, to be on the screen and clear of the ad banner and the level's upper
// buttons
Vec OffsetIntoReach(Rect place);

// Along one axis: how far the range that starts at `from` has to move to lie within the room
float OffsetInto(float from, float length, float roomFrom, float roomLength);

// Returns the point that the player meant to press. A new press that hits nothing counts for an object right beside it,
// as thin objects are easily missed. `isThere` returns whether there is something to press at a point.
Vec PointMeant(const Finger&, const std::function<bool(Vec point)>& isThere);

#endif
