// Keeps objects within reach of the player's fingers, and forgives presses that miss an object by a little.
#ifndef LEVELS_TOOLKIT_TOUCH_REACH_H
#define LEVELS_TOOLKIT_TOUCH_REACH_H

#include "game/level.h"

// How far a rectangle has to move, in pixels, so that it isn't off-screen, nor behind the ad banner or the level's
// upper buttons, which would take the touch
Vec OffsetIntoReach(Rect place);

// The same along one axis: moves a range into another, the room
float OffsetInto(float from, float length, float roomFrom, float roomLength);

// Returns the point that the player meant to press. A new press that hits nothing counts for an object right beside it,
// as thin objects are easily missed. `isThere` returns whether there is something to press at a point.
Vec PointMeant(const Finger&, const std::function<bool(Vec point)>& isThere);

#endif
