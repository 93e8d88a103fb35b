// What levels may tell a body in space, and ask it.
#include "engine/space/world.h"

namespace engine {

using inside::degree;
using inside::Lump;
using inside::ToBullet;
using inside::ToVec;

namespace {

constexpr float topSpin = 400 * degree;  // small things are so easy to turn that they would only flicker

template <class T> void Change(Lump& lump, T& field, T value) {
  if (std::exchange(field, value) != value) lump.TakeApart();
}

// Awake, and as the game has it now.
btRigidBody& Ready(Lump& lump) {
  lump.Update();
  lump.Wake();
  return lump.body;
}

}  // namespace

SpaceBody::SpaceBody() : lump_(std::make_unique<Lump>(this, *inside::Life::Of(this).object)) {
  SetType(FromScene("type", BodyType::Dynamic));
  SetMass(FromScene("mass", 1));
  SetGravityScale(FromScene("gravityScale", 1));
  SetDrag(FromScene("drag", 0), FromScene("spinDrag", 0.05));
  Freeze({.turn = FromScene("isUpright", false)});
  SetPiled(FromScene("isPiled", false));
}
SpaceBody::~SpaceBody() = default;
void SpaceBody::WhenDestroyed() { lump_->End(); }

void SpaceBody::TakeAfter(const Component& original) {
  const Lump& from = *static_cast<const SpaceBody&>(original).lump_;
  SetType(from.type);
  SetMass(from.mass);
  SetGravityScale(from.gravityScale);
  SetDrag(from.drag, from.spinDrag);
  Freeze(from.frozen);
  SetPiled(from.isPiled);
}

// ---- What it is like

void SpaceBody::SetType(BodyType type) {
  if (type != lump_->type) lump_->Stop();
  Change(*lump_, lump_->type, type);
}
BodyType SpaceBody::Type() const { return lump_->type; }

void SpaceBody::SetMass(float mass) { Change(*lump_, lump_->mass, mass); }
float SpaceBody::Mass() const {
  lump_->Update();
  return lump_->Mass();
}

void SpaceBody::SetGravityScale(float scale) { Change(*lump_, lump_->gravityScale, scale); }
void SpaceBody::SetDrag(float drag, float spinDrag) {
  Change(*lump_, lump_->drag, drag);
  Change(*lump_, lump_->spinDrag, spinDrag);
}
void SpaceBody::Freeze(Frozen frozen) { Change(*lump_, lump_->frozen, frozen); }
void SpaceBody::SetPiled(bool isPiled) { Change(*lump_, lump_->isPiled, isPiled); }

// ---- How it moves

Vec SpaceBody::Velocity() const { return ToVec(lump_->body.getLinearVelocity()); }
void SpaceBody::SetVelocity(Axes speed) {
  if (Type() == BodyType::Static) return;
  Vec now = Velocity();
  btVector3 wanted(speed.x.value_or(now.x), speed.y.value_or(now.y), speed.z.value_or(now.z));
  btRigidBody& body = Ready(*lump_);
  body.setLinearVelocity(wanted * body.getLinearFactor());
}

void SpaceBody::SetSpin(Vec spin) {
  if (Type() == BodyType::Static) return;
  btRigidBody& body = Ready(*lump_);
  body.setAngularVelocity(ToBullet(spin * degree) * body.getAngularFactor());
}

void SpaceBody::AddForce(Vec force, Vec point) {
  btRigidBody& body = Ready(*lump_);
  body.applyForce(ToBullet(force), ToBullet(point) - body.getCenterOfMassPosition());
}

void SpaceBody::AddImpulse(Vec impulse) { Ready(*lump_).applyCentralImpulse(ToBullet(impulse)); }
void SpaceBody::AddSpinImpulse(Vec impulse) {
  btRigidBody& body = Ready(*lump_);
  body.applyTorqueImpulse(ToBullet(impulse));
  if (float spin = body.getAngularVelocity().length(); spin > topSpin)
    body.setAngularVelocity(body.getAngularVelocity() * (topSpin / spin));
}
void SpaceBody::AddOwnSpinImpulse(Vec impulse) {
  AddSpinImpulse(ToVec(inside::PoseOf(lump_->thing.World()).getBasis() * ToBullet(impulse)));
}

void SpaceBody::Sleep() {
  lump_->Update();
  lump_->Sleep();
}
bool SpaceBody::IsAtRest() const { return !lump_->body.isActive(); }

COMPONENT(SpaceBody);

}  // namespace engine
