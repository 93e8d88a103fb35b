// All colliders there are, and what happens when they meet.
#ifndef ENGINE_TOUCH_COLLIDERS_H
#define ENGINE_TOUCH_COLLIDERS_H

#include "engine/collider.h"

namespace engine::inside {

struct Object;

inline std::vector<Collider*> colliders;  // the flat ones, in no order
bool IsFelt(const Collider&);             // it is on, and so is its thing
bool IsOnScreen(const Collider&);         // screens lie before the world, not in it
bool IsAmong(const Collider&, const Only&);

// Colliders may reach further than what is seen. So this is the first hit whose picture is there, unless the very first
// one lies on that as on a ground; or else the very first one.
Node FirstSeen(const std::vector<Ref<Collider>>& hits, Vec screenPoint);

Rect PictureOf(const Object&);  // of the thing itself, in its own units; empty: it has none

}  // namespace engine::inside
#endif
