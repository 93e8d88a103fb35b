// Converts a picture into what the game loads: its node tree and its texture pages.
#ifndef CONTENT_SCENE_H
#define CONTENT_SCENE_H

#include <vector>

#include "engine/assets/drawing.h"
#include "picture.h"

namespace content {

struct Scene {
  engine::Drawing drawing;
  std::vector<engine::Page> pages;
};

Scene MakeScene(const Picture&, int threads);

}  // namespace content
#endif
