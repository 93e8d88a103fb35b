/*
 * Runs the 2D physics step and tells which colliders met in it. StepBodies brings bodies and
 * fixtures in line with the scene, lets Box2D move the bodies, and then moves the nodes after
 * them. Meanwhile the listener fills `meetings`, which TouchingPairs and ImpactsWith combine with
 * Box2D's current contacts, as a contact can begin and end within one step. `world` exists only
 * while there is a Box2DBody.
 */
#include "engine/bodies/bodies.h"

#include <cmath>

#include "engine/bodies/box2d_body.h"
#include "engine/space/space.h"
#include "engine/touch/colliders.h"

namespace engine {

namespace inside {

namespace {

std::uint32_t ignoredLayers[32];  // for each object layer, a bit mask of the layers that it ignores

// Two colliders that began to touch in the last step. They may already be apart again.
struct Meeting {
  Collider* colliders[2];
  std::vector<Impact> impacts;  // each as seen by its first collider
};
std::vector<Meeting> meetings;

Collider* ColliderOf(b2Fixture* fixture) { return reinterpret_cast<Collider*>(fixture->GetUserData().pointer); }
Object& NodeOf(b2Fixture* fixture) { return *ComponentState::Of(ColliderOf(fixture)).object; }

std::vector<Impact> ImpactsOf(b2Contact& contact) {
  b2WorldManifold where;
  contact.GetWorldManifold(&where);
  const b2Body &mine = *contact.GetFixtureA()->GetBody(), &other = *contact.GetFixtureB()->GetBody();
  std::vector<Impact> impacts;
  for (int i = 0; i < contact.GetManifold()->pointCount; i++) {
    b2Vec2 point = where.points[i];
    b2Vec2 speed = other.GetLinearVelocityFromWorldPoint(point) - mine.GetLinearVelocityFromWorldPoint(point);
    // Box2D's normal points from A to B, so it is reversed to point towards the first collider. If
    // B falls at speed 3 onto a resting A, the normal is (0, -1) and the velocity (0, -3).
    impacts.push_back(
        {Vec(point.x, point.y), Vec(-where.normal.x, -where.normal.y), Vec(speed.x, speed.y), other.GetMass()});
  }
  return impacts;
}

// Works on a copy, so the stored meeting keeps its view. `mass` must be that of the first
// collider's body, which is the other one from this side.
std::vector<Impact> SeenFromOther(std::vector<Impact> impacts, float mass) {
  for (Impact& impact : impacts) {
    impact.normal = -impact.normal;
    impact.velocity = -impact.velocity;
    impact.mass = mass;
  }
  return impacts;
}

struct Listener : b2ContactListener, b2ContactFilter {
  void BeginContact(b2Contact* contact) override {
    // Measured now, as the solver changes the velocities right afterwards.
    meetings.push_back({{ColliderOf(contact->GetFixtureA()), ColliderOf(contact->GetFixtureB())}, ImpactsOf(*contact)});
  }
  bool ShouldCollide(b2Fixture* one, b2Fixture* other) override { return !IgnoreEachOther(NodeOf(one), NodeOf(other)); }
} listener;

// Box2D keeps contacts that already passed the filter; Refilter makes it check them again.
void AskAgainWhoMeets() {
  for (Collider* collider : colliders)
    if (Box2DFixtures* parts = Box2DFixtures::Of(*collider))
      for (b2Fixture* fixture : parts->fixtures) fixture->Refilter();
}

}  // namespace

// ---- Physics step

// Divides long steps. Otherwise, balls that fall into a narrow glass would sink into each other for a second.
void World::Step(float time) {
  constexpr float longest = 0.0101f;
  // A step of 0.02 gives ceil(1.98) = 2 parts of 0.01 each.
  int parts = int(std::ceil(time / longest));
  for (int i = 0; i < parts; i++) box.Step(time / float(parts), 8, 3);
  // Automatic clearing is off, so that forces act in all parts. Without this call they would act
  // again in the next step.
  box.ClearForces();
}

void StepBodies(Seconds time) {
  if (box2dBodies.empty()) return;
  // Follow sets the transform `at` and the flag isMoved, which the fitting of colliders reads.
  // BeforeStep comes last, as it weighs the fitted fixtures and resets isMoved.
  for (Box2DBody* box2dBody : box2dBodies) box2dBody->Follow();
  FitAllColliders();
  for (Box2DBody* box2dBody : box2dBodies) box2dBody->BeforeStep(time.count());
  meetings.clear();
  world->Step(time.count());
  for (Box2DBody* box2dBody : box2dBodies) box2dBody->AfterStep();
}

// ---- Contacts

void RemoveFromBodies(Collider& collider) {
  std::erase_if(meetings, [&](const Meeting& meeting) { return std::ranges::count(meeting.colliders, &collider) > 0; });
  if (Box2DFixtures* parts = Box2DFixtures::Of(collider); parts && parts->body) parts->Remove();
}

Object* NearestBody(Object* node) {
  while (node && !node->box2dBody) node = node->parent;
  return node;
}

std::uint32_t IgnoredLayers(const Object& node) { return ignoredLayers[node.objectLayer]; }
// Testing one direction is enough, as IgnoreCollisions sets both.
bool IgnoreEachOther(const Object& one, const Object& other) { return IgnoredLayers(one) >> other.objectLayer & 1; }

bool AreReportedByBox2D(const Collider& one, const Collider& other) {
  const Box2DFixtures *a = Box2DFixtures::Of(one), *b = Box2DFixtures::Of(other);
  if (!a || !b || !a->body || !b->body) return false;
  // Box2D makes no contact between two bodies if neither is dynamic.
  return a->body->GetType() == b2_dynamicBody || b->body->GetType() == b2_dynamicBody;
}

std::vector<std::pair<Collider*, Collider*>> TouchingPairs() {
  std::vector<std::pair<Collider*, Collider*>> all;
  if (!world) return all;
  for (const Meeting& meeting : meetings) all.emplace_back(meeting.colliders[0], meeting.colliders[1]);
  for (b2Contact* contact = world->box.GetContactList(); contact; contact = contact->GetNext())
    if (contact->IsTouching()) all.emplace_back(ColliderOf(contact->GetFixtureA()), ColliderOf(contact->GetFixtureB()));
  return all;
}

// ---- Interpolation for drawing

DrawnBetweenSteps::DrawnBetweenSteps() {
  Interpolate3D(stepProgress);
  for (Box2DBody* box2dBody : box2dBodies) {
    // A node that was moved since the step isn't interpolated, or the destructor would overwrite
    // its new position with `to`.
    box2dBody->isGliding &= box2dBody->to == box2dBody->Where();
    if (!box2dBody->isGliding) continue;
    Vec way = box2dBody->to - box2dBody->from;
    // Takes the shorter way round: from 350 to 10 degrees, -340 becomes 20.
    way.z = std::remainder(way.z, 360.0f);
    box2dBody->Put(box2dBody->to - way * (1 - stepProgress));
  }
}

DrawnBetweenSteps::~DrawnBetweenSteps() {
  EndInterpolation3D();
  // Without this, the next Follow would take the drawn position for a move by the game.
  for (Box2DBody* box2dBody : box2dBodies)
    if (box2dBody->isGliding) box2dBody->Put(box2dBody->to);
}

// ---- The world is created with the first body, and destroyed with the last one

Box2DBody::Box2DBody(Body& owner, Object& node) : owner(owner), node(node) {
  if (!world) {
    world = std::make_unique<World>();
    world->box.SetAutoClearForces(false);
    world->box.SetContactListener(&listener);
    world->box.SetContactFilter(&listener);
    b2BodyDef ground;
    world->ground = world->box.CreateBody(&ground);
  }
  b2BodyDef made;
  made.type = b2_dynamicBody;
  made.userData.pointer = reinterpret_cast<std::uintptr_t>(this);
  body = world->box.CreateBody(&made);
  node.box2dBody = this;
  box2dBodies.push_back(this);
}

Box2DBody::~Box2DBody() {
  node.box2dBody = nullptr;
  // Erased before the loop, so that the last body finds the list empty and also removes the
  // fixtures on the ground while the world still exists.
  std::erase(box2dBodies, this);
  for (Collider* collider : colliders)
    if (Box2DFixtures* parts = Box2DFixtures::Of(*collider); parts && (parts->body == body || box2dBodies.empty()))
      parts->Remove();
  // Box2D would destroy the joints along with the body, but a Box2DJoint would keep a dangling
  // pointer. The joint for frozen axes has no user data.
  while (body->GetJointList()) {
    b2Joint* joint = body->GetJointList()->joint;
    if (auto* pin = reinterpret_cast<Box2DJoint*>(joint->GetUserData().pointer)) pin->joint = nullptr;
    world->box.DestroyJoint(joint);
  }
  world->box.DestroyBody(body);
  if (!box2dBodies.empty()) return;
  meetings.clear();
  world = nullptr;
}

}  // namespace inside

// ---- For levels

std::vector<Impact> Body::ImpactsWith(Ref<Collider> with) const {
  const Collider* other = with.operator->();
  const inside::Box2DFixtures* parts = inside::Box2DFixtures::Of(*other);
  if (!parts || !parts->body) return {};
  auto isMine = [this](const Collider* collider) {
    const inside::Box2DFixtures* mine = inside::Box2DFixtures::Of(*collider);
    return mine && mine->body == box2dBody_->body;
  };
  std::vector<Impact> impacts;
  auto add = [&](const std::vector<Impact>& more) { impacts.insert(impacts.end(), more.begin(), more.end()); };
  for (const inside::Meeting& meeting : inside::meetings) {
    const auto& [first, second] = meeting.colliders;
    if (second == other && isMine(first)) add(meeting.impacts);
    else if (first == other && isMine(second)) add(inside::SeenFromOther(meeting.impacts, parts->body->GetMass()));
  }
  // Used only if no meeting gave impacts: these contacts may have lasted for many steps, and are
  // measured with the current velocities.
  for (b2ContactEdge* edge = box2dBody_->body->GetContactList(); edge && impacts.empty(); edge = edge->next) {
    b2Contact& contact = *edge->contact;
    if (!contact.IsTouching()) continue;
    if (inside::ColliderOf(contact.GetFixtureB()) == other) add(inside::ImpactsOf(contact));
    else if (inside::ColliderOf(contact.GetFixtureA()) == other)
      add(inside::SeenFromOther(inside::ImpactsOf(contact), parts->body->GetMass()));
  }
  return impacts;
}

void IgnoreCollisions(std::string_view objectLayer, std::string_view other, bool pass) {
  using namespace inside;
  std::uint8_t a = NumberOfObjectLayer(objectLayer), b = NumberOfObjectLayer(other);
  // Both masks change, so the answer is the same whichever object is asked first. For layers 1 and
  // 3, ignoredLayers[1] gets or loses the bit 8, and ignoredLayers[3] the bit 2.
  for (auto [one, another] : {std::pair(a, b), std::pair(b, a)}) {
    std::uint32_t bit = 1u << another;
    ignoredLayers[one] = pass ? ignoredLayers[one] | bit : ignoredLayers[one] & ~bit;
  }
  AskAgainWhoMeets();
}

void ResetIgnoredCollisions() {
  std::ranges::fill(inside::ignoredLayers, 0);
  inside::AskAgainWhoMeets();
}

}  // namespace engine
