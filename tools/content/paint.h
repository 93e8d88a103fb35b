// Renders an SVG drawing, and finds its visible part and its outline.
#ifndef CONTENT_PAINT_H
#define CONTENT_PAINT_H

#include <cairo.h>

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/values.h"

namespace content {

struct Area {
  int x = 0, y = 0, width = 0, height = 0;  // in pixels; x and y are the upper left corner
  bool IsEmpty() const { return width <= 0 || height <= 0; }
};

using Surface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;

// The visible part of a rendered drawing. Pixels are 0xAARRGGBB, with premultiplied alpha.
class Painting {
 public:
  Painting() = default;
  Painting(Surface surface, Area seen, Area canvas, int shrink = 1)
      : surface_(std::move(surface)), seen_(seen), canvas_(canvas), shrink_(shrink) {}

  Area OnCanvas() const { return canvas_; }
  // Canvas pixels per pixel: above 1 for large soft drawings, which are stored at a lower resolution
  int Shrink() const { return shrink_; }
  int Width() const { return seen_.width; }
  int Height() const { return seen_.height; }
  const std::uint32_t* Row(int y) const;  // y = 0 is the top row

 private:
  Surface surface_{nullptr, &cairo_surface_destroy};
  Area seen_, canvas_;
  int shrink_ = 1;
};

// Throws std::runtime_error if the drawing can't be rendered.
Painting Paint(const std::string& svg);

// The convex hull of all pixels that are at least half opaque, or of all visible pixels if none are. Counter-clockwise,
// in pixels from the lower left corner, y up.
std::vector<engine::Vec> Outline(const Painting&);
// Like Outline, but follows notches. If the drawing has several separate parts, this is the outline of the largest.
std::vector<engine::Vec> ConcaveOutline(const Painting&);

}  // namespace content
#endif
