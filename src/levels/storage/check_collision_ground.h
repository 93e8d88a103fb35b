// Reports when a falling object has landed.
#ifndef LEVELS_STORAGE_CHECK_COLLISION_GROUND_H
#define LEVELS_STORAGE_CHECK_COLLISION_GROUND_H

#include "engine/body.h"
#include "game/level.h"

// Sends "Item_Success" once: when the object touches a collider tagged "Ground" or an object that has landed, or when
// it comes to rest.
class CheckCollisionGround : public Component {
  void WhenMet(Ref<Collider> other) override;
  void WhileMet(Ref<Collider> other) override;
  void EveryPhysicsStep(Seconds) override;
  void Land();
  bool hasLanded_ = false;
};

#endif
