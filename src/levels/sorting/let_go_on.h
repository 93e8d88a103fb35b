// For levels in which objects swap places: finds the place on which an object was dropped.
#ifndef LEVELS_SORTING_LET_GO_ON_H
#define LEVELS_SORTING_LET_GO_ON_H

#include "levels/toolkit/carry/picker.h"

// Returns the index of the place that `thing` overlaps most: by at least half of the area of `thing`, or else by at
// least 15 %. Checks this at the positions that FindWhereLetGo tries. Empty if `thing` was dropped beside all places.
std::optional<size_t> LetGoOn(const std::vector<Rect>& places, Node thing, Ref<Picker> hand);

#endif
