// All colliders there are, and what happens when they meet.
#ifndef ENGINE_TOUCH_COLLIDERS_H
#define ENGINE_TOUCH_COLLIDERS_H

#include "engine/collider.h"

namespace engine::inside {

struct Object;

inline std::vector<Collider*> colliders;  // the flat ones, in no order
bool IsFelt(const Collider&);             // it is on, and so is its thing
bool IsOnScreen(const Collider&);         // screens lie before the world, not in it
bool IsAmong(const Collider&, const HitFilter&);

Rect PictureOf(const Object&);  // of the thing itself, in its own units; empty: it has none

}  // namespace engine::inside
#endif
