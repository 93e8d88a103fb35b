// Paints a small drawing and finds what can be seen of it.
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
  int x = 0, y = 0, width = 0, height = 0;  // from the upper left corner
  bool IsEmpty() const { return width <= 0 || height <= 0; }
};

using Surface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;

// What is seen of a drawing, cut out. A pixel is 0xAARRGGBB, its colours already multiplied with alpha.
class Painting {
 public:
  Painting() = default;
  Painting(Surface surface, Area seen, Area canvas, int shrink = 1)
      : surface_(std::move(surface)), seen_(seen), canvas_(canvas), shrink_(shrink) {}

  Area OnCanvas() const { return canvas_; }
  int Shrink() const { return shrink_; }  // what is large and soft has so many times fewer pixels in each direction
  int Width() const { return seen_.width; }
  int Height() const { return seen_.height; }
  const std::uint32_t* Row(int y) const;  // from the top

 private:
  Surface surface_{nullptr, &cairo_surface_destroy};
  Area seen_, canvas_;
  int shrink_ = 1;
};

// Throws std::runtime_error if the drawing is beyond repair.
Painting Paint(const std::string& svg);

// Around all that is at least half opaque: convex, counter-clockwise, in pixels from the lower left corner, y up.
std::vector<engine::Vec> Outline(const Painting&);
// The same, but it follows the bays. Of several patches it goes around the largest.
std::vector<engine::Vec> CloseOutline(const Painting&);

}  // namespace content
#endif
