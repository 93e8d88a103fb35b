// Pictures that are painted or folded: their alpha in memory, and themselves on the screen.
#ifndef ENGINE_PAINT_PICTURE_H
#define ENGINE_PAINT_PICTURE_H

#include "engine/draw/sprite.h"
#include "engine/paint/coat.h"

namespace engine::inside {

// So many texels on the longer side; 0: one for every few pixels
std::shared_ptr<const Shape> ShapeOf(const Sprite&, int texels = 0, float threshold = 0.5f, float inside = 0.5f);

}  // namespace engine::inside
#endif
