// Draws a sheet of pictures along a play script, with a chart of its sounds: the whole level at a glance.
#ifndef PLAY_SHEET_H
#define PLAY_SHEET_H

#include "play/options.h"

namespace play {

int WriteSheet(const Options&);  // returns the program's exit code

}  // namespace play
#endif
