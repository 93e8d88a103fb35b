// The base class of components that draw something: lines, text, particles, wiped or folded images.
#ifndef ENGINE_DRAW_DRAWABLE_H
#define ENGINE_DRAW_DRAWABLE_H

#include <span>

#include "engine/component.h"
#include "engine/draw/gpu.h"

namespace engine {

// How a node's components must draw it.
struct DrawStyle {
  Color color;                        // the node's colour, with the alpha of all parents multiplied in
  Color veil{1, 1, 1, 0};             // a colour that is blended over the drawing
  bool isGreyed = false;              // drawn as disabled
  std::span<const draw::Mask> masks;  // restrict the visible area
};

// Drawn at its node's place in the draw order, in front of the node's own image.
class Drawable : public Component {
 public:
  Drawable();

  virtual void Draw(const DrawStyle&) = 0;                // must draw in world space
  virtual Rect Area() const { return {}; }                // bounding box in local space; empty if unknown
  virtual bool ReplacesPicture() const { return false; }  // true: the node's own image isn't drawn
};

}  // namespace engine
#endif
