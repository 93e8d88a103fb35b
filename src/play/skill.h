// How a player goes about games of skill: by what was to be seen on the screen a moment ago.
#ifndef PLAY_SKILL_H
#define PLAY_SKILL_H

#include "engine/node.h"
#include "play/hand.h"

namespace play {

// Of the things of that name that show themselves well within the screen, where the one nearest its middle is. One that
// has a collider must be there to be touched.
std::optional<Vec> WhereToHunt(std::string_view name);

// Nothing that sticks in the wheel is right below it, or about to be.
bool IsClearBelow(Node wheel);

// Taps to keep a ball above the next ring, and lets it drop through. For so long, or until the level is over.
void Flap(Hand&, Node ball, Node rings, Seconds);

}  // namespace play
#endif
