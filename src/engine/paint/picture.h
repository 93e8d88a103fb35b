// The alpha of images, for coverage layers and for stamps of brushes.
#ifndef ENGINE_PAINT_PICTURE_H
#define ENGINE_PAINT_PICTURE_H

#include "engine/draw/sprite.h"
#include "engine/paint/opacity_map.h"

namespace engine::inside {

// `texels` is the number of texels along the longer side; 0: one for every few pixels.
std::shared_ptr<const Shape> ShapeOf(const Sprite&, int texels = 0, float threshold = 0.5f, float inside = 0.5f);

}  // namespace engine::inside
#endif
