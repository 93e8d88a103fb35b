// The 3D physics step, and the contacts that it finds.
#include "engine/space/world.h"

#include <cmath>

#include "engine/bodies/bodies.h"
#include "engine/geometry.h"
#include "engine/run/clock.h"
#include "engine/space/space.h"
#include "engine/touch/colliders.h"

namespace engine::inside {

namespace {

constexpr float calmFor = 0.4f;     // seconds of rest before a body falls asleep
constexpr float mostParts = 8;      // maximum number of parts into which a step is divided
constexpr float nearness = 0.005f;  // colliders that are closer than this touch

BulletBody& BulletBodyOf(const btCollisionObject* body) { return *static_cast<BulletBody*>(body->getUserPointer()); }
BulletShape* BulletShapeOf(const btCollisionShape* shape) { return static_cast<BulletShape*>(shape->getUserPointer()); }
BulletShape* BulletShapeOf(const BulletBody& bulletBody, int part) {
  return bulletBody.bulletShapes[bulletBody.bulletShapes.size() > 1 ? size_t(part) : 0];
}

// Combines the surfaces of two colliders as in 2D: the higher bounce counts, and there is no friction if one has none.
bool MixSurfaces(btManifoldPoint& point, const btCollisionObjectWrapper* one, int, int,
                 const btCollisionObjectWrapper* other, int, int) {
  const Collider &a = BulletShapeOf(one->getCollisionShape())->owner,
                 &b = BulletShapeOf(other->getCollisionShape())->owner;
  point.m_combinedFriction = std::sqrt(a.Friction() * b.Friction());
  point.m_combinedRestitution = std::max(a.Bounce(), b.Bounce());
  return true;
}

}  // namespace

// ---- The world is created with the first collider or body, and destroyed with the last one

// Makes Bullet's memory pools small, as each level has to clear them, and the default ones take megabytes. If a pool is
// full, Bullet uses the heap.
btDefaultCollisionConstructionInfo Machinery::WithSmallPools() {
  btDefaultCollisionConstructionInfo info;
  info.m_defaultMaxPersistentManifoldPoolSize = info.m_defaultMaxCollisionAlgorithmPoolSize = 512;
  return info;
}

Space::Space()
    : btDiscreteDynamicsWorld(&dispatcher, &broadphase, &solver, &configuration), steppedIn_(clock.gameFrame) {
  gDeactivationTime = calmFor;
  gContactAddedCallback = MixSurfaces;
  setForceUpdateAllAabbs(false);
}

Space& Space::Enter() {
  if (!space) {
    space = std::make_unique<Space>();
    BeginStepsAnew();
  }
  return *space;
}

void Space::EndIfEmpty() {
  if (space->bulletShapes.empty() && space->bulletBodies.empty()) space = nullptr;
}

// ---- Physics step

bool Machinery::Dispatcher::needsCollision(const btCollisionObject* one, const btCollisionObject* other) {
  return (one->isActive() || other->isActive()) &&
         (BulletBodyOf(one).type == BodyType::Dynamic || BulletBodyOf(other).type == BodyType::Dynamic);
}

void Space::Update() {
  for (BulletShape* bulletShape : bulletShapes) bulletShape->Fit();
  for (BulletBody* bulletBody : bulletBodies) bulletBody->Follow();
}

// Tells kinematic bodies how much time has passed since the last step, to calculate their velocity. The time is counted
// in whole frames, as the game moves nodes once per frame.
void Space::BeforeStep() {
  Update();
  auto frames = std::max<std::int64_t>(1, clock.gameFrame - std::exchange(steppedIn_, clock.gameFrame));
  for (BulletBody* bulletBody : bulletBodies) bulletBody->BeforeStep(float(frames) / framesPerSecond);
}

// Divides the step if a body is so fast that it would pass through a wall. Even faster bodies are slowed down.
void Space::Step(float time) {
  float parts = 1;
  for (BulletBody* bulletBody : bulletBodies) {
    if (bulletBody->type != BodyType::Dynamic || bulletBody->bulletShapes.empty()) continue;
    btVector3 speed = bulletBody->body.getLinearVelocity();
    float needed = speed.length() * time / bulletBody->reach;
    if (needed > mostParts) bulletBody->body.setLinearVelocity(speed * (mostParts / needed));
    parts = std::max(parts, needed);
  }
  parts = std::min(std::ceil(parts), mostParts);
  touchings.clear();
  applyGravity();
  for (int i = 0; i < int(parts); i++) internalSingleStepSimulation(time / parts);
  clearForces();
}

void Space::AfterStep(float time) {
  for (BulletBody* bulletBody : bulletBodies) bulletBody->AfterStep(time);
}

void StepSpace(Seconds time) {
  if (!space) return;
  space->BeforeStep();
  space->Step(time.count());
  space->AfterStep(time.count());
}

// ---- Contacts

// Bullet calls this when it has found all contacts, but before the bodies bounce off.
void Space::solveConstraints(btContactSolverInfo& info) {
  if (contactListeners > 0)
    for (int i = 0; i < dispatcher.getNumManifolds(); i++) NoteTouchings(*dispatcher.getManifoldByIndexInternal(i));
  btDiscreteDynamicsWorld::solveConstraints(info);
}

void Space::NoteTouchings(const btPersistentManifold& two) {
  const BulletBody &one = BulletBodyOf(two.getBody0()), &other = BulletBodyOf(two.getBody1());
  for (int i = 0; i < two.getNumContacts(); i++) {
    const btManifoldPoint& point = two.getContactPoint(i);
    touchings.push_back({BulletShapeOf(one, point.m_index0), BulletShapeOf(other, point.m_index1)});
  }
}

Object* NearestBody3D(Object* node) {
  if (!space) return nullptr;
  while (node && !node->bulletBody) node = node->parent;
  return node;
}

namespace {

using Meetings = std::vector<std::pair<Collider*, Collider*>>;

struct Candidate {
  BulletShape* bulletShape;
  Object* withBody;
  bool isHeard;
  Extent box = {};

