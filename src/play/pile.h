// What a player sees of a pile of toys, and which of them one would take to match them in threes.
#ifndef PLAY_PILE_H
#define PLAY_PILE_H

#include "engine/node.h"

namespace play {

using namespace engine;

std::vector<Node> BodiesInSpace();
std::vector<Vec> PlacesOf(const std::vector<Node>&);      // of those that are still there
std::optional<Vec> WhereToPick(const std::string& kind);  // on the topmost that has room for a fingertip
std::vector<std::string> KindsOn(Node cards);             // of those that show a toy and a number

// Three of a kind, or what lacks to those that were taken: wanted ones first. If there are none, the most promising
// one.
std::vector<std::string> NextPicks(const std::vector<std::string>& wanted);

}  // namespace play
#endif
