// Converts world space to the pixels of a render target.
#ifndef ENGINE_DRAW_LENS_H
#define ENGINE_DRAW_LENS_H

#include <array>
#include <cmath>

#include "engine/draw/gpu.h"
#include "engine/objects/transform.h"

namespace engine::draw {

using inside::Affine;
using Matrix = std::array<float, 16>;  // column-major
Matrix ToMatrix(const Affine&);

// A 2D bounding box, empty at first.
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
  Box Within(const Box&) const;  // returns the intersection
  Box Grown(float by) const;     // returns a box that is larger by this on each side, rounded outwards to whole numbers
  Box Moved(Vec by) const { return {left + by.x, bottom + by.y, right + by.x, top + by.y}; }
  Box Scaled(Vec by) const { return {left * by.x, bottom * by.y, right * by.x, top * by.y}; }
  bool operator==(const Box&) const = default;
};

// A view together with the size of its render target. Pixel coordinates follow OpenGL: y grows upwards in a window, but
// downwards in a texture.
struct Lens {
  View view;
  Vec size;                   // size of the target in pixels
  bool isUpsideDown = false;  // true if the target is a texture

  Affine WorldToView() const;  // world space to view space, like View::ToView
  Matrix ToTarget(const Affine& toSeen) const;
  Vec PixelOf(Vec seen) const;  // a point behind the camera ends up far outside the target
  float PixelSize(float depth) const { return view.window.height / size.y * view.ScaleAt(depth); }
  Lens Part(const Box& pixels) const;  // returns a lens for a texture that shows only these pixels
  bool operator==(const Lens&) const = default;
};

}  // namespace engine::draw
#endif
