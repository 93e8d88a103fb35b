// Fills a shape with arrows so that the board can be cleared: removes blocks one by one, each in a direction in which
// it can leave, and gives it an arrow in that direction.
#ifndef TAPAWAY_FILL_H
#define TAPAWAY_FILL_H

#include <random>

#include "data/tap_away/board.h"

namespace TapAway {

struct Recipe {
  // How tangled the arrows are; 0: they leave one after the other in rows; 9: each crosses the path of the one before
  int knots = 0;
  int slides = 0, turners = 0;
  bool needsSlides = false;  // the board can't be cleared without its slides
};

// The arrows of `shape` only mark where blocks are. Returns nothing if this random attempt got stuck: then try again.
std::optional<Board> Fill(const Board& shape, Recipe, std::mt19937& random);

}  // namespace TapAway
#endif
