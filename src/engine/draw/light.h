// Converts the scene's Light and Shadows to the renderer's settings.
#ifndef ENGINE_DRAW_LIGHT_H
#define ENGINE_DRAW_LIGHT_H

#include "engine/draw/shadow_map.h"

namespace engine::inside {

draw::Lighting LightingFor(const draw::View&);
draw::ShadowStyle ShadowStyleFor(const draw::View&, int rows);

}  // namespace engine::inside
#endif
