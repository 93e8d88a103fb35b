// One long play: a new player wins level after level of the main collection, and then the first one of each puzzle.
// It finds what a level leaves behind for the next, and memory that grows.
#ifndef PLAY_LONG_PLAY_H
#define PLAY_LONG_PLAY_H

#include "play/options.h"

namespace play {

// All levels, or those that the name tells, as "40-60". The puzzles come after the last level of the list.
int PlayThrough(const Options&);

}  // namespace play
#endif
