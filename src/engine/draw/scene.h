// Draws the scene graph as the cameras see it.
#ifndef ENGINE_DRAW_SCENE_H
#define ENGINE_DRAW_SCENE_H

#include "engine/draw/gpu.h"

namespace engine::inside {

void DrawScene(draw::Texture target = {});  // draws the level and the screens; empty: onto the display

struct NodeFilter {
  bool onScreens = false;     // true: draws the nodes of screens instead of those of the level
  std::uint32_t leftOut = 0;  // bit mask of the object layers that are left out
  // Height of the view relative to the screen's. Scales the shade map's resolution, to keep shadows equally soft.
  float screenFraction = 1;
};
void DrawNodes(draw::View, draw::Texture target, std::optional<Color> background, const NodeFilter&);

}  // namespace engine::inside
#endif
