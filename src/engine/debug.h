// The debug view: what things think, drawn over what players see.
#ifndef ENGINE_DEBUG_H
#define ENGINE_DEBUG_H

#include "engine/values.h"

namespace engine {

void DrawOutline(Rect world, Color);  // within DrawDebug

namespace inside {
void DrawDebugView();  // calls DrawDebug of all that is shown
}

}  // namespace engine
#endif
