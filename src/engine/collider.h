// What a finger meets, and other colliders.
#ifndef ENGINE_COLLIDER_H
#define ENGINE_COLLIDER_H

#include "engine/component.h"

namespace engine {

class Collider : public Component {};

// As large as the picture unless it is told otherwise.
class BoxCollider : public Collider {
 public:
  void SetSize(Vec);
};

std::vector<Node> Pick(Vec screenPoint);  // whatever has a collider there, topmost first

}  // namespace engine
#endif
