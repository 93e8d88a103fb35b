// The debug view: draws internal state over the game.
#ifndef ENGINE_DEBUG_H
#define ENGINE_DEBUG_H

#include "engine/values.h"

namespace engine {

void DrawOutline(Rect world, Color);  // to be called only in DrawDebug

namespace inside {
void DrawDebugView();  // calls DrawDebug of all visible components
}

}  // namespace engine
#endif
