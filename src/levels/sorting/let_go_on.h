// Where things change places: on which of them one is let go.
#ifndef LEVELS_SORTING_LET_GO_ON_H
#define LEVELS_SORTING_LET_GO_ON_H

#include "game/level.h"

// The index of the place that it covers most, or -1 if it lies beside them all.
int LetGoOn(const std::vector<Rect>& places, Rect thing);

#endif
