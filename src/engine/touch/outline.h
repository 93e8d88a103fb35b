// Geometry of 2D shapes: whether they contain a point or overlap, and where a moving ball hits them.
#ifndef ENGINE_TOUCH_OUTLINE_H
#define ENGINE_TOUCH_OUTLINE_H

#include "engine/collider.h"

namespace engine::inside {

// `beyond` enlarges the shape by that distance on all sides.
Rect BoundsOf(const Outline&, float beyond = 0);
bool Contains(const Outline&, Vec point, float beyond = 0);

bool Touch(const Outline&, const Outline&);

struct Meeting {
  float fraction = 0;  // fraction of the path until the hit, from 0 to 1
  Vec normal;          // surface normal of the shape, pointing against the movement
};
// Where a ball that moves from `from` by `way` first hits the shape, if it does
std::optional<Meeting> Meet(const Outline&, Vec from, Vec way, float radius);

}  // namespace engine::inside
#endif
