// Plays a board without knowing how it was made.
#ifndef TAPAWAY_SOLVE_H
#define TAPAWAY_SOLVE_H

#include "data/tap_away/board.h"

namespace TapAway {

// The pieces to tap, each by its home, with the fewest turns there are. No arrow is sent only part of its way.
std::optional<std::vector<Cell>> Solve(const Board&, int mostTurns);

}  // namespace TapAway
#endif
