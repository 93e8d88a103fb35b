// How the tubes of a sorting level stand: up to four in one row, more in two.
#ifndef LEVELS_SORTING_TUBE_ROWS_H
#define LEVELS_SORTING_TUBE_ROWS_H

#include "game/level.h"

struct TubeRows {
  float step;            // from tube to tube
  float upper, lower;    // heights of the two rows; a single one stands at 0
  float edge, largest;   // the board shrinks from its largest scale until its left side is within the edge
  bool isHalved = true;  // an even number of tubes; else the first row has one more than half
  float foot = 2.39;     // so far below its middle a tube stands on its shelf
};
void LayOutTubes(Node board, const TubeRows& rows, Node shelves);  // two, of which the second may be hidden

#endif
