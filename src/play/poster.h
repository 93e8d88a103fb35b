// The picture of the game in README.md: the tiles of the first levels.
#ifndef PLAY_POSTER_H
#define PLAY_POSTER_H

#include "play/options.h"

namespace play {

int WritePoster(const Options&);  // returns the program's exit code

}  // namespace play
#endif
