// What the light and the shadows of the scene mean to whoever draws toys.
#ifndef ENGINE_DRAW_LIGHT_H
#define ENGINE_DRAW_LIGHT_H

#include "engine/draw/shade_map.h"

namespace engine::inside {

draw::Lighting LightingFor(const draw::View&);
draw::Shading ShadingFor(const draw::View&, int rows);

}  // namespace engine::inside
#endif
