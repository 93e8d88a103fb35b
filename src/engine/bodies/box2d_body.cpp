#include "engine/bodies/box2d_body.h"

#include <cmath>

namespace engine::inside {

void Box2DBody::Update() {
  Follow();
  FitAllColliders();
  Weigh();
}

// ---- Transforms

void Box2DBody::Follow() {
  const Affine& place = node.World();
  bool isOn = ComponentState::Of(&owner).IsAwake();
  if (isOn != body->IsEnabled()) {
    body->SetEnabled(isOn);
    body->SetLinearVelocity({0, 0});  // a body that is enabled again starts at rest
    body->SetAngularVelocity(0);
  }
  if (!isNew && place == seen) return;
  float angle = node.WorldAngles().z * degree;
  seen = place;
  at.Set(Flat(place.origin), angle);
  isMoved = true;

  // Kinematic bodies move to the node during the step, and push others aside. If the distance is too large, they jump.
  b2Vec2 way = at.p - body->GetPosition();
  float turn = std::remainder(angle - body->GetAngle(), 2 * b2_pi);
  if (!isNew && type == BodyType::Kinematic && way.Length() < b2_maxTranslation && std::abs(turn) < b2_maxRotation) {
    goal = at.p;
    goalAngle = angle;
    topSpeed = std::numeric_limits<float>::max();
    isFollowing = true;
    return;
  }
  // Keeps the number of whole turns of a body with a hinge, as the hinge's limits count them.
  body->SetTransform(at.p, body->GetJointList() ? body->GetAngle() + turn : angle);
  body->SetAwake(true);
  WakeNeighbours();
  if (std::exchange(rail, nullptr)) Hold();
  isNew = false;
}

void Box2DBody::WakeNeighbours() {
  for (b2ContactEdge* edge = body->GetContactList(); edge; edge = edge->next) edge->other->SetAwake(true);
}

void Box2DBody::Put(Vec place) {
  node.position.x = place.x;
  node.position.y = place.y;
  node.angles.z = place.z;
  node.Moved();
}

void Box2DBody::Place() {
  from = Where();
  at = body->GetTransform();
  float angle = body->GetAngle() / degree;
  if (!node.parent || node.parent->World().IsTranslation()) {
    Vec above = node.parent ? node.parent->World().origin : Vec();
    Put({at.p.x - above.x, at.p.y - above.y, angle});
  } else {
    Vec angles = node.WorldAngles();
    node.SetWorldPosition({at.p.x, at.p.y, node.World().origin.z});
    node.SetWorldAngles({angles.x, angles.y, angle});
  }
  seen = node.World();
  to = Where();
  isGliding = true;
}

// ---- Properties

void Box2DBody::SetBoxType() {
  bool isStuck = frozen.x && frozen.y && frozen.turn;
  body->SetType(type == BodyType::Static || isStuck ? b2_staticBody
                : type == BodyType::Kinematic       ? b2_kinematicBody
                                                    : b2_dynamicBody);
  isWeighed = false;
}

void Box2DBody::Weigh() {
  if (std::exchange(isWeighed, true)) return;
  body->ResetMassData();
  b2MassData data = body->GetFixtureList() ? b2MassData() : b2MassData{.mass = 1, .center = {0, 0}, .I = 1};
  if (body->GetFixtureList()) body->GetMassData(&data);
  float heavier = mass > 0 && data.mass > 0 ? mass / data.mass : 1;
  data.mass *= heavier;
  data.I *= heavier;
  body->SetMassData(&data);
}

void Box2DBody::Hold() {
  if (rail) world->box.DestroyJoint(std::exchange(rail, nullptr));
  if (frozen.x && frozen.y) {
    b2RevoluteJointDef point;
    point.Initialize(world->ground, body, body->GetPosition());
    point.collideConnected = true;
    rail = world->box.CreateJoint(&point);
  } else if (frozen.x || frozen.y) {
    b2WheelJointDef line;
    line.Initialize(world->ground, body, body->GetPosition(), frozen.x ? b2Vec2(0, 1) : b2Vec2(1, 0));
    line.collideConnected = true;
    rail = world->box.CreateJoint(&line);
  }
}

// ---- Physics step

void Box2DBody::BeforeStep(float step) {
  Weigh();
  if (goal || goalAngle) Carry(step);
  b2Vec2 way = step * body->GetLinearVelocity();
  if (type == BodyType::Dynamic) body->SetBullet(way.LengthSquared() > thinness * thinness);
  wasAwake = body->IsAwake();
  isMoved = false;
}

void Box2DBody::AfterStep() {
  isGliding = false;
  if (goal || goalAngle) EndCarrying();
  if (std::exchange(isFollowing, false) || type == BodyType::Static || !body->IsEnabled()) return;
  if (!wasAwake && !body->IsAwake()) return;
  // A parent has moved the node: the body follows in the next step.
  if (type == BodyType::Kinematic && node.World() != seen) return;
  if (fence && type == BodyType::Dynamic && body->GetFixtureList()) StopAtFence();
  Place();
}

// Keeps the body within its fence. A body that was already outside isn't pulled in, but can't get further out.
void Box2DBody::StopAtFence() {
  b2Vec2 lowest = b2Min(at.p, {fence->x, fence->y});
  b2Vec2 highest = b2Max(at.p, {fence->x + fence->width, fence->y + fence->height});
  b2Vec2 reached = body->GetPosition(), allowed = b2Clamp(reached, lowest, highest);
  if (allowed == reached) return;
  b2Vec2 speed = body->GetLinearVelocity();
  body->SetTransform(allowed, body->GetAngle());
  body->SetLinearVelocity({allowed.x == reached.x ? speed.x : 0, allowed.y == reached.y ? speed.y : 0});
}

void Box2DBody::Carry(float step) {
  ownSpeed = body->GetLinearVelocity();
  ownSpin = body->GetAngularVelocity();
  b2Vec2 carriedSpeed = ownSpeed;
  float carriedSpin = ownSpin;
  if (goalAngle) carriedSpin = std::remainder(*goalAngle - body->GetAngle(), 2 * b2_pi) / step;
  if (goal) {  // `goal` is for the origin, but the velocity is that of the centre of mass
    b2Rot turned(body->GetAngle() + carriedSpin * step);
    b2Vec2 way = *goal + b2Mul(turned, body->GetLocalCenter()) - body->GetWorldCenter();
    float speed = way.Length() / step;
    carriedSpeed = (std::min(speed, topSpeed) / std::max(speed, b2_epsilon) / step) * way;
  }
  body->SetAwake(true);
  body->SetLinearVelocity(carriedSpeed);
  body->SetAngularVelocity(carriedSpin);
  if (goal) body->SetGravityScale(0);
  if (goal) body->SetLinearDamping(0);
  if (goalAngle) body->SetAngularDamping(0);
}

// A dynamic body stops when it is no longer carried. Otherwise, sliding along a slanted wall would end as a throw.
void Box2DBody::EndCarrying() {
  if (type == BodyType::Dynamic) {
    if (goal) body->SetLinearVelocity({0, 0});
    if (goalAngle) body->SetAngularVelocity(0);
  } else {
    body->SetLinearVelocity(ownSpeed);
    body->SetAngularVelocity(ownSpin);
  }
  body->SetGravityScale(gravityScale);
  body->SetLinearDamping(drag);
  body->SetAngularDamping(spinDrag);
  goal.reset();
  goalAngle.reset();
}

}  // namespace engine::inside
