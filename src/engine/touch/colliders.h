// All colliders there are, and what happens when they meet.
#ifndef ENGINE_TOUCH_COLLIDERS_H
#define ENGINE_TOUCH_COLLIDERS_H

#include "engine/collider.h"

namespace engine::inside {

inline std::vector<Collider*> colliders;  // in no order
bool IsFelt(const Collider&);             // it is on, and so is its thing

}  // namespace engine::inside
#endif
