// What the player sees at a point of the screen, where no collider tells it.
#ifndef ENGINE_TOUCH_SIGHT_H
#define ENGINE_TOUCH_SIGHT_H

#include "engine/node.h"

namespace engine::inside {

struct Object;

// The world's pictures there, topmost first, and those that are clear just there, too. What is wiped away or painted in
// isn't among them.
std::vector<Object*> PicturesAt(Vec screenPoint);

bool IsFaint(const Object&);  // it has been faded, or something above it

// It isn't clear there, nor cut off by a shape that it is seen within. That reads pixels: ask it of few.
bool IsSeenAt(Object&, Vec screenPoint);

}  // namespace engine::inside
#endif
