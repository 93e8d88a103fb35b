// For objects that each have a place of their own. An object is sent back if it is dropped over another object's place,
// or over an object that is already in its place, because it would hide what is there. Dropped anywhere else, it stays,
// even if it only nearly fits its own place.
#ifndef LEVELS_TOOLKIT_CARRY_OWN_PLACES_H
#define LEVELS_TOOLKIT_CARRY_OWN_PLACES_H

#include "engine/engine.h"

struct OwnPlace {
  Node whose;
  Rect area;  // in world space, as large as the object
  bool isHome = false;
};
using OwnPlaces = std::vector<OwnPlace>;

bool IsInTheWay(Node thing, const OwnPlaces&);

// If the object is in the way, it shakes, and glides back to `takenFrom`. If it would be in the way there, too, it
// glides to `first`, its start position.
void SendBackIfInTheWay(Node thing, const OwnPlaces&, Vec takenFrom, Vec first);

// Returns the objects that aren't quite in place, once all objects at least overlap their own places. Before that,
// returns none.
std::vector<Node> AlmostInPlace(const OwnPlaces&);

#endif
