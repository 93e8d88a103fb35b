#include "engine/bodies/bodies.h"
#include "engine/bodies/box2d_body.h"
#include "engine/bodies/convex.h"
#include "engine/touch/colliders.h"

namespace engine::inside {

namespace {

// Returns the body that the collider belongs to, or null if it isn't simulated.
b2Body* FeltBy(const Collider& collider, const Object* withBody) {
  if (collider.IsTrigger() || IsOnScreen(collider) || !IsFelt(collider)) return nullptr;
  if (!withBody) return world->ground;
  return withBody->box2dBody->body->IsEnabled() ? withBody->box2dBody->body : nullptr;
}

void Add(Box2DFixtures& parts, const Collider& collider, const b2Shape& shape) {
  b2FixtureDef made;
  made.shape = &shape;
  made.userData.pointer = reinterpret_cast<std::uintptr_t>(&collider);
  made.density = 1;
  made.friction = collider.Friction();
  made.restitution = collider.Bounce();
  if (made.restitution >= 1) made.restitutionThreshold = 0;  // otherwise slow bodies don't bounce in Box2D
  parts.fixtures.push_back(parts.body->CreateFixture(&made));
}

// Returns about half the thickness of a shape.
float Thinness(const std::vector<Vec>& corners) {
  float around = 0;
  for (size_t i = 0; i < corners.size(); i++) around += Length(corners[i] - corners[(i + 1) % corners.size()]);
  return AreaOf(corners) / around;
}

// Adds the collider's shape to its body, in convex pieces. Returns about half its thickness.
float AddPieces(Box2DFixtures& parts, const Collider& collider, const b2Transform& body) {
  Outline outline = collider.WorldShape();
  for (Vec& corner : outline.corners) {
    b2Vec2 seen = b2MulT(body, Flat(corner));
    corner = {seen.x, seen.y};
  }
  if (outline.corners.size() == 1 && outline.radius > 0) {
    b2CircleShape circle;
    circle.m_p = Flat(outline.corners[0]);
    circle.m_radius = outline.radius;
    Add(parts, collider, circle);
    return outline.radius;
  }
  for (const std::vector<Vec>& piece : ConvexPieces(outline.corners, b2_maxPolygonVertices)) {
    b2Vec2 corners[b2_maxPolygonVertices];
    std::ranges::transform(piece, corners, Flat);
    b2PolygonShape polygon;
    polygon.Set(corners, int32(piece.size()));
    Add(parts, collider, polygon);
  }
  return std::abs(Thinness(outline.corners));
}

}  // namespace

void Box2DFixtures::Remove() {
  for (b2Fixture* fixture : fixtures) body->DestroyFixture(fixture);
  fixtures.clear();
  // The mass must be calculated again: Box2D has derived it from the remaining fixtures, and without any, the body
  // would ignore gravity.
  if (auto* box2dBody = body ? reinterpret_cast<Box2DBody*>(body->GetUserData().pointer) : nullptr)
    box2dBody->isWeighed = false;
  body = nullptr;
}

void Box2DFixtures::Fit(Collider& collider) {
  Object& node = *ComponentState::Of(&collider).object;
  Object* withBody = NearestBody(&node);
  b2Body* body = FeltBy(collider, withBody);
  Box2DFixtures* parts = collider.fixtures_.get();
  if (!body && (!parts || !parts->body)) return;
  if (!parts) parts = (collider.fixtures_ = std::make_shared<Box2DFixtures>()).get();

  collider.Shape();  // notices a new image, and then increases shapeVersion_
  bool isSame = parts->body == body && parts->shape == collider.shapeVersion_;
  Box2DBody* box2dBody = withBody ? withBody->box2dBody : nullptr;
  if (isSame && parts->objectLayer != node.objectLayer)
    for (b2Fixture* fixture : parts->fixtures) fixture->Refilter();
  parts->objectLayer = node.objectLayer;
  if (isSame && box2dBody && &node == withBody && !box2dBody->isMoved) return;

  const Affine& world = node.World();
  b2Transform at = box2dBody ? box2dBody->at : b2Transform({0, 0}, b2Rot(0));
  b2Vec2 axes[] = {b2MulT(at.q, Flat(world.x)), b2MulT(at.q, Flat(world.y)), b2MulT(at, Flat(world.origin))};
  auto isNear = [](b2Vec2 a, b2Vec2 b) { return b2DistanceSquared(a, b) < 1e-6f; };
  if (isSame && std::ranges::equal(axes, parts->axes, isNear)) return;

  parts->Remove();
  parts->body = body;
  parts->shape = collider.shapeVersion_;
  std::ranges::copy(axes, parts->axes);
  if (!body) return;
  float thinness = AddPieces(*parts, collider, at);
  if (!box2dBody) return;
  box2dBody->isWeighed = false;
  box2dBody->thinness = box2dBody->thinness > 0 ? std::min(box2dBody->thinness, thinness) : thinness;
}

void FitAllColliders() {
  for (Collider* collider : colliders) Box2DFixtures::Fit(*collider);
}

}  // namespace engine::inside
