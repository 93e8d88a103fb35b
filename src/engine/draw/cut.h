// Cuts flat convex shapes: by lines, and to what their masks let through.
#ifndef ENGINE_DRAW_CUT_H
#define ENGINE_DRAW_CUT_H

#include "engine/draw/gpu.h"

namespace engine::draw {

using Shape = std::vector<Vertex>;  // convex, corners in order

Vertex Between(const Vertex& a, const Vertex& b, float way);

// The part to the left of somebody who looks from one point to the other; empty if there is none.
Shape LeftOf(Vec from, Vec to, std::span<const Vertex> shape);

// Both parts of a sheet cut by a line, the left one first; nothing if the line misses it.
std::optional<std::pair<Shape, Shape>> CutSheet(std::span<const Vertex> shape, Vec from, Vec to);

// A part of what is drawn. Only some parts have to ask the mask's picture.
struct Piece {
  Shape shape;
  bool asksPicture = false;
};
void CutToMask(std::vector<Piece>& pieces, const Mask&, bool asksPicture, float softness);

}  // namespace engine::draw
#endif
