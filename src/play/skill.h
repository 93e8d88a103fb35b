// Simulates a player in games of skill, who knows only what the screen shows.
#ifndef PLAY_SKILL_H
#define PLAY_SKILL_H

#include "engine/node.h"
#include "play/hand.h"

namespace play {

// The screen position of the node with this name that is nearest to the middle, horizontally. Nodes near the edges,
// hidden ones, and those with a disabled collider are left out.
std::optional<Vec> WhereToHunt(std::string_view name);

// Whether nothing that sticks in the wheel is near its lowest point.
bool IsClearBelow(Node wheel);

// Taps to keep the ball above the next ring, and lets it drop through the ring. Ends after this time, or with the
// level.
void Flap(Hand&, Node ball, Node rings, Seconds);

}  // namespace play
#endif
