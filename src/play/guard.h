// Simulates a player who protects a balloon from obstacles, and who knows only what the screen shows.
#ifndef PLAY_GUARD_H
#define PLAY_GUARD_H

#include "engine/node.h"
#include "play/hand.h"

namespace play {

// Moves the shield to protect the node `ward`, until the time is over or the level ends. The finger must be down.
void Guard(Hand&, Node ward, Node shield, Seconds);

}  // namespace play
#endif
