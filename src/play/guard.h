// How a player keeps things off a balloon: by what is to be seen on the screen, and where that is going.
#ifndef PLAY_GUARD_H
#define PLAY_GUARD_H

#include "engine/node.h"
#include "play/hand.h"

namespace play {

// The finger is down. It leads the shield for so long, or until the level is over.
void Guard(Hand&, Node ward, Node shield, Seconds);

}  // namespace play
#endif
