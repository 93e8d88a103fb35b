// Clips convex 2D shapes by lines and by masks.
#ifndef ENGINE_DRAW_CUT_H
#define ENGINE_DRAW_CUT_H

#include "engine/draw/gpu.h"

namespace engine::draw {

using Shape = std::vector<Vertex>;  // a convex polygon

Vertex Between(const Vertex& a, const Vertex& b, float way);

// Returns the part to the left of a line, as seen when looking from `from` to `to`. It may be empty.
Shape LeftOf(Vec from, Vec to, std::span<const Vertex> shape);

// Cuts a shape along a line, and returns its left and its right part; empty if the line misses the shape.
std::optional<std::pair<Shape, Shape>> CutSheet(std::span<const Vertex> shape, Vec from, Vec to);

// A part of a masked shape. `needsPicture`: the mask's picture covers this part, so the shader must apply it.
struct Piece {
  Shape shape;
  bool needsPicture = false;
};
void CutToMask(std::vector<Piece>& pieces, const Mask&, bool needsPicture, float softness);

}  // namespace engine::draw
#endif
