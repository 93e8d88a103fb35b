// Cuts flat shapes into facets, and lights these as if each shape were plump.
#ifndef FACETS_CUT_H
#define FACETS_CUT_H

#include "outline.h"

namespace facets {

struct Mark {  // paint on a shape: it ends at the shape's edge, and shares its facets
  Outline outline;
  engine::Color color;
};

struct Shape {
  std::vector<Outline> outlines;  // its edge, then its holes
  engine::Color color;
  std::vector<Mark> marks = {};
};

struct Facet {
  std::vector<Outline> parts;  // convex; mostly one triangle
  engine::Color color;
};

std::vector<Facet> Cut(const std::vector<Shape>&);  // both from back to front; what is hidden is left out

}  // namespace facets
#endif
