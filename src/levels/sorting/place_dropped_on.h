// For levels in which objects swap places: finds the place on which an object was dropped.
#ifndef LEVELS_SORTING_PLACE_DROPPED_ON_H
#define LEVELS_SORTING_PLACE_DROPPED_ON_H

#include "levels/toolkit/carry/picker.h"

// Returns the index of the place that `node` overlaps most: by at least half of the area of `node`, or else by at
// least 15 %. Checks this where `node` is, then where the finger is. Empty if `node` was dropped beside all places.
std::optional<size_t> PlaceDroppedOn(const std::vector<Rect>& places, Node node, Ref<Picker> hand);

#endif
