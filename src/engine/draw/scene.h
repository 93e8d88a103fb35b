// What the cameras see.
#ifndef ENGINE_DRAW_SCENE_H
#define ENGINE_DRAW_SCENE_H

#include "engine/draw/gpu.h"

namespace engine::inside {

void DrawScene(draw::Texture target = {});  // none: onto the screen

// A part of the world alone, with the things of the level or those of screens
void DrawThings(Rect world, draw::Texture target, std::optional<Color> background, bool onScreens);

}  // namespace engine::inside
#endif
