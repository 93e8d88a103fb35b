// Where things change places: on which of them one is let go.
#ifndef LEVELS_SORTING_LET_GO_ON_H
#define LEVELS_SORTING_LET_GO_ON_H

#include "levels/toolkit/carry/picker.h"

// The index of the place that it covers, or would if the finger had it there. One that it only touches counts if there
// is no such place. None beside them all.
std::optional<size_t> LetGoOn(const std::vector<Rect>& places, Node thing, Ref<Picker> hand);

#endif
