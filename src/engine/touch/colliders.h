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

Rect PictureOf(const Object&);  // bounds of the node's own image, in local space; empty without an image

}  // namespace engine::inside
#endif
