// What the cameras see.
#ifndef ENGINE_DRAW_SCENE_H
#define ENGINE_DRAW_SCENE_H

#include "engine/draw/gpu.h"

namespace engine::inside {

void DrawScene(draw::Texture target = {});   // none: onto the screen

}  // namespace engine::inside
#endif
