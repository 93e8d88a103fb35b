// Finds a single stroke that draws all lines of a figure.
#ifndef FIGURES_ROUTE_H
#define FIGURES_ROUTE_H

#include "engine/values.h"

namespace figures {

using engine::Vec;

struct Link {
  Vec from, to;
  bool isDouble = false, isOneWay = false;
};

// Returns the links in the order and direction of a stroke that draws them all. If no single stroke can draw all links,
// up to three of them become double, and come twice. `arrows` of the other links become one-way. Lines are split at the
// points that lie on them, and overlapping lines become one link. Throws if there is no such stroke, or if points are
// too close together for a finger.
std::vector<Link> Route(const std::vector<Link>& lines, int arrows);

}  // namespace figures
#endif
