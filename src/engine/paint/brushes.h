// The list of all coverage layers, and the step of the frame that applies the brushes to them.
#ifndef ENGINE_PAINT_BRUSHES_H
#define ENGINE_PAINT_BRUSHES_H

#include <vector>

#include "engine/coverage.h"

namespace engine::inside {

inline std::vector<CoverageLayer*> layers;  // in no particular order
void UseBrushes();                          // called in each frame, when all nodes have moved

}  // namespace engine::inside
#endif
