// A level's play script by hands that aren't calm.
//
// First it is played in a hurry, and every move must count at once. By the seed, the finger is led to the place and
// holds the thing by its rim, or the thing is led there. Lines that aim, as "pull" and "swipe" do, are played as ever.
// By every fourth seed, a finger that has led a tool or rubbed something stays on the glass and moves on for a
// while. If this does the next step as well, the next line fails.
//
// Then the level begins anew with a second hand beside the script: whatever that has done, the player must not be
// stuck. It is there from the first frame on, while the script is played as well as it can be. When it has gone, the
// script goes on alone, if need be again and again, and has to win. One that says "only from the start" can't. In the
// end the player begins anew, and wins as if nothing had been.
#ifndef PLAY_ROUGH_PLAY_H
#define PLAY_ROUGH_PLAY_H

#include "play/options.h"
#include "play/script.h"

namespace play {

// The script that is asked for, with a second hand if that is, too. Then it first prints how to see the same again:
// after a crash it would be too late.
Script ScriptFor(const Options&);

}  // namespace play
#endif
