/*
 * Moves a piece down at constant speed by dragging its body to a stored position in each physics
 * step, until a launch or a hit clears startMove_ and leaves the body to gravity. Init has to come
 * first, as the steps do nothing without the body it fetches. It also starts the coroutine that
 * destroys the piece after it has passed.
 */
#include "puzzles/rise_up/block_collider.h"

#include "engine/camera.h"

namespace RiseUp {

constexpr float gravityWhenStruck = 0.5;

void BlockColliderScript::Init(float speed, bool useGravity) {
  moveSpeed_ = speed;
  useGravity_ = useGravity;
  originPos_ = object.Position();
  body_ = object.Get<Body>();
  if (isCanMoveObj_) body_->SetGravityScale(0);
  Run(GoWhenPassed());
}

void BlockColliderScript::ReviveGame() {
  if (object.Position().y < inSightY) object.Destroy();
}

void BlockColliderScript::EveryPhysicsStep(Seconds step) {
  if (!body_) return;
  if (object.Position().y < throw_.startMoveY) {
    if (isAriBoxObj_) return object.Destroy();
    if (isCanMoveObj_ && !std::exchange(isStartMoved_, true)) Release();
  }
  if (!startMove_) return;  // a released piece is moved only by the physics
  originPos_.y -= moveSpeed_ * step.count();
  body_->DragTo(originPos_);
}

void BlockColliderScript::Release() {
  startMove_ = false;
  body_->SetGravityScale(throw_.gravityScale);
  body_->AddImpulse(throw_.forceDirection * throw_.forceAmount);
  body_->AddTorque(throw_.torqueAmount);
}

void BlockColliderScript::WhenMet(Ref<Collider> other) {
  if (other->IsTrigger() || isCanMoveObj_ || !startMove_ || !useGravity_) return;
  startMove_ = useGravity_ = false;
  body_->SetGravityScale(gravityWhenStruck);
}

// A piece out of view at y 0 or higher may still be on its way down, so the wait starts again.
Sequence BlockColliderScript::GoWhenPassed() {
  do co_await GoneFromView(object);
  while (object.Position().y >= 0);
  object.Destroy();
}

COMPONENT(BlockColliderScript);

}  // namespace RiseUp
