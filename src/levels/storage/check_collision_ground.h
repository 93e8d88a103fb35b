// Falling things that tell when they are down.
#ifndef LEVELS_STORAGE_CHECK_COLLISION_GROUND_H
#define LEVELS_STORAGE_CHECK_COLLISION_GROUND_H

#include "engine/body.h"
#include "game/level.h"

// Sends "Item_Success" once: when its thing meets what is tagged "Ground", or one that is down already, or comes to
// rest.
class CheckCollisionGround : public Component {
  void WhenMet(Ref<Collider> other) override;
  void WhileMet(Ref<Collider> other) override;
  void EveryPhysicsStep(Seconds) override;
  void Land();
  bool hasLanded_ = false;
};

#endif
