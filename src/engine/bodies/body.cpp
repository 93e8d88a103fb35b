/*
 * Passes the settings and motion of a Body on to its Box2DBody and to Box2D. Box2DBody keeps its
 * own copy of the settings, from which gravity and damping are restored after a drag has suspended
 * them. A new mass is only noted, and applied by Update or the next step. Angles are in degrees
 * here and in radians in Box2D.
 */
#include "engine/bodies/box2d_body.h"

namespace engine {

using inside::degree;
using inside::Flat;

Body::Body() : box2dBody_(std::make_unique<inside::Box2DBody>(*this, *inside::ComponentState::Of(this).object)) {
  SetType(FromScene("type", BodyType::Dynamic));
  SetMass(FromScene("mass", 1));
  SetGravityScale(FromScene("gravityScale", 1));
  SetDrag(FromScene("drag", 0), FromScene("spinDrag", 0.05));
  Freeze({.turn = FromScene("isUpright", false)});
}
Body::~Body() = default;
// The other methods use box2dBody_ unchecked, so they must not be called after this.
void Body::WhenDestroyed() { box2dBody_ = nullptr; }

void Body::CopyFrom(const Component& original) {
  const inside::Box2DBody& from = *static_cast<const Body&>(original).box2dBody_;
  SetType(from.type);
  // Copies the setting, not Mass(), which would turn a 0 into the calculated mass.
  SetMass(from.mass);
  SetGravityScale(from.gravityScale);
  SetDrag(from.drag, from.spinDrag);
  Freeze(from.frozen);
}

// ---- Properties

void Body::SetType(BodyType type) {
  box2dBody_->type = type;
  box2dBody_->SetBoxType();
}
BodyType Body::Type() const { return box2dBody_->type; }

// With 0 or less, the mass follows from the shape at density 1: a box of 2 by 3 weighs 6. A
// setting of 12 then doubles its mass and inertia.
void Body::SetMass(float mass) {
  box2dBody_->mass = mass;
  box2dBody_->isWeighed = false;
}
float Body::Mass() const {
  // The mass depends on the fixtures, so they must be fitted first.
  box2dBody_->Update();
  return box2dBody_->body->GetMass();
}

void Body::SetGravityScale(float scale) {
  box2dBody_->gravityScale = scale;
  box2dBody_->body->SetGravityScale(scale);
  Wake();
}
void Body::SetDrag(float drag, float spinDrag) {
  box2dBody_->drag = drag;
  box2dBody_->spinDrag = spinDrag;
  box2dBody_->body->SetLinearDamping(drag);
  box2dBody_->body->SetAngularDamping(spinDrag);
}

void Body::Freeze(FrozenAxes frozen) {
  if (box2dBody_->frozen == frozen) return;
  // The joint made by Hold is anchored where the body is, so the body must first catch up with its
  // node.
  box2dBody_->Follow();
  box2dBody_->frozen = frozen;
  box2dBody_->body->SetFixedRotation(frozen.turn);
  box2dBody_->SetBoxType();
  box2dBody_->Hold();
  Wake();
}

void Body::KeepWithin(std::optional<Rect> area) { box2dBody_->fence = area; }

// ---- Motion

Vec Body::Velocity() const {
  b2Vec2 speed = box2dBody_->body->GetLinearVelocity();
  return {speed.x, speed.y};
}
void Body::SetVelocity(Axes speed) {
  Vec now = Velocity();
  box2dBody_->body->SetLinearVelocity({speed.x.value_or(now.x), speed.y.value_or(now.y)});
}
float Body::Spin() const { return box2dBody_->body->GetAngularVelocity() / degree; }
void Body::SetSpin(float spin) { box2dBody_->body->SetAngularVelocity(spin * degree); }

void Body::AddForce(Vec force) { box2dBody_->body->ApplyForceToCenter(Flat(force), true); }
void Body::AddForce(Vec force, Vec point) {
  box2dBody_->Update();
  box2dBody_->body->ApplyForce(Flat(force), Flat(point), true);
}
void Body::AddTorque(float torque) { box2dBody_->body->ApplyTorque(torque, true); }
void Body::AddImpulse(Vec impulse) {
  // An impulse changes the velocity at once, so the mass must be current. A central force waits
  // for the step.
  box2dBody_->Update();
  box2dBody_->body->ApplyLinearImpulseToCenter(Flat(impulse), true);
}
void Body::AddSpinImpulse(float impulse) {
  box2dBody_->Update();
  box2dBody_->body->ApplyAngularImpulse(impulse, true);
}

void Body::DragTo(Vec point, float topSpeed) {
  // Lasts for one step, as EndCarrying clears the goal; a longer drag needs a call before each
  // step.
  box2dBody_->goal = Flat(point);
  box2dBody_->topSpeed = topSpeed;
}
void Body::DragToAngle(float angle) { box2dBody_->goalAngle = angle * degree; }

void Body::Wake() { box2dBody_->body->SetAwake(true); }
bool Body::IsAtRest() const { return !box2dBody_->body->IsAwake(); }

COMPONENT(Body);

}  // namespace engine
