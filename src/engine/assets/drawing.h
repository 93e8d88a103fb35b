// A drawing as the build prepares it for the game: its nodes, and atlas pages with their rendered shapes.
#ifndef ENGINE_ASSETS_DRAWING_H
#define ENGINE_ASSETS_DRAWING_H

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/values.h"

namespace engine {

// The rendered shapes of one node, cut out of the canvas.
struct DrawnSprite {
  std::string name;  // name of the group that it was drawn for
  int page = 0;
  Rect pixels;  // on its atlas page, from the upper left corner; the pixels at the edges are transparent
  Vec pivot;    // the node's origin, in pixels from the sprite's lower left corner
  // Corners around the visible part, counter-clockwise, in pixels like the pivot. The outline is convex, except for
  // pieces cut from a drawing.
  std::vector<Vec> outline;
  int shrink = 1;  // a blurred sprite is stored with a resolution reduced by this factor
};

// A named group, which becomes a node. Nodes are listed from back to front, and parents before their children.
struct DrawnNode {
  std::string name;  // empty if the node only holds shapes of its parent that lie in front of other children
  int parent = -1;   // index in the list; -1: it has no parent
  Vec position;      // relative to the parent, in units; the origin of the canvas is its middle
  int sprite = -1;   // index of its sprite; -1: it has no shapes of its own
  bool isHidden = false;
};

struct Drawing {
  float pixelsPerUnit = 100;
  std::vector<DrawnNode> nodes;
  std::vector<DrawnSprite> sprites;  // the nodes' own sprites, and others that a node can change to
  int pages = 0;
};

std::vector<std::uint8_t> Pack(const Drawing&);
bool Unpack(std::span<const std::uint8_t>, Drawing&);  // false: the bytes are broken, and the drawing is empty

// The pixels of an atlas page: RGBA with premultiplied alpha; rows start at the top.
struct Page {
  int width = 0, height = 0;
  std::vector<std::uint8_t> pixels;
};
std::vector<std::uint8_t> Pack(const Page&);
// With `part`, unpacks only these pixels, measured from the page's upper left corner.
bool Unpack(std::span<const std::uint8_t>, Page&, std::optional<Rect> part = {});

// Unpacks a page some rows at a time. This is much faster than unpacking the whole page first, as the rows are still in
// the processor's cache when they are used.
class PackedPage {
 public:
  explicit PackedPage(std::span<const std::uint8_t> bytes);  // `bytes` must stay in memory
  int Width() const { return width_; }
  int Height() const { return height_; }     // 0 if the header is broken
  std::span<const std::uint8_t> NextRows();  // valid until the next call; empty at the end, and if the bytes are broken
  // Skips rows that aren't needed; returns the row at which NextRows continues, which may be a little before `row`.
  int SkipTo(int row);

 private:
  std::span<const std::uint8_t> TakePacked();

  std::vector<std::uint8_t> rows_;
  std::span<const std::uint8_t> left_;
  int width_ = 0, height_ = 0, done_ = 0;
};

}  // namespace engine
#endif
