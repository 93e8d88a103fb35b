// Components that are seen: lines, words, sparks, what is painted or folded.
#ifndef ENGINE_DRAW_DRAWABLE_H
#define ENGINE_DRAW_DRAWABLE_H

#include <span>

#include "engine/component.h"
#include "engine/draw/gpu.h"

namespace engine {

// How its thing is to be seen.
struct DrawStyle {
  Color color;                        // the thing's own, with the alpha of all above it
  Color veil{1, 1, 1, 0};             // laid over it
  bool isGreyed = false;              // out of use
  std::span<const draw::Mask> masks;  // it is seen only within these
};

// It is drawn at its thing's place in the order, in front of the thing's own picture.
class Drawable : public Component {
 public:
  Drawable();

  virtual void Draw(const DrawStyle&) = 0;                // in world units
  virtual Rect Area() const { return {}; }                // around it, in units of its thing
  virtual bool ReplacesPicture() const { return false; }  // then the thing's own picture is not drawn
};

}  // namespace engine
#endif
