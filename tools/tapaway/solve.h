// Solves a board, to check that it can be cleared.
#ifndef TAPAWAY_SOLVE_H
#define TAPAWAY_SOLVE_H

#include "data/tap_away/board.h"

namespace TapAway {

// The taps that clear the board, with as few rotations as possible; each tap is the start cell of a piece. Empty if it
// takes more than mostTurns rotations. Arrows are only tapped when they can leave the board.
std::optional<std::vector<Cell>> Solve(const Board&, int mostTurns);

}  // namespace TapAway
#endif
