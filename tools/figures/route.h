// Finds the way of one stroke through the lines of a figure.
#ifndef FIGURES_ROUTE_H
#define FIGURES_ROUTE_H

#include "engine/values.h"

namespace figures {

using engine::Vec;

struct Link {
  Vec from, to;
  bool isDouble = false, isOneWay = false;
};

// The links in the order and direction of a stroke that draws them all; double ones come twice. Lines are cut where a
// point lies on them, and those that lie on each other are one. Throws if there is no such stroke, or no room for a
// finger.
std::vector<Link> Route(const std::vector<Link>& lines, int arrows);

}  // namespace figures
#endif
