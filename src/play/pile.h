// What a player can see of a pile of toys, and which toys to pick in order to match three of a kind.
#ifndef PLAY_PILE_H
#define PLAY_PILE_H

#include "engine/node.h"

namespace play {

using namespace engine;

std::vector<Node> Bodies3D();
std::vector<Vec> PlacesOf(const std::vector<Node>&);  // skips destroyed nodes
// A point with room for a fingertip, on the topmost toy of this kind that has one.
std::optional<Vec> WhereToPick(const std::string& kind);
std::vector<std::string> KindsOn(Node cards);  // kinds of the toys on these cards; leaves out cards without a number

// The toys to pick next: three of a kind, or the rest of a triple that has begun, preferably of a wanted kind. If no
// triple can be completed, the one toy that helps most.
std::vector<std::string> NextPicks(const std::vector<std::string>& wanted);

}  // namespace play
#endif
