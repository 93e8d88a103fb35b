// Plays a script, and saves an image with pictures taken during play and a chart of the sounds: the whole level at a
// glance.
#ifndef PLAY_SHEET_H
#define PLAY_SHEET_H

#include "play/options.h"

namespace play {

int WriteSheet(const Options&);  // returns the program's exit code

}  // namespace play
#endif
