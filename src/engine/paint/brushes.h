// All that can be painted on, and the moment at which it is.
#ifndef ENGINE_PAINT_BRUSHES_H
#define ENGINE_PAINT_BRUSHES_H

#include <vector>

#include "engine/coverage.h"

namespace engine::inside {

inline std::vector<CoverageLayer*> layers;  // in no order
void UseBrushes();                          // all has moved, also after `AfterMoves`

}  // namespace engine::inside
#endif
