// Fills a shape with arrows. The play comes first and the board follows from it: blocks are taken away one by one, and
// each gets the arrow of the way by which it has left.
#ifndef TAPAWAY_FILL_H
#define TAPAWAY_FILL_H

#include <random>

#include "data/tap_away/board.h"

namespace TapAway {

struct Recipe {
  int knots = 0;  // 0: arrows follow each other in rows. 9: each waits for the one before, and crosses its way
  int slides = 0, turners = 0;
  bool needsSlides = false;  // without them it can't be cleared
};

// The arrows of `shape` only tell where blocks are. Nothing: this try has come to a dead end.
std::optional<Board> Fill(const Board& shape, Recipe, std::mt19937& chance);

}  // namespace TapAway
#endif
