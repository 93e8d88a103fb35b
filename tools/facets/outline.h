// The outlines that figures are drawn with. They are coarse on purpose: each of their sides becomes the side of a
// facet.
#ifndef FACETS_OUTLINE_H
#define FACETS_OUTLINE_H

#include "engine/values.h"

namespace facets {

using engine::Vec;
using Outline = std::vector<Vec>;  // closed: the last corner is joined to the first

constexpr float facetSize = 16;  // approximate length of a facet's side; a figure is 200 wide

inline float Side(Vec from, Vec to, Vec point) {  // positive on one side of the line, negative on the other
  return (to.x - from.x) * (point.y - from.y) - (to.y - from.y) * (point.x - from.x);
}
Vec Turned(Vec, float degrees);
Vec NearestOnSegment(Vec from, Vec to, Vec point);

Outline Straight(const Outline& corners);
Outline Soft(const Outline& points);  // a smooth curve through the points; a point given twice is a sharp corner
Outline Oval(Vec middle, Vec radii, float degrees);
Outline Stroke(const std::vector<Vec>& points, float firstWidth, float lastWidth);

}  // namespace facets
#endif
