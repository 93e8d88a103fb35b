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

Lump& LumpOf(const btCollisionObject* body) { return *static_cast<Lump*>(body->getUserPointer()); }
Form* FormOf(const btCollisionShape* shape) { return static_cast<Form*>(shape->getUserPointer()); }
Form* FormOf(const Lump& lump, int part) { return lump.forms[lump.forms.size() > 1 ? size_t(part) : 0]; }

// Combines the surfaces of two colliders as in 2D: the higher bounce counts, and there is no friction if one has none.
bool MixSurfaces(btManifoldPoint& point, const btCollisionObjectWrapper* one, int, int,
                 const btCollisionObjectWrapper* other, int, int) {
  const Collider &a = FormOf(one->getCollisionShape())->owner, &b = FormOf(other->getCollisionShape())->owner;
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
  if (space->forms.empty() && space->lumps.empty()) space = nullptr;
}

// ---- Physics step

bool Machinery::Dispatcher::needsCollision(const btCollisionObject* one, const btCollisionObject* other) {
  return (one->isActive() || other->isActive()) &&
         (LumpOf(one).type == BodyType::Dynamic || LumpOf(other).type == BodyType::Dynamic);
}

void Space::Update() {
  for (Form* form : forms) form->Fit();
  for (Lump* lump : lumps) lump->Follow();
}

// Tells kinematic bodies how much time has passed since the last step, to calculate their velocity. The time is counted
// in whole frames, as the game moves nodes once per frame.
void Space::BeforeStep() {
  Update();
  auto frames = std::max<std::int64_t>(1, clock.gameFrame - std::exchange(steppedIn_, clock.gameFrame));
  for (Lump* lump : lumps) lump->BeforeStep(float(frames) / framesPerSecond);
}

// Divides the step if a body is so fast that it would pass through a wall. Even faster bodies are slowed down.
void Space::Step(float time) {
  float parts = 1;
  for (Lump* lump : lumps) {
    if (lump->type != BodyType::Dynamic || lump->forms.empty()) continue;
    btVector3 speed = lump->body.getLinearVelocity();
    float needed = speed.length() * time / lump->reach;
    if (needed > mostParts) lump->body.setLinearVelocity(speed * (mostParts / needed));
    parts = std::max(parts, needed);
  }
  parts = std::min(std::ceil(parts), mostParts);
  touchings.clear();
  applyGravity();
  for (int i = 0; i < int(parts); i++) internalSingleStepSimulation(time / parts);
  clearForces();
}

void Space::AfterStep(float time) {
  for (Lump* lump : lumps) lump->AfterStep(time);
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
  if (contactHearers > 0)
    for (int i = 0; i < dispatcher.getNumManifolds(); i++) NoteTouchings(*dispatcher.getManifoldByIndexInternal(i));
  btDiscreteDynamicsWorld::solveConstraints(info);
}

void Space::NoteTouchings(const btPersistentManifold& two) {
  const Lump &one = LumpOf(two.getBody0()), &other = LumpOf(two.getBody1());
  for (int i = 0; i < two.getNumContacts(); i++) {
    const btManifoldPoint& point = two.getContactPoint(i);
    touchings.push_back({FormOf(one, point.m_index0), FormOf(other, point.m_index1)});
  }
}

Object* WithBodyInSpace(Object* thing) {
  if (!space) return nullptr;
  while (thing && !thing->lump) thing = thing->parent;
  return thing;
}

namespace {

using Meetings = std::vector<std::pair<Collider*, Collider*>>;

struct Candidate {
  Form* form;
  Object* withBody;
  bool isHeard;
  Extent box = {};

  bool IsSolid() const { return form->lump && form->lump->body.getBroadphaseHandle(); }
  bool IsDynamic() const { return IsSolid() && form->lump->type == BodyType::Dynamic; }
};

bool Touch(const Candidate& a, const Candidate& b) {
  if (!a.isHeard && !b.isHeard) return false;
  if (!TestAabbAgainstAabb2(a.box.low, a.box.high, b.box.low, b.box.high)) return false;
  bool areOne = &a.form->thing == &b.form->thing || (a.withBody && a.withBody == b.withBody);
  bool areLeftToBullet = a.IsSolid() && b.IsSolid() && (a.IsDynamic() || b.IsDynamic());
  if (areOne || areLeftToBullet || DoPass(a.form->thing, b.form->thing)) return false;
  auto gap = GapBetween(*a.form->shape, a.form->at, *b.form->shape, b.form->at);
  return !gap || gap->width < nearness;
}

// These lists are reused in each step, to keep their memory.
std::vector<Candidate> candidates;
Meetings meetings;

// Adds the contacts that Bullet doesn't report: those of triggers, and of bodies that only the game moves. The
// candidates are sorted along z, so that only pairs whose z ranges overlap are compared.
void AddOverlaps() {
  std::erase_if(candidates, [](const Candidate& one) { return !one.form->Measure(); });
  for (Candidate& one : candidates) one.form->shape->getAabb(one.form->at, one.box.low, one.box.high);
  std::ranges::sort(candidates, {}, [](const Candidate& one) { return one.box.low.z(); });
  for (size_t i = 0; i < candidates.size(); i++) {
    const Candidate& a = candidates[i];
    for (size_t j = i + 1; j < candidates.size() && candidates[j].box.low.z() <= a.box.high.z(); j++)
      if (Touch(a, candidates[j])) meetings.emplace_back(&a.form->owner, &candidates[j].form->owner);
  }
}

}  // namespace

const Meetings& MeetingsInSpace(bool (*isHeard)(const Collider&)) {
  candidates.clear();
  meetings.clear();
  if (!space) return meetings;
  for (Form* form : space->forms)
    if (IsFelt(form->owner)) candidates.push_back({form, WithBodyInSpace(&form->thing), isHeard(form->owner)});
  if (std::ranges::none_of(candidates, &Candidate::isHeard)) return meetings;
  for (const Touching& two : space->touchings) {
    const std::pair<Collider*, Collider*> pair(&two.one->owner, &two.other->owner);
    if (meetings.empty() || meetings.back() != pair) meetings.push_back(pair);
  }
  AddOverlaps();
  return meetings;
}

// ---- Interpolation for drawing

void GlideInSpace(float share) {
  if (!space) return;
  for (Lump* lump : space->lumps) {
    const auto &from = lump->from, &to = lump->to;
    lump->isGliding &= lump->Where() == to;
    if (lump->isGliding)
      lump->Put({from.position + (to.position - from.position) * share, BlendAngles(from.angles, to.angles, share)});
  }
}

void EndGlidingInSpace() {
  if (!space) return;
  for (Lump* lump : space->lumps)
    if (lump->isGliding) lump->Put(lump->to);
}

}  // namespace engine::inside
