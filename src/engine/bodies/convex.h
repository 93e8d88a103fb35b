// Splits outlines into convex polygons.
#ifndef ENGINE_BODIES_CONVEX_H
#define ENGINE_BODIES_CONVEX_H

#include "engine/values.h"

namespace engine::inside {

float AreaOf(const std::vector<Vec>& corners);  // negative if the corners are in clockwise order

// Returns a few convex, counter-clockwise pieces with at most `mostCorners` corners each. Leaves out very thin pieces.
std::vector<std::vector<Vec>> ConvexPieces(std::vector<Vec> corners, size_t mostCorners);

}  // namespace engine::inside
#endif
