#include "engine/bodies/solid.h"

namespace engine {

using inside::degree;
using inside::Flat;

Body::Body() : solid_(std::make_unique<inside::Solid>(*this, *inside::Life::Of(this).object)) {
  SetType(FromScene("type", BodyType::Dynamic));
  SetMass(FromScene("mass", 1));
  SetGravityScale(FromScene("gravityScale", 1));
  SetDrag(FromScene("drag", 0), FromScene("spinDrag", 0.05));
  Freeze({.turn = FromScene("isUpright", false)});
}
Body::~Body() = default;
void Body::WhenDestroyed() { solid_ = nullptr; }

void Body::CopyFrom(const Component& original) {
  const inside::Solid& from = *static_cast<const Body&>(original).solid_;
  SetType(from.type);
  SetMass(from.mass);
  SetGravityScale(from.gravityScale);
  SetDrag(from.drag, from.spinDrag);
  Freeze(from.frozen);
}

// ---- Properties

void Body::SetType(BodyType type) {
  solid_->type = type;
  solid_->SetBoxType();
}
BodyType Body::Type() const { return solid_->type; }

void Body::SetMass(float mass) {
  solid_->mass = mass;
  solid_->isWeighed = false;
}
float Body::Mass() const {
  solid_->Update();
  return solid_->body->GetMass();
}

void Body::SetGravityScale(float scale) {
  solid_->gravityScale = scale;
  solid_->body->SetGravityScale(scale);
  Wake();
}
void Body::SetDrag(float drag, float spinDrag) {
  solid_->drag = drag;
  solid_->spinDrag = spinDrag;
  solid_->body->SetLinearDamping(drag);
  solid_->body->SetAngularDamping(spinDrag);
}

void Body::Freeze(FrozenAxes frozen) {
  if (solid_->frozen == frozen) return;
  solid_->Follow();
  solid_->frozen = frozen;
  solid_->body->SetFixedRotation(frozen.turn);
  solid_->SetBoxType();
  solid_->Hold();
  Wake();
}

void Body::KeepWithin(std::optional<Rect> area) { solid_->fence = area; }

// ---- Motion

Vec Body::Velocity() const {
  b2Vec2 speed = solid_->body->GetLinearVelocity();
  return {speed.x, speed.y};
}
void Body::SetVelocity(Axes speed) {
  Vec now = Velocity();
  solid_->body->SetLinearVelocity({speed.x.value_or(now.x), speed.y.value_or(now.y)});
}
float Body::Spin() const { return solid_->body->GetAngularVelocity() / degree; }
void Body::SetSpin(float spin) { solid_->body->SetAngularVelocity(spin * degree); }

void Body::AddForce(Vec force) { solid_->body->ApplyForceToCenter(Flat(force), true); }
void Body::AddForce(Vec force, Vec point) {
  solid_->Update();
  solid_->body->ApplyForce(Flat(force), Flat(point), true);
}
void Body::AddTorque(float torque) { solid_->body->ApplyTorque(torque, true); }
void Body::AddImpulse(Vec impulse) {
  solid_->Update();
  solid_->body->ApplyLinearImpulseToCenter(Flat(impulse), true);
}
void Body::AddSpinImpulse(float impulse) {
  solid_->Update();
  solid_->body->ApplyAngularImpulse(impulse, true);
}

void Body::CarryTo(Vec point, float topSpeed) {
  solid_->goal = Flat(point);
  solid_->topSpeed = topSpeed;
}
void Body::TurnTo(float angle) { solid_->goalAngle = angle * degree; }

void Body::Wake() { solid_->body->SetAwake(true); }
bool Body::IsAtRest() const { return !solid_->body->IsAwake(); }

COMPONENT(Body);

}  // namespace engine
