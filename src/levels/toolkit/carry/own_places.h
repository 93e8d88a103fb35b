// For objects that each have a place of their own. An object is sent back if it is dropped over another object's place,
// because it would hide that place or the object in it. Anywhere else, it stays where it was dropped.
#ifndef LEVELS_TOOLKIT_CARRY_OWN_PLACES_H
#define LEVELS_TOOLKIT_CARRY_OWN_PLACES_H

#include "engine/engine.h"

struct OwnPlace {
  Node whose;
  Rect area;  // in world space, as large as the object
  bool isHome = false;
};
using OwnPlaces = std::vector<OwnPlace>;

bool IsInTheWay(Node node, const OwnPlaces&);

// If the object is in the way, it shakes, and glides back to `takenFrom`. If it would be in the way there, too, it
// glides to `first`, its start position.
void SendBackIfInTheWay(Node node, const OwnPlaces&, Vec takenFrom, Vec first);

// If every object at least overlaps its own place, returns those that aren't quite in place. Otherwise returns none.
std::vector<Node> AlmostInPlace(const OwnPlaces&);

#endif
