// Outlines that bend inwards, cut into pieces that don't.
#ifndef ENGINE_BODIES_CONVEX_H
#define ENGINE_BODIES_CONVEX_H

#include "engine/values.h"

namespace engine::inside {

float AreaOf(const std::vector<Vec>& corners);  // below 0: they go around clockwise

// Few ones, each counter-clockwise, with no more corners than that. What is too thin to matter is left out.
std::vector<std::vector<Vec>> ConvexPieces(std::vector<Vec> corners, size_t mostCorners);

}  // namespace engine::inside
#endif
