// The surface of a piece, as tens of thousands of tiny triangles. No triangle crosses the boundary between two colours.
#ifndef TOYS_SKIN_H
#define TOYS_SKIN_H

#include <array>

#include "piece.h"

namespace toys {

struct Face {
  std::array<unsigned, 3> corners;  // counter-clockwise, seen from outside
  unsigned shape = 0;               // index of the shape whose paint it has
};

struct Skin {
  std::vector<vec3> points;
  std::vector<Face> faces;
};

Skin SkinOf(const Piece&);

}  // namespace toys
#endif
