// Pictures that are painted or folded: their alpha in memory, and themselves on the screen.
#ifndef ENGINE_PAINT_PICTURE_H
#define ENGINE_PAINT_PICTURE_H

#include "engine/draw/drawable.h"
#include "engine/objects/object.h"
#include "engine/paint/coat.h"

namespace engine::inside {

// So many texels on the longer side; 0: one for every few pixels
Shape ShapeOf(const Sprite&, int texels, float threshold, float inside);

// A rectangle of a thing in the world, from its lower left corner counter-clockwise. `on`: its part of a texture, from
// the upper left corner
std::vector<draw::Vertex> Corners(const Affine& at, Rect area, Rect on, Color);

void DrawPicture(const Sprite&, const Affine& at, const Look&, std::span<const draw::Mask>);

}  // namespace engine::inside
#endif
