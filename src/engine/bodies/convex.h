// Splits outlines into convex polygons.
#ifndef ENGINE_BODIES_CONVEX_H
#define ENGINE_BODIES_CONVEX_H

#include "engine/values.h"

namespace engine::inside {

float AreaOf(const std::vector<Vec>& corners);  // negative if the corners are in clockwise order

// Returns a few convex, counter-clockwise pieces with at most this many corners each, without very thin ones.
std::vector<std::vector<Vec>> ConvexPieces(std::vector<Vec> corners, size_t mostCorners);

}  // namespace engine::inside
#endif
