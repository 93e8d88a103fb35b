// What the cameras see.
#ifndef ENGINE_DRAW_SCENE_H
#define ENGINE_DRAW_SCENE_H

#include "engine/draw/gpu.h"

namespace engine::inside {

void DrawScene(draw::Texture target = {});  // none: onto the screen

struct Chosen {
  bool onScreens = false;     // the things of screens, or those of the level
  std::uint32_t leftOut = 0;  // a bit for each object layer
  float shareOfScreen = 1;    // of its height, that the view shows: shadows are as soft in a part as in the whole
};
void DrawThings(draw::View, draw::Texture target, std::optional<Color> background, const Chosen&);

}  // namespace engine::inside
#endif
