// A level's play script with random fingers in between: whatever they have done, the player must not be stuck.
//
// They come before each of its lines. The script goes on as well as it can, if need be again and again, and has to win.
// One that says "only from the start" is broken off somewhere instead. Then the fingers have the level to themselves,
// and what the script names must stay within reach.
#ifndef PLAY_ROUGH_PLAY_H
#define PLAY_ROUGH_PLAY_H

#include "play/options.h"
#include "play/script.h"

namespace play {

// The script that is asked for, with random fingers if they are. Then it first prints how to see the same again: after
// a crash it would be too late.
Script ScriptFor(const Options&);

}  // namespace play
#endif
