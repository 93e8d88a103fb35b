// The list of all 2D colliders, and helpers for hit tests and contacts.
#ifndef ENGINE_TOUCH_COLLIDERS_H
#define ENGINE_TOUCH_COLLIDERS_H

#include "engine/collider.h"

namespace engine::inside {

struct Object;

inline std::vector<Collider*> colliders;  // in no particular order
bool IsFelt(const Collider&);             // whether the collider is enabled, and its node visible
bool IsOnScreen(const Collider&);         // whether it belongs to a screen of the UI, not to the level
bool IsAmong(const Collider&, const HitFilter&);

// Bounds of the node's image or, without one, of what its components draw, in local space
Rect PictureOf(const Object&);

}  // namespace engine::inside
#endif
