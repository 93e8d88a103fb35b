// From the world to the pixels of a target.
#ifndef ENGINE_DRAW_LENS_H
#define ENGINE_DRAW_LENS_H

#include <array>
#include <cmath>

#include "engine/draw/gpu.h"
#include "engine/objects/transform.h"

namespace engine::draw {

using inside::Affine;
using Matrix = std::array<float, 16>;  // column by column
Matrix ToMatrix(const Affine&);

// Around flat points. At first it holds none.
struct Box {
  float left = INFINITY, bottom = INFINITY, right = -INFINITY, top = -INFINITY;

  static Box Of(Vec size) { return {0, 0, size.x, size.y}; }
  void Add(Vec point) { Add(Box{point.x, point.y, point.x, point.y}); }
  void Add(const Box& box) {
    left = std::min(left, box.left), right = std::max(right, box.right);
    bottom = std::min(bottom, box.bottom), top = std::max(top, box.top);
  }
  bool Meets(const Box& box) const {
    return left < box.right && box.left < right && bottom < box.top && box.bottom < top;
  }
  bool IsEmpty() const { return !(left < right && bottom < top); }
  Vec Size() const { return IsEmpty() ? Vec() : Vec(right - left, top - bottom); }
  float Area() const { return Size().x * Size().y; }
  Box Within(const Box&) const;  // what they have in common
  Box Grown(float by) const;     // to whole numbers
  Box Moved(Vec by) const { return {left + by.x, bottom + by.y, right + by.x, top + by.y}; }
  Box Scaled(Vec by) const { return {left * by.x, bottom * by.y, right * by.x, top * by.y}; }
  bool operator==(const Box&) const = default;
};

// Pixels are counted as OpenGL does: from the lower left corner of a window, from the upper left one of a texture.
struct Lens {
  View view;
  Vec size;                   // of the target
  bool isUpsideDown = false;  // the target is a texture

  Affine ToSeen() const;  // from the world, as View::Seen
  Matrix ToTarget(const Affine& toSeen) const;
  Vec PixelOf(Vec seen) const;  // what is behind the camera lies far beyond the edges
  float PixelSize(float depth) const { return view.window.height / size.y * view.Widening(depth); }
  Lens Part(const Box& pixels) const;  // for a texture that shows only these
  bool operator==(const Lens&) const = default;
};

}  // namespace engine::draw
#endif
