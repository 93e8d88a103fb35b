// Pictures that are painted or folded: their alpha in memory, and themselves on the screen.
#ifndef ENGINE_PAINT_PICTURE_H
#define ENGINE_PAINT_PICTURE_H

#include "engine/draw/drawable.h"
#include "engine/objects/object.h"
#include "engine/paint/coat.h"

namespace engine::inside {

// So many texels on the longer side; 0: one for every few pixels
Shape ShapeOf(const Sprite&, int texels = 0, float threshold = 0.5f, float inside = 0.5f);

// How much each texel's colours and alpha change from one picture to the other, added up; from nothing, that is its
// alpha. -1 where the picture's alpha is less than `inside`
std::vector<int> Differences(const Sprite&, const Sprite* from, int width, int height, float inside);

struct OnTexture {
  draw::Texture texture;
  Rect part;                             // from its upper left corner (0, 0) to its lower right one (1, 1)
};
OnTexture OnGpu(const Sprite&);

// A rectangle of a thing in the world, from its lower left corner counter-clockwise. `part`: of the texture
std::vector<draw::Vertex> Corners(const Affine& at, Rect area, Rect part, Color = {});

void DrawPicture(const Sprite&, const Affine& at, const Look&, std::span<const draw::Mask>);

}  // namespace engine::inside
#endif
