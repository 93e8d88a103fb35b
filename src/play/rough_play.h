// Plays a level's script the way that hasty players and toddlers do, to test that the level can still be won.
//
// First the script is played in a hurry, and every move must count at once. Depending on the seed, either the node is
// dragged to its target, or the finger grabs the node at its edge and goes to the target itself. Lines that aim, such
// as "pull" and "swipe", are played normally. With every fourth seed, the finger stays down for a while after it has
// led a tool or rubbed something, and keeps moving. This may complete the next step, too, so the next line may fail.
//
// Then the level restarts, and from its first frame on a second hand makes random gestures while the script is played.
// When the second hand has left, the player must not be stuck: the script is repeated until it wins. Scripts with the
// line "only from the start" skip this repetition. Finally the level restarts again, and the script must win as usual.
#ifndef PLAY_ROUGH_PLAY_H
#define PLAY_ROUGH_PLAY_H

#include "play/options.h"
#include "play/script.h"

namespace play {

// Returns the level's script, extended as above if the option --fingers is set. In that case it first prints the
// command that repeats this run, so that the command is known even after a crash.
Script ScriptFor(const Options&);

}  // namespace play
#endif
