// Simulates a player in games of skill, who knows only what the screen shows.
#ifndef PLAY_SKILL_H
#define PLAY_SKILL_H

#include "engine/node.h"
#include "play/hand.h"

namespace play {

// The screen position of a node with this name: the one whose x is nearest to the middle of the screen. Leaves out
// hidden nodes, nodes near the edges, and nodes with a disabled collider.
std::optional<Vec> WhereToHunt(std::string_view name);

// Whether nothing that sticks in the wheel is near its lowest point.
bool IsClearBelow(Node wheel);

// Taps to keep the ball above the next ring, and lets it drop through the ring. Ends after this time, or with the
// level.
void Flap(Hand&, Node ball, Node rings, Seconds);

}  // namespace play
#endif
