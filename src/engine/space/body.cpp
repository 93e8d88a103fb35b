// The functions of Body3D.
#include "engine/space/world.h"

namespace engine {

using inside::BulletBody;
using inside::degree;
using inside::ToBullet;
using inside::ToVec;

namespace {

constexpr float topSpin = 400 * degree;  // limit in radians per second: small toys that turn faster seem to flicker

// Stores the value and takes the body out of the physics world only if it differs.
// BulletBody::Follow() later builds it again with all its properties, so several setters in a row
// cost one rebuild.
template <class T> void Change(BulletBody& bulletBody, T& field, T value) {
  if (std::exchange(field, value) != value) bulletBody.TakeApart();
}

// Returns the Bullet body, awake and up to date with the game's changes.
btRigidBody& Ready(BulletBody& bulletBody) {
  bulletBody.Update();
  // A settled body in a pile has mass 0 in Bullet, so an impulse wouldn't move it. Wake() gives it
  // its mass back.
  bulletBody.Wake();
  return bulletBody.body;
}

}  // namespace

Body3D::Body3D() : bulletBody_(std::make_unique<BulletBody>(this, *inside::ComponentState::Of(this).object)) {
  SetType(FromScene("type", BodyType::Dynamic));
  SetMass(FromScene("mass", 1));
  SetGravityScale(FromScene("gravityScale", 1));
  SetDrag(FromScene("drag", 0), FromScene("spinDrag", 0.05));
  Freeze({.turn = FromScene("isUpright", false)});
  SetPiled(FromScene("isPiled", false));
}
Body3D::~Body3D() = default;
void Body3D::WhenDestroyed() { bulletBody_->End(); }

void Body3D::CopyFrom(const Component& original) {
  const BulletBody& from = *static_cast<const Body3D&>(original).bulletBody_;
  SetType(from.type);
  SetMass(from.mass);
  SetGravityScale(from.gravityScale);
  SetDrag(from.drag, from.spinDrag);
  Freeze(from.frozen);
  SetPiled(from.isPiled);
}

// ---- Properties

void Body3D::SetType(BodyType type) {
  // The velocity outlives TakeApart() and Build(), so it must be cleared explicitly.
  if (type != bulletBody_->type) bulletBody_->Stop();
  Change(*bulletBody_, bulletBody_->type, type);
}
BodyType Body3D::Type() const { return bulletBody_->type; }

void Body3D::SetMass(float mass) { Change(*bulletBody_, bulletBody_->mass, mass); }
float Body3D::Mass() const {
  // The volume that replaces a mass of 0 is calculated when the body is built, so pending changes
  // come first. The result is 0 unless the body is dynamic.
  bulletBody_->Update();
  return bulletBody_->Mass();
}

void Body3D::SetGravityScale(float scale) { Change(*bulletBody_, bulletBody_->gravityScale, scale); }
// Build() turns drag into Bullet's damping with 1 - exp(-drag): 0.36 takes about 30% of the speed
// per second.
void Body3D::SetDrag(float drag, float spinDrag) {
  Change(*bulletBody_, bulletBody_->drag, drag);
  Change(*bulletBody_, bulletBody_->spinDrag, spinDrag);
}
void Body3D::Freeze(FrozenAxes frozen) { Change(*bulletBody_, bulletBody_->frozen, frozen); }
void Body3D::SetPiled(bool isPiled) { Change(*bulletBody_, bulletBody_->isPiled, isPiled); }

// ---- Motion

Vec Body3D::Velocity() const { return ToVec(bulletBody_->body.getLinearVelocity()); }
// Axes without a value keep their present speed: with only y = 5, a velocity of (2, -1, 0) becomes
// (2, 5, 0).
void Body3D::SetVelocity(Axes speed) {
  if (Type() == BodyType::Static) return;
  Vec now = Velocity();
  btVector3 wanted(speed.x.value_or(now.x), speed.y.value_or(now.y), speed.z.value_or(now.z));
  btRigidBody& body = Ready(*bulletBody_);
  // The factor is 0 on frozen axes, so they stay at rest.
  body.setLinearVelocity(wanted * body.getLinearFactor());
}

void Body3D::SetSpin(Vec spin) {
  if (Type() == BodyType::Static) return;
  btRigidBody& body = Ready(*bulletBody_);
  body.setAngularVelocity(ToBullet(spin * degree) * body.getAngularFactor());
}

void Body3D::AddForce(Vec force, Vec point) {
  btRigidBody& body = Ready(*bulletBody_);
  // Bullet expects the point relative to the centre of mass. A force that acts beside the centre
  // also turns the body.
  body.applyForce(ToBullet(force), ToBullet(point) - body.getCenterOfMassPosition());
}

void Body3D::AddImpulse(Vec impulse) { Ready(*bulletBody_).applyCentralImpulse(ToBullet(impulse)); }
void Body3D::AddSpinImpulse(Vec impulse) {
  btRigidBody& body = Ready(*bulletBody_);
  body.applyTorqueImpulse(ToBullet(impulse));
  // The limit applies to the whole spin, including what the body had before, and keeps its axis.
  // SetSpin() isn't limited.
  if (float spin = body.getAngularVelocity().length(); spin > topSpin)
    body.setAngularVelocity(body.getAngularVelocity() * (topSpin / spin));
}
void Body3D::AddOwnSpinImpulse(Vec impulse) {
  // PoseOf() contains only the rotation, so the node's scale doesn't change the strength of the
  // impulse.
  AddSpinImpulse(ToVec(inside::PoseOf(bulletBody_->node.World()).getBasis() * ToBullet(impulse)));
}

void Body3D::Sleep() {
  // Must come before Sleep(): if the update builds the body, it also makes it active again.
  bulletBody_->Update();
  bulletBody_->Sleep();
}
bool Body3D::IsAtRest() const { return !bulletBody_->body.isActive(); }

COMPONENT(Body3D);

}  // namespace engine
