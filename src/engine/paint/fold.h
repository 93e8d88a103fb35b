// Geometry and drawing of a sheet of paper with one corner folded over.
#ifndef ENGINE_PAINT_FOLD_H
#define ENGINE_PAINT_FOLD_H

#include "engine/draw/cut.h"

namespace engine::inside {

// `corner` has been moved to `carriedTo`, so the fold line is halfway between the two.
struct Fold {
  Vec corner, carriedTo;

  Vec Middle() const { return (corner + carriedTo) * 0.5f; }
  Vec Along() const;  // unit vector along the fold line; the flap was to the left of the line before folding
  float Before(Vec point) const;  // distance from the fold line; positive on the side where the flap lies now
  Vec Mirrored(Vec point) const;
};

struct Folded {
  draw::Shape lying, flap;  // the part that stays, and the folded part; either may be empty
};
Folded FoldSheet(const draw::Shape& sheet, const Fold&);

// DrawSheet draws the flat part or the flap, DrawShadow the flap's soft shadow, and DrawRoundness the light and shade
// that make it look round. `size` is that of the sheet; the effects grow with it.
void DrawSheet(const draw::Paint&, const draw::Shape&, std::span<const draw::Mask>);
void DrawShadow(const draw::Shape& flap, const Fold&, draw::Texture, float size, std::span<const draw::Mask>);
void DrawRoundness(const draw::Shape& flap, const Fold&, draw::Texture, float size, std::span<const draw::Mask>);

}  // namespace engine::inside
#endif
