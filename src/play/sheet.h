// A sheet of pictures along a play script, and its sounds: the whole level at a glance.
#ifndef PLAY_SHEET_H
#define PLAY_SHEET_H

#include "play/options.h"

namespace play {

int WriteSheet(const Options&);  // the program's result

}  // namespace play
#endif
