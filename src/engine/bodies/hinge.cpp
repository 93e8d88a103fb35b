#include "engine/bodies/bodies.h"
#include "engine/bodies/solid.h"

namespace engine {

using inside::degree;

Hinge::Hinge() : pin_(std::make_unique<inside::Pin>()) {
  std::string to = FromScene("to", "");
  pin_->to = to;
  if (Vec limits = FromScene("limits", Vec()); limits != Vec()) SetLimits(limits.x, limits.y);
  SetMotor(FromScene("speed", 0), FromScene("torque", 0));
}
Hinge::~Hinge() = default;
void Hinge::WhenDestroyed() { Disconnect(); }

void Hinge::CopyFrom(const Component& original) {
  const inside::Pin& from = *static_cast<const Hinge&>(original).pin_;
  pin_->lowest = from.lowest, pin_->highest = from.highest, pin_->hasLimits = from.hasLimits;
  pin_->speed = from.speed, pin_->torque = from.torque, pin_->to = from.to;
}

// Connects to the nearest node with this name, so that each copy of a machine is connected to its own parts.
void Hinge::BeforeFirstFrame() {
  const std::string& name = pin_->to;
  if (pin_->joint || name.empty()) return;
  for (Node above = object; above; above = above.Parent()) {
    Node other = above.Name() == name ? above : above.Child(name);
    if (Ref<Body> body = other.Get<Body>()) return Connect(body);
  }
  LogError(object.Name() + " has a hinge to " + name + ", which has no body");
}

void Hinge::Connect(Ref<Body> to) { Connect(to, to ? to.ToLocal(object.Position()) : object.Position()); }

void Hinge::Connect(Ref<Body> to, Vec anchor) {
  Disconnect();
  inside::Object* mine = inside::WithBody(inside::Object::Of(object));
  inside::Object* other = inside::Object::Of(to);
  if (!mine && !other) return LogError(object.Name() + " has a hinge, but no body");
  for (inside::Object* thing : {mine, other})
    if (thing) thing->solid->Follow();
  auto bodyOf = [](inside::Object* thing) { return thing ? thing->solid->body : inside::world->ground; };
  b2RevoluteJointDef made;
  made.bodyA = bodyOf(other);
  made.bodyB = bodyOf(mine);
  made.localAnchorA = made.bodyA->GetLocalPoint(inside::Flat(to ? to.ToWorld(anchor) : anchor));
  made.localAnchorB = made.bodyB->GetLocalPoint(inside::Flat(object.Position()));
  made.referenceAngle = made.bodyB->GetAngle() - made.bodyA->GetAngle();
  made.collideConnected = !mine || !other;  // a body connected to the ground must still collide with the floor
  made.userData.pointer = reinterpret_cast<std::uintptr_t>(pin_.get());
  pin_->joint = static_cast<b2RevoluteJoint*>(inside::world->box.CreateJoint(&made));
  pin_->other = to;
  pin_->Set();
}

void Hinge::Disconnect() {
  if (pin_->joint) inside::world->box.DestroyJoint(std::exchange(pin_->joint, nullptr));
  pin_->other = nullptr;
}

Ref<Body> Hinge::ConnectedBody() const { return pin_->joint ? pin_->other : nullptr; }
Vec Hinge::ConnectedAnchor() const {
  if (!pin_->joint) return {};
  b2Vec2 point = pin_->joint->GetAnchorA();
  Vec place(point.x, point.y);
  return pin_->other ? pin_->other.ToLocal(place) : place;
}

void Hinge::SetLimits(float lowest, float highest) {
  pin_->hasLimits = true;
  pin_->lowest = lowest * degree;
  pin_->highest = highest * degree;
  pin_->Set();
}
void Hinge::SetMotor(float speed, float greatestTorque) {
  pin_->speed = speed * degree;
  pin_->torque = greatestTorque;
  pin_->Set();
}

void inside::Pin::Set() {
  if (!joint) return;
  joint->SetLimits(lowest, highest);
  joint->EnableLimit(hasLimits);
  joint->SetMaxMotorTorque(torque);
  joint->SetMotorSpeed(speed);
  joint->EnableMotor(torque > 0);
}

COMPONENT(Hinge);

}  // namespace engine
