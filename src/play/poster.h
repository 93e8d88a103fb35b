// The first levels side by side, as README.md shows the game.
#ifndef PLAY_POSTER_H
#define PLAY_POSTER_H

#include "play/options.h"

namespace play {

int WritePoster(const Options&);  // the program's result

}  // namespace play
#endif
