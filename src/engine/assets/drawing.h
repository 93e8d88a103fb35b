// What the build makes of a picture: its things, and the pages on which their shapes stand as pixels.
// The game never reads the vector art itself.
#ifndef ENGINE_ASSETS_DRAWING_H
#define ENGINE_ASSETS_DRAWING_H

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/values.h"

namespace engine {

// The shapes of one thing, cut out of the canvas.
struct DrawnSprite {
  std::string name;  // of the group that it was drawn for
  int page = 0;
  Rect pixels;               // on its page, from the page's upper left corner; the outermost ones are clear
  Vec pivot;                 // where the thing stands, in pixels from the sprite's lower left corner
  std::vector<Vec> outline;  // around what is seen, counter-clockwise, in pixels like the pivot; convex unless cut out
  int shrink = 1;            // a soft picture has so many times fewer pixels than the canvas, in each direction
};

// A named group. Parents come before their children, things behind before things in front.
struct DrawnThing {
  std::string name;  // none: shapes of its parent that lie in front of the parent's other children
  int parent = -1;   // its place in the list; -1: it stands at the top
  Vec position;      // in units, seen from its parent; the middle of the canvas is the origin
  int sprite = -1;   // -1: it has no shapes of its own
  bool isHidden = false;
};

struct Drawing {
  float pixelsPerUnit = 100;
  std::vector<DrawnThing> things;
  std::vector<DrawnSprite> sprites;  // of the things, and others that a thing may change to
  int pages = 0;
};

std::vector<std::uint8_t> Pack(const Drawing&);
bool Unpack(std::span<const std::uint8_t>, Drawing&);  // false: the bytes are broken, the drawing is left empty

// The pixels of a page: rows from the top, red, green, blue, alpha, colours already multiplied with alpha.
struct Page {
  int width = 0, height = 0;
  std::vector<std::uint8_t> pixels;
};
std::vector<std::uint8_t> Pack(const Page&);
// With `part`, from the page's upper left corner, only the pixels in there.
bool Unpack(std::span<const std::uint8_t>, Page&, std::optional<Rect> part = {});

// Unpacks some rows at a time: they stay in the processor's cache until they are passed on, which is much faster.
class PackedPage {
 public:
  explicit PackedPage(std::span<const std::uint8_t> bytes);  // they must stay where they are
  int Width() const { return width_; }
  int Height() const { return height_; }     // 0: the bytes are broken
  std::span<const std::uint8_t> NextRows();  // valid until the next call; none at the end, and if they are broken
  int SkipTo(int row);                       // which one comes next: this, or one that is packed together with it

 private:
  std::span<const std::uint8_t> TakePacked();

  std::vector<std::uint8_t> rows_;
  std::span<const std::uint8_t> left_;
  int width_ = 0, height_ = 0, done_ = 0;
};

}  // namespace engine
#endif
