// The outlines that a figure is drawn with. They are coarse on purpose: each side becomes the side of a facet.
#ifndef FACETS_OUTLINE_H
#define FACETS_OUTLINE_H

#include "engine/values.h"

namespace facets {

using engine::Vec;
using Outline = std::vector<Vec>;  // its last corner leads back to its first

constexpr float facetSize = 16;  // a figure is 200 across

inline float Side(Vec from, Vec to, Vec point) {  // above 0 on one side of the line, below on the other
  return (to.x - from.x) * (point.y - from.y) - (to.y - from.y) * (point.x - from.x);
}
Vec Turned(Vec, float degrees);
Vec NearestBetween(Vec from, Vec to, Vec point);

Outline Straight(const Outline& corners);
Outline Soft(const Outline& points);  // a curve through them; one that is said twice is a corner
Outline Oval(Vec middle, Vec radii, float degrees);
Outline Stroke(const std::vector<Vec>& points, float firstWidth, float lastWidth);

}  // namespace facets
#endif
