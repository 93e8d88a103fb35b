// The opacity of a coverage layer, texel by texel. It is painted and counted on the CPU, so it doesn't need a display.
#ifndef ENGINE_PAINT_OPACITY_MAP_H
#define ENGINE_PAINT_OPACITY_MAP_H

#include <cstdint>
#include <vector>

#include "engine/values.h"

namespace engine::inside {

// The movement of a round brush in one frame, in world space. Its edge is soft beyond `hardness` times the radius.
struct Stroke {
  Vec from, to;
  float radius = 0.5f;
  float hardness = 0.5f;
  float press = 1;  // how much a first touch wipes or paints, 0 to 1
  float rub = 0;    // additional effect, as a fraction of what `press` leaves undone
};

// Texels in world space: the upper left corner, and the offsets to the next texel on the right and below.
struct TexelGrid {
  Vec corner, right, down;
};

struct Box {  // in texels; right and bottom are exclusive
  int left = 0, top = 0, right = 0, bottom = 0;
  bool IsEmpty() const { return left >= right || top >= bottom; }
  int Area() const { return IsEmpty() ? 0 : (right - left) * (bottom - top); }
  void Add(const Box&);
};

// An image's alpha at each texel, and the thresholds for counting texels.
struct Shape {
  int width = 0, height = 0;
  std::vector<std::uint8_t> alpha;  // rows from the top
  int threshold = 128;              // a texel counts as visible if its remaining alpha is at least this
  int inside = 128;                 // texels with less alpha in the image itself are ignored
};

class OpacityMap {
 public:
  explicit OpacityMap(const Shape&);

  // With `isThere`, these functions make the image visible; otherwise they wipe it away.
  void Fill(bool isThere);
  void Paint(const Stroke&, const TexelGrid&, bool isThere);
  void Print(const Shape& stamp, const TexelGrid& stampAt, const TexelGrid&, bool isThere);
  // Finishes small leftovers of painting or wiping, a little more in each call. A texel belongs to a leftover if little
  // remains to be done in a square of `width` texels around it.
  void DissolveCrumbs(const Box&, int width, bool isThere);
  Box Around(Vec world, float radius, const TexelGrid&) const;

  Box All() const { return {0, 0, width_, height_}; }
  int Width() const { return width_; }
  int Height() const { return height_; }
  int Inside() const { return inside_; }
  int Count() const { return count_; }                                 // number of visible texels
  int Count(const Box&) const;                                         // number of visible texels within a box
  const std::vector<std::uint8_t>& Texels() const { return texels_; }  // opacity of each texel; 255: fully visible
  Box LargestPatch(bool isThere) const;  // bounding box of the largest area that is visible, or wiped away

  Box changed;  // texels that have changed since the caller last reset this

 private:
  size_t Place(int x, int y) const { return size_t(y) * width_ + x; }

  // Sums over texels that aren't ignored. `left` is what remains to be painted or wiped, 255 for a whole texel;
  // `inside` is the number of texels.
  struct Sum {
    int left = 0, inside = 0;
    void operator+=(Sum other) { left += other.left, inside += other.inside; }
  };
  void SumUp(const Box&, int size, bool isThere, Sum*) const;  // writes one sum for every `size` columns
  struct Corners {
    float upperLeft = 0, upperRight = 0, lowerLeft = 0, lowerRight = 0;
    bool operator==(const Corners&) const = default;
  };
  void Dissolve(const Box&, Corners fractions, bool isThere);

  int width_ = 0, height_ = 0, inside_ = 0, count_ = 0;
  std::vector<std::uint8_t> texels_;
  std::vector<std::uint8_t> limits_;  // a texel is visible if its opacity is higher than this; 255: it is ignored
};

}  // namespace engine::inside
#endif
