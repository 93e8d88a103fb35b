// Measures how loud levels get.
#ifndef PLAY_LOUDNESS_H
#define PLAY_LOUDNESS_H

#include "play/options.h"

namespace play {

int TellLoudness(const Options&);  // plays one script; fails if it is too loud
int TellLoudnessOfAll();           // lists all levels, the loudest first

}  // namespace play
#endif
