// Pieces that have a place each, but may also be laid onto another's.
#ifndef LEVELS_TOOLKIT_CARRY_OWN_PLACES_H
#define LEVELS_TOOLKIT_CARRY_OWN_PLACES_H

#include "engine/engine.h"

struct Laid {
  Node piece;
  Vec place;     // its own, in the world
  bool isThere;  // for good
};

Node WhoMustLeave(const std::vector<Laid>&, Node dropped);  // two never lie on one place. Nothing: there is room
std::vector<Node> LaidWrong(const std::vector<Laid>&);      // none as long as a piece lies beside them all

#endif
