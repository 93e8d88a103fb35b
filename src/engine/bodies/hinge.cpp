#include "engine/bodies/bodies.h"
#include "engine/bodies/box2d_body.h"

namespace engine {

using inside::degree;

Hinge::Hinge() : joint_(std::make_unique<inside::Box2DJoint>()) {
  std::string to = FromScene("to", "");
  joint_->to = to;
  if (Vec limits = FromScene("limits", Vec()); limits != Vec()) SetLimits(limits.x, limits.y);
  SetMotor(FromScene("speed", 0), FromScene("torque", 0));
}
Hinge::~Hinge() = default;
void Hinge::WhenDestroyed() { Disconnect(); }

void Hinge::CopyFrom(const Component& original) {
  const inside::Box2DJoint& from = *static_cast<const Hinge&>(original).joint_;
  joint_->lowest = from.lowest, joint_->highest = from.highest, joint_->hasLimits = from.hasLimits;
  joint_->speed = from.speed, joint_->torque = from.torque, joint_->to = from.to;
}

// Connects to the nearest node with this name, so that each copy of a machine is connected to its own parts.
void Hinge::BeforeFirstFrame() {
  const std::string& name = joint_->to;
  if (joint_->joint || name.empty()) return;
  for (Node above = object; above; above = above.Parent()) {
    Node other = above.Name() == name ? above : above.Child(name);
    if (Ref<Body> body = other.Get<Body>()) return Connect(body);
  }
  LogError(object.Name() + " has a hinge to " + name + ", which has no body");
}

void Hinge::Connect(Ref<Body> to) { Connect(to, to ? to.ToLocal(object.Position()) : object.Position()); }

void Hinge::Connect(Ref<Body> to, Vec anchor) {
  Disconnect();
  inside::Object* mine = inside::NearestBody(inside::Object::Of(object));
  inside::Object* other = inside::Object::Of(to);
  if (!mine && !other) return LogError(object.Name() + " has a hinge, but no body");
  for (inside::Object* node : {mine, other})
    if (node) node->box2dBody->Follow();
  auto bodyOf = [](inside::Object* node) { return node ? node->box2dBody->body : inside::world->ground; };
  b2RevoluteJointDef made;
  made.bodyA = bodyOf(other);
  made.bodyB = bodyOf(mine);
  made.localAnchorA = made.bodyA->GetLocalPoint(inside::Flat(to ? to.ToWorld(anchor) : anchor));
  made.localAnchorB = made.bodyB->GetLocalPoint(inside::Flat(object.Position()));
  made.referenceAngle = made.bodyB->GetAngle() - made.bodyA->GetAngle();
  made.collideConnected = !mine || !other;  // a body connected to the ground must still collide with the floor
  made.userData.pointer = reinterpret_cast<std::uintptr_t>(joint_.get());
  joint_->joint = static_cast<b2RevoluteJoint*>(inside::world->box.CreateJoint(&made));
  joint_->other = to;
  joint_->Set();
}

void Hinge::Disconnect() {
  if (joint_->joint) inside::world->box.DestroyJoint(std::exchange(joint_->joint, nullptr));
  joint_->other = nullptr;
}

Ref<Body> Hinge::ConnectedBody() const { return joint_->joint ? joint_->other : nullptr; }
Vec Hinge::ConnectedAnchor() const {
  if (!joint_->joint) return {};
  b2Vec2 point = joint_->joint->GetAnchorA();
  Vec place(point.x, point.y);
  return joint_->other ? joint_->other.ToLocal(place) : place;
}

void Hinge::SetLimits(float lowest, float highest) {
  joint_->hasLimits = true;
  joint_->lowest = lowest * degree;
  joint_->highest = highest * degree;
  joint_->Set();
}
void Hinge::SetMotor(float speed, float greatestTorque) {
  joint_->speed = speed * degree;
  joint_->torque = greatestTorque;
  joint_->Set();
}

void inside::Box2DJoint::Set() {
  if (!joint) return;
  joint->SetLimits(lowest, highest);
  joint->EnableLimit(hasLimits);
  joint->SetMaxMotorTorque(torque);
  joint->SetMotorSpeed(speed);
  joint->EnableMotor(torque > 0);
}

COMPONENT(Hinge);

}  // namespace engine
