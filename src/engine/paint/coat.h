// How much of a picture is there, texel by texel: painted and counted in memory, exactly, with or without a display.
#ifndef ENGINE_PAINT_COAT_H
#define ENGINE_PAINT_COAT_H

#include <cstdint>
#include <vector>

#include "engine/values.h"

namespace engine::inside {

// From where a brush was to where it is, in the world. Its edge fades from `hardness` on, a share of the radius.
struct Stroke {
  Vec from, to;
  float radius = 0.5f;
  float hardness = 0.5f;
  float press = 1;  // so much is done wherever it touches,
  float rub = 0;    // and so much of the rest on top of that
};

// Where the texels lie in the world: the upper left corner, and the way to the next one to the right and below.
struct Lattice {
  Vec corner, right, down;
};

struct Box {  // of texels; the second corner is outside
  int left = 0, top = 0, right = 0, bottom = 0;
  bool IsEmpty() const { return left >= right || top >= bottom; }
  int Area() const { return IsEmpty() ? 0 : (right - left) * (bottom - top); }
  void Add(const Box&);
};

// Alpha of a picture at each texel, and from where on a texel counts.
struct Shape {
  int width = 0, height = 0;
  std::vector<std::uint8_t> alpha;  // rows from the top
  int threshold = 128;              // it counts as there when its alpha is at least so much,
  int inside = 128;                 // and only where the picture's own is at least this
};

class Coat {
 public:
  explicit Coat(const Shape&);

  // They bring what is touched closer to being there, or to being gone.
  void Fill(bool isThere);
  void Paint(const Stroke&, const Lattice&, bool isThere);
  void Print(const Shape& stamp, const Lattice& stampAt, const Lattice&, bool isThere);
  void DissolveCrumbs(const Box&, int width, bool isThere);  // where little is left in a square so wide
  Box Around(Vec world, float radius, const Lattice&) const;

  Box All() const { return {0, 0, width_, height_}; }
  int Width() const { return width_; }
  int Height() const { return height_; }
  int Inside() const { return inside_; }
  int Count() const { return count_; }                                 // texels that are there
  int Count(const Box&) const;                                         // the same of a part
  const std::vector<std::uint8_t>& Texels() const { return texels_; }  // 255: all of it is there
  Box LargestPatch(bool isThere) const;                                // of what is there, or gone

  Box changed;  // since somebody last emptied this

 private:
  size_t Place(int x, int y) const { return size_t(y) * width_ + x; }

  // Of what counts: how much is still to be brought there or wiped off, 255 a texel, and how many texels there are
  struct Sum {
    int left = 0, inside = 0;
    void operator+=(Sum other) { left += other.left, inside += other.inside; }
  };
  void SumUp(const Box&, int size, bool isThere, Sum*) const;  // one sum for every `size` columns
  struct Corners {
    float upperLeft = 0, upperRight = 0, lowerLeft = 0, lowerRight = 0;
    bool operator==(const Corners&) const = default;
  };
  void Dissolve(const Box&, Corners shares, bool isThere);

  int width_ = 0, height_ = 0, inside_ = 0, count_ = 0;
  std::vector<std::uint8_t> texels_;
  std::vector<std::uint8_t> limits_;  // a texel counts while it is above; 255: it never counts
};

}  // namespace engine::inside
#endif
