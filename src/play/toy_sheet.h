// A sheet with one toy from all sides, or with all toys, as the game draws them: large, and as small as in a pile.
#ifndef PLAY_TOY_SHEET_H
#define PLAY_TOY_SHEET_H

#include "play/options.h"

namespace play {

int WriteToySheet(const Options&);  // the program's result

}  // namespace play
#endif
