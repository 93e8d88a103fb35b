// Plays the game as a new player: wins level after level of the main collection, then the first level of each puzzle.
// Finds levels that disturb later ones, and memory leaks.
#ifndef PLAY_LONG_PLAY_H
#define PLAY_LONG_PLAY_H

#include "play/options.h"

namespace play {

// Plays all levels, or those in options.name, such as "40-60". The puzzles follow only after the last level of the
// list.
int PlayThrough(const Options&);

}  // namespace play
#endif
