// Cuts flat shapes into facets, and shades these as if each shape were rounded.
#ifndef FACETS_CUT_H
#define FACETS_CUT_H

#include "outline.h"

namespace facets {

struct Mark {  // painted onto a shape: clipped to the shape's edge, and cut into the same facets
  Outline outline;
  engine::Color color;
};

struct Shape {
  std::vector<Outline> outlines;  // the outer edge, then the holes
  engine::Color color;
  std::vector<Mark> marks = {};
};

struct Facet {
  std::vector<Outline> parts;  // convex polygons; mostly a single triangle
  engine::Color color;
};

// Shapes and facets are ordered from back to front; hidden facets are left out
std::vector<Facet> Cut(const std::vector<Shape>&);

}  // namespace facets
#endif
