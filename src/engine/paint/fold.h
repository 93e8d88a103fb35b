// A sheet of paper with one corner folded over.
#ifndef ENGINE_PAINT_FOLD_H
#define ENGINE_PAINT_FOLD_H

#include "engine/draw/cut.h"

namespace engine::inside {

// The corner lies on the point to which it was carried; the sheet is folded halfway between the two.
struct Fold {
  Vec corner, carriedTo;

  Vec Middle() const { return (corner + carriedTo) * 0.5f; }
  Vec Along() const;              // the fold, one unit; the part that was turned over came from its left
  float Before(Vec point) const;  // how far in front of the fold a point lies, on the side of the flap
  Vec Mirrored(Vec point) const;
};

struct Folded {
  draw::Shape lying, flap;  // either may be empty
};
Folded FoldSheet(const draw::Shape& sheet, const Fold&);

// What makes it paper: a soft shadow below the flap, a bright fold, and a back that is a little darker further away.
// `size`: of the sheet, which says how thick it looks
void DrawSheet(const draw::Paint&, const draw::Shape&, std::span<const draw::Mask>);
void DrawShadow(const draw::Shape& flap, const Fold&, draw::Texture, float size, std::span<const draw::Mask>);
void DrawRoundness(const draw::Shape& flap, const Fold&, draw::Texture, float size, std::span<const draw::Mask>);

}  // namespace engine::inside
#endif
