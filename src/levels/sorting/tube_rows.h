// Layout of the tubes of a sorting level: up to four in one row, more in two.
#ifndef LEVELS_SORTING_TUBE_ROWS_H
#define LEVELS_SORTING_TUBE_ROWS_H

#include "game/level.h"

struct TubeRows {
  float step;            // distance between two tubes
  float upper, lower;    // y of the two rows; a single row is at 0
  float edge, largest;   // the board shrinks from scale `largest` until its left side is within x = `edge`
  bool isHalved = true;  // splits an even number equally; false: the upper row gets two tubes more
  float foot = 2.39;     // distance from the middle of a tube down to its shelf
};
// `shelves` has two children, which are moved below the rows; for a single row, the second is hidden.
void LayOutTubes(Node board, const TubeRows& rows, Node shelves);

#endif
