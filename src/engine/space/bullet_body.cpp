// Keeps a node and its Bullet body together: if one has moved, the other follows.
#include <cmath>

#include "engine/bodies/bodies.h"
#include "engine/space/world.h"

namespace engine::inside {

namespace {

constexpr float gravity = 9.81f;
constexpr float longestPush = 2;  // in units per step; a kinematic body that moves further jumps, and pushes nothing
constexpr float shift = 0.08f;    // in units; a body that has moved this far may no longer support others
// Minimum of `reach`. With less, a body that grows from zero would divide each physics step into many parts.
constexpr float leastReach = 0.05f;
const btVector3 zero(0, 0, 0);

// Limits in units and radians per second. A body that stays below both for a while falls asleep.
struct Calm {
  float speed, spin;
};
constexpr Calm calmAlone{0.08f, 0.15f}, calmInPile{0.8f, 2};
// Seconds below the limits after which a body in a pile falls asleep. A thrown body isn't that slow for so long, even
// at its highest point.
constexpr float calmInPileFor = 0.2f;

Extent ExtentOf(const btRigidBody& body) {
  return {body.getBroadphaseHandle()->m_aabbMin, body.getBroadphaseHandle()->m_aabbMax};
}

template <class F> void ForAllWithin(Extent box, F f) {
  struct Visitor : btBroadphaseAabbCallback {
    explicit Visitor(F& f) : f(f) {}
    bool process(const btBroadphaseProxy* found) override {
      f(*static_cast<BulletBody*>(static_cast<btCollisionObject*>(found->m_clientObject)->getUserPointer()));
      return true;
    }
    F& f;
  } visitor(f);
  space->getBroadphase()->aabbTest(box.low, box.high, visitor);
}

}  // namespace

BulletBody::BulletBody(Body3D* owner, Object& node) : owner(owner), node(node), body(0, nullptr, nullptr) {
  body.setCollisionShape(&noShape_);
  body.setUserPointer(this);
  body.setFlags(body.getFlags() | BT_DISABLE_WORLD_GRAVITY);
  if (owner) node.bulletBody = this;
  Space::Enter().bulletBodies.push_back(this);
}

void BulletBody::End() {
  if (isGone_) return;
  while (!bulletShapes.empty()) bulletShapes.back()->Leave();
  TakeApart();
  isGone_ = true;
  if (owner) node.bulletBody = nullptr;
  std::erase(space->bulletBodies, this);
  Space::EndIfEmpty();
}

// ---- Properties

void BulletBody::Update() {
  if (!isGone_) space->Update();
}

void BulletBody::TakeApart() {
  if (IsInWorld()) {
    WakeNeighbours();
    space->removeRigidBody(&body);
  }
  body.setCollisionShape(&noShape_);
  compound_ = nullptr;
}

void BulletBody::Build() {
  MakeShape();
  isSettled = false;
  Weigh();
  MoveBody();
  // Bullet's damping is the fraction of the speed that is lost per second, at most 1.
  body.setDamping(1 - std::exp(-drag), 1 - std::exp(-spinDrag));
  body.setLinearFactor(btVector3(!frozen.x, !frozen.y, 1));
  body.setAngularFactor(!frozen.turn);
  body.setLinearVelocity(body.getLinearVelocity() * body.getLinearFactor());
  body.setAngularVelocity(body.getAngularVelocity() * body.getAngularFactor());
  Calm calm = isPiled ? calmInPile : calmAlone;
  body.setSleepingThresholds(calm.speed, calm.spin);
  body.forceActivationState(ACTIVE_TAG);
  body.setDeactivationTime(0);
  space->addRigidBody(&body, int(layer_), bulletShapes.empty() ? 0 : int(meets_));
  stepped_ = body.getWorldTransform();
  NoteWhereItLies();
  if (type != BodyType::Dynamic) WakeNeighbours();
}

// Combines the shapes of all colliders. Without colliders, the body keeps its old mass and inertia.
void BulletBody::MakeShape() {
  if (bulletShapes.empty()) return;
  bulk_ = 0;
  centre_ = zero;
  for (const BulletShape* bulletShape : bulletShapes) {
    bulk_ += bulletShape->Bulk();
    centre_ += bulletShape->inLump.getOrigin() * bulletShape->Bulk();
  }
  centre_ /= bulk_;
  reach = std::max(leastReach, std::cbrt(bulk_) / 2);
  if (bulletShapes.size() == 1 && &bulletShapes[0]->node == &node) {
    body.setCollisionShape(bulletShapes[0]->shape.get());
  } else {
    compound_ = std::make_unique<btCompoundShape>();
    for (const BulletShape* bulletShape : bulletShapes)
      compound_->addChildShape(btTransform(bulletShape->inLump.getBasis(), bulletShape->inLump.getOrigin() - centre_),
                               bulletShape->shape.get());
    body.setCollisionShape(compound_.get());
  }
  body.getCollisionShape()->calculateLocalInertia(1, inertia_);
}

float BulletBody::Mass() const { return type != BodyType::Dynamic ? 0 : mass > 0 ? mass : bulk_; }

void BulletBody::Weigh() {
  float weight = isSettled ? 0 : Mass();
  body.setMassProps(weight, inertia_ * weight);
  body.updateInertiaTensor();
  body.setGravity({0, -gravity * gravityScale, 0});
  int kind = type == BodyType::Kinematic ? btRigidBody::CF_KINEMATIC_OBJECT
             : weight == 0               ? btRigidBody::CF_STATIC_OBJECT
                                         : 0;
  body.setCollisionFlags(kind | btRigidBody::CF_CUSTOM_MATERIAL_CALLBACK);
}

// ---- Transforms

void BulletBody::Follow() {
  bool isOn = owner ? ComponentState::Of(owner).IsAwake() : !bulletShapes.empty();
  if (std::exchange(isOn_, isOn) != isOn) Stop();  // a body that is enabled again starts at rest
  if (!isOn) return TakeApart();
  std::uint32_t layer = 1u << node.objectLayer, meets = ~IgnoredLayers(node);
  if (layer != layer_ || meets != meets_) TakeApart();
  layer_ = layer;
  meets_ = meets;
  if (!IsInWorld()) return Build();
  if (node.World() == seen_) return;
  WakeNeighbours();
  MoveBody();
  space->updateSingleAabb(&body);
  NoteWhereItLies();
  Wake();
  if (type != BodyType::Dynamic) WakeNeighbours();
}

void BulletBody::MoveBody() {
  seen_ = node.World();
  btTransform pose = PoseOf(*seen_);
  body.setCenterOfMassTransform(btTransform(pose.getBasis(), pose(centre_)));
}

void BulletBody::Put(Place place) {
  node.position = place.position;
  node.angles = place.angles;
  node.Moved();
}

void BulletBody::MoveNode() {
  const btTransform& at = body.getWorldTransform();
  btMatrix3x3 axes = at.getBasis().transpose();
  from = Where();
  node.SetWorldPosition(ToVec(at(-centre_)));
  node.SetWorldAngles(AnglesOf({ToVec(axes[0]), ToVec(axes[1]), ToVec(axes[2])}));
  to = Where();
  seen_ = node.World();
  isGliding = true;
}

// ---- Sleeping

void BulletBody::Stop() {
  body.setLinearVelocity(zero);
  body.setAngularVelocity(zero);
  body.clearForces();
}

void BulletBody::Sleep() {
  Stop();
  body.forceActivationState(ISLAND_SLEEPING);
  if (!isPiled || type != BodyType::Dynamic || !IsInWorld()) return;
  isSettled = space->hasSettled = true;
  Weigh();
}

void BulletBody::Wake() {
  if (std::exchange(isSettled, false)) Weigh();
  if (type != BodyType::Static) body.activate(true);
}

void BulletBody::NoteWhereItLies() {
  lain_ = ExtentOf(body);
  lainAt_ = body.getWorldTransform();
}

// Returns whether the other body may have touched this one where this one last rested. Compares the shapes, as the
// bounding boxes of tumbled toys overlap many others that they never touch.
bool BulletBody::HasLainAgainst(const BulletBody& other) const {
  if (compound_ || other.compound_ || other.bulletShapes.empty()) return true;
  auto gap =
      GapBetween(*bulletShapes[0]->shape, lainAt_, *other.bulletShapes[0]->shape, other.body.getWorldTransform());
  return !gap || gap->width < shift;
}

// Wakes the sleeping bodies around this one, which may have lost their support: Bullet doesn't wake them. In a pile,
// only bodies above this one are woken, as the others lose no support.
void BulletBody::WakeNeighbours() {
  if (bulletShapes.empty()) return;
  float lowest = isPiled ? (lain_.low.y() + lain_.high.y()) / 2 - reach / 2 : -BT_LARGE_FLOAT;
  ForAllWithin(lain_, [&](BulletBody& other) {
    if (&other == this || other.type != BodyType::Dynamic || other.body.isActive()) return;
    if (!other.isSettled || (other.body.getCenterOfMassPosition().y() > lowest && HasLainAgainst(other))) other.Wake();
  });
}

// ---- Physics step

void BulletBody::BeforeStep(float sinceLast) {
  isGliding = false;
  wasAwake_ = IsInWorld() && body.isActive();
  if (wasAwake_ && type == BodyType::Kinematic && !(stepped_ == body.getWorldTransform())) Push(sinceLast);
}

// Gives a kinematic body the velocity with which the game has moved its node, so that it pushes other bodies. The body
// itself is already at its new position.
void BulletBody::Push(float time) {
  btVector3 speed, spin;
  btTransformUtil::calculateVelocity(stepped_, body.getWorldTransform(), time, speed, spin);
  if (speed.length() * time > longestPush) return;
  isPushing_ = true;
  ownSpeed_ = body.getLinearVelocity();
  ownSpin_ = body.getAngularVelocity();
  body.setLinearVelocity(speed);
  body.setAngularVelocity(spin);
}

void BulletBody::AfterStep(float step) {
  if (!IsInWorld() || type == BodyType::Static || (!wasAwake_ && !body.isActive())) return;
  if (std::exchange(isPushing_, false)) {
    body.setLinearVelocity(ownSpeed_);
    body.setAngularVelocity(ownSpin_);
  }
  if (type == BodyType::Dynamic) {
    MoveNode();
  } else if (!body.getLinearVelocity().isZero() || !body.getAngularVelocity().isZero()) {
    body.predictIntegratedTransform(step, stepped_);
    body.setCenterOfMassTransform(stepped_);
    body.activate(true);
    MoveNode();
  }
  stepped_ = body.getWorldTransform();

  Extent now = ExtentOf(body);
  if (std::max(now.low.distance2(lain_.low), now.high.distance2(lain_.high)) > shift * shift) {
    if (space->hasSettled) WakeNeighbours();
    NoteWhereItLies();
  }
  if (isPiled && (body.wantsSleeping() || body.getDeactivationTime() > calmInPileFor)) Sleep();
}

}  // namespace engine::inside