  bool IsSolid() const { return bulletShape->bulletBody && bulletShape->bulletBody->body.getBroadphaseHandle(); }
  bool IsDynamic() const { return IsSolid() && bulletShape->bulletBody->type == BodyType::Dynamic; }
};

bool Touch(const Candidate& a, const Candidate& b) {
  if (!a.isHeard && !b.isHeard) return false;
  if (!TestAabbAgainstAabb2(a.box.low, a.box.high, b.box.low, b.box.high)) return false;
  bool areOne = &a.bulletShape->node == &b.bulletShape->node || (a.withBody && a.withBody == b.withBody);
  bool areLeftToBullet = a.IsSolid() && b.IsSolid() && (a.IsDynamic() || b.IsDynamic());
  if (areOne || areLeftToBullet || IgnoreEachOther(a.bulletShape->node, b.bulletShape->node)) return false;
  auto gap = GapBetween(*a.bulletShape->shape, a.bulletShape->at, *b.bulletShape->shape, b.bulletShape->at);
  return !gap || gap->width < nearness;
}

// These lists are reused in each step, to keep their memory.
std::vector<Candidate> candidates;
Meetings meetings;

// Adds the contacts that Bullet doesn't report: those of triggers, and of bodies that only the game moves. The
// candidates are sorted along z, so that only pairs whose z ranges overlap are compared.
void AddOverlaps() {
  std::erase_if(candidates, [](const Candidate& one) { return !one.bulletShape->Measure(); });
  for (Candidate& one : candidates) one.bulletShape->shape->getAabb(one.bulletShape->at, one.box.low, one.box.high);
  std::ranges::sort(candidates, {}, [](const Candidate& one) { return one.box.low.z(); });
  for (size_t i = 0; i < candidates.size(); i++) {
    const Candidate& a = candidates[i];
    for (size_t j = i + 1; j < candidates.size() && candidates[j].box.low.z() <= a.box.high.z(); j++)
      if (Touch(a, candidates[j])) meetings.emplace_back(&a.bulletShape->owner, &candidates[j].bulletShape->owner);
  }
}

}  // namespace

const Meetings& TouchingPairs3D(bool (*isHeard)(const Collider&)) {
  candidates.clear();
  meetings.clear();
  if (!space) return meetings;
  for (BulletShape* bulletShape : space->bulletShapes)
    if (IsFelt(bulletShape->owner))
      candidates.push_back({bulletShape, NearestBody3D(&bulletShape->node), isHeard(bulletShape->owner)});
  if (std::ranges::none_of(candidates, &Candidate::isHeard)) return meetings;
  for (const Touching& two : space->touchings) {
    const std::pair<Collider*, Collider*> pair(&two.one->owner, &two.other->owner);
    if (meetings.empty() || meetings.back() != pair) meetings.push_back(pair);
  }
  AddOverlaps();
  return meetings;
}

// ---- Interpolation for drawing

void Interpolate3D(float fraction) {
  if (!space) return;
  for (BulletBody* bulletBody : space->bulletBodies) {
    const auto &from = bulletBody->from, &to = bulletBody->to;
    bulletBody->isGliding &= bulletBody->Where() == to;
    if (bulletBody->isGliding)
      bulletBody->Put(
          {from.position + (to.position - from.position) * fraction, BlendAngles(from.angles, to.angles, fraction)});
  }
}

void EndInterpolation3D() {
  if (!space) return;
  for (BulletBody* bulletBody : space->bulletBodies)
    if (bulletBody->isGliding) bulletBody->Put(bulletBody->to);
}

}  // namespace engine::inside
