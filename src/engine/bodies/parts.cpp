#include "engine/bodies/bodies.h"
#include "engine/bodies/convex.h"
#include "engine/bodies/solid.h"
#include "engine/touch/colliders.h"

namespace engine::inside {

namespace {

// Returns the body that the collider belongs to, or null if it isn't simulated.
b2Body* FeltBy(const Collider& collider, const Object* withBody) {
  if (collider.IsTrigger() || IsOnScreen(collider) || !IsFelt(collider)) return nullptr;
  if (!withBody) return world->ground;
  return withBody->solid->body->IsEnabled() ? withBody->solid->body : nullptr;
}

void Add(Parts& parts, const Collider& collider, const b2Shape& shape) {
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
float AddPieces(Parts& parts, const Collider& collider, const b2Transform& body) {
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

void Parts::Remove() {
  for (b2Fixture* fixture : fixtures) body->DestroyFixture(fixture);
  fixtures.clear();
  // The mass must be calculated again: Box2D has derived it from the remaining fixtures, and without any, the body
  // would ignore gravity.
  if (auto* solid = body ? reinterpret_cast<Solid*>(body->GetUserData().pointer) : nullptr) solid->isWeighed = false;
  body = nullptr;
}

void Parts::Fit(Collider& collider) {
  Object& thing = *Life::Of(&collider).object;
  Object* withBody = WithBody(&thing);
  b2Body* body = FeltBy(collider, withBody);
  Parts* parts = collider.parts_.get();
  if (!body && (!parts || !parts->body)) return;
  if (!parts) parts = (collider.parts_ = std::make_shared<Parts>()).get();

  collider.Shape();  // notices a new image, and then increases shapes_
  bool isSame = parts->body == body && parts->shape == collider.shapes_;
  Solid* solid = withBody ? withBody->solid : nullptr;
  if (isSame && parts->objectLayer != thing.objectLayer)
    for (b2Fixture* fixture : parts->fixtures) fixture->Refilter();
  parts->objectLayer = thing.objectLayer;
  if (isSame && solid && &thing == withBody && !solid->isMoved) return;

  const Affine& world = thing.World();
  b2Transform at = solid ? solid->at : b2Transform({0, 0}, b2Rot(0));
  b2Vec2 axes[] = {b2MulT(at.q, Flat(world.x)), b2MulT(at.q, Flat(world.y)), b2MulT(at, Flat(world.origin))};
  auto isNear = [](b2Vec2 a, b2Vec2 b) { return b2DistanceSquared(a, b) < 1e-6f; };
  if (isSame && std::ranges::equal(axes, parts->axes, isNear)) return;

  parts->Remove();
  parts->body = body;
  parts->shape = collider.shapes_;
  std::ranges::copy(axes, parts->axes);
  if (!body) return;
  float thinness = AddPieces(*parts, collider, at);
  if (!solid) return;
  solid->isWeighed = false;
  solid->thinness = solid->thinness > 0 ? std::min(solid->thinness, thinness) : thinness;
}

void FitAllColliders() {
  for (Collider* collider : colliders) Parts::Fit(*collider);
}

}  // namespace engine::inside
