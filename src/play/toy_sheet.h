// Draws a sheet with one toy from all sides, or with all toys, as the game shows them: large, and as small as in a
// pile.
#ifndef PLAY_TOY_SHEET_H
#define PLAY_TOY_SHEET_H

#include "play/options.h"

namespace play {

int WriteToySheet(const Options&);  // returns the program's exit code

}  // namespace play
#endif
