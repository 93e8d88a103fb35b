// Flat shapes: what is in them, whether two touch, and where something that moves meets them.
#ifndef ENGINE_TOUCH_OUTLINE_H
#define ENGINE_TOUCH_OUTLINE_H

#include "engine/collider.h"

namespace engine::inside {

// With all that is so near to it
Rect BoundsOf(const Outline&, float beyond = 0);
bool Contains(const Outline&, Vec point, float beyond = 0);

bool Touch(const Outline&, const Outline&);

struct Meeting {
  float share = 0;  // of the way, from 0 to 1
  Vec normal;       // of the shape, against the way
};
std::optional<Meeting> Meet(const Outline&, Vec from, Vec way, float radius);  // of a ball that flies there

}  // namespace engine::inside
#endif
