// How loud levels get.
#ifndef PLAY_LOUDNESS_H
#define PLAY_LOUDNESS_H

#include "play/options.h"

namespace play {

int TellLoudness(const Options&);  // of a play script; it fails if that is too loud
int TellLoudnessOfAll();           // the loudest first

}  // namespace play
#endif
