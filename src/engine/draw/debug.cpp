#include "engine/debug.h"

#include "engine/camera.h"
#include "engine/draw/line.h"
#include "engine/objects/component_state.h"

namespace engine {

void DrawOutline(Rect world, Color color) {
  float right = world.x + world.width, top = world.y + world.height, width = 3 * draw::PixelSize();
  std::vector<Vec> corners{{world.x, world.y}, {right, world.y}, {right, top}, {world.x, top}};
  draw::Draw({}, draw::Line(corners, {.begin = {width, color}, .end = {width, color}, .isClosed = true}));
}

void inside::DrawDebugView() {
  draw::Begin({}, draw::View::Of(MainCamera()->View()));
  for (Object* object : BackToFront())
    for (size_t i = 0; i < object->components.size(); i++)
      if (const ComponentState& state = ComponentState::Of(object->components[i]); state.IsAwake())
        Guard([&] { state.DrawDebug(); });
  draw::End();
}

}  // namespace engine
