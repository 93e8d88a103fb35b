#include "engine/debug.h"

#include "engine/camera.h"
#include "engine/draw/line.h"
#include "engine/objects/life.h"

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
      if (const Life& life = Life::Of(object->components[i]); life.IsAwake()) Guard([&] { life.DrawDebug(); });
  draw::End();
}

}  // namespace engine
