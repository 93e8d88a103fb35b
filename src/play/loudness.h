// How loud levels get, and whether what sounds at once is too much.
#ifndef PLAY_LOUDNESS_H
#define PLAY_LOUDNESS_H

#include "play/options.h"

namespace play {

int TellLoudness(const Options&);  // of a play script; it fails if that is too loud or distorted
int TellLoudnessOfAll();           // the loudest first

}  // namespace play
#endif
