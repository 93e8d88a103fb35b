// Simulates a player who keeps obstacles away from a balloon, and who knows only what the screen shows.
#ifndef PLAY_GUARD_H
#define PLAY_GUARD_H

#include "engine/node.h"
#include "play/hand.h"

namespace play {

// Moves the shield until the time is over or the level ends. The finger must be down.
void Guard(Hand&, Node ward, Node shield, Seconds);

}  // namespace play
#endif
