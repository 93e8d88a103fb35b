// Where things have places of their own. What is let go over the places of others, or over one that is home already,
// would hide them: "no, back you go". On free ground it stays, and so it does nearly in its own place.
#ifndef LEVELS_TOOLKIT_CARRY_OWN_PLACES_H
#define LEVELS_TOOLKIT_CARRY_OWN_PLACES_H

#include "engine/engine.h"

struct OwnPlace {
  Node whose;
  Rect area;  // in the world, and as large as the thing
  bool isHome = false;
};
using OwnPlaces = std::vector<OwnPlace>;

bool IsInTheWay(Node thing, const OwnPlaces&);

// It shakes, and glides to where it was taken or, if it was in the way there, too, to where it lay at first.
void SendBackIfInTheWay(Node thing, const OwnPlaces&, Vec takenFrom, Vec first);

// Those that aren't quite home, once nothing lies elsewhere
std::vector<Node> AlmostInPlace(const OwnPlaces&);

#endif
