#include "levels/storage/check_collision_ground.h"

#include "engine/messages.h"

void CheckCollisionGround::WhenMet(Ref<Collider> other) {
  if (other.Tag() == "Ground") Land();
}

void CheckCollisionGround::WhileMet(Ref<Collider> other) {
  Ref<CheckCollisionGround> below = other.Get<CheckCollisionGround>();
  if (below && below->hasLanded_) Land();
}

void CheckCollisionGround::EveryPhysicsStep(Seconds) {
  Ref<Body> body = object.Get<Body>();
  if (body && body->IsAtRest()) Land();
}

void CheckCollisionGround::Land() {
  if (!std::exchange(hasLanded_, true)) Send("Item_Success");
}
COMPONENT(CheckCollisionGround);
