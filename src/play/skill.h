// How a player goes about games of skill: by what was to be seen on the screen a moment ago.
#ifndef PLAY_SKILL_H
#define PLAY_SKILL_H

#include "engine/node.h"
#include "play/hand.h"

namespace play {

// Where one of the things of that name shows itself. One that has a collider must be there to be touched.
std::optional<Vec> WhereOneShows(std::string_view name);

// Taps to keep a ball above the next ring, and lets it drop through. For so long, or until the level is over.
void Flap(Hand&, Node ball, Node rings, Seconds);

}  // namespace play
#endif
