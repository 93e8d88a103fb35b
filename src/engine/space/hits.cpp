// Ray casts and sphere casts in 3D. They test the colliders where they are now, without waiting for a physics step.
#include "engine/camera.h"
#include "engine/space/world.h"
#include "engine/touch/colliders.h"

namespace engine {

namespace {

using inside::ToBullet;
using inside::ToVec;

constexpr float sightLength = 1000;
constexpr float closeEnough = 5e-4f;
constexpr int mostLeaps = 32;

bool PassesFarFrom(const inside::BulletShape& bulletShape, const btVector3& from, const btVector3& ahead,
                   float radius) {
  return (bulletShape.at.getOrigin() - from).cross(ahead).length() > bulletShape.around + radius;
}

// Moves the ball in leaps until it touches the shape. A convex shape lies completely behind the plane through its
// nearest point, so the ball can always move up to that plane.
std::optional<Hit> HitOn(inside::BulletShape& bulletShape, const btVector3& from, const btVector3& way, float radius) {
  const btVector3 ahead = way.normalized();
  if (PassesFarFrom(bulletShape, from, ahead, radius)) return {};
  const btSphereShape ball(radius);
  float gone = 0;
  for (int leap = 0; leap < mostLeaps && gone <= way.length(); leap++) {
    auto gap = inside::GapBetween(*bulletShape.shape, bulletShape.at, ball,
                                  btTransform(btMatrix3x3::getIdentity(), from + ahead * gone));
    if (!gap || (leap == 0 && gap->width < 0)) return {};
    float closing = -gap->normal.dot(ahead);
    if (closing <= 0) return {};
    if (gap->width < closeEnough) return Hit{&bulletShape.owner, ToVec(gap->point), ToVec(gap->normal), gone};
    gone += gap->width / closing;
  }
  return {};
}

}  // namespace

std::vector<Hit> HitsIn3D(Vec from, Vec displacement, float radius, HitFilter filter) {
  if (!inside::space || ToBullet(displacement).fuzzyZero()) return {};
  std::vector<Hit> hits;
  for (inside::BulletShape* bulletShape : inside::space->bulletShapes)
    if (inside::IsFelt(bulletShape->owner) && bulletShape->Measure())
      if (auto hit = HitOn(*bulletShape, ToBullet(from), ToBullet(displacement), radius);
          hit && inside::IsAmong(bulletShape->owner, filter))
        hits.push_back(*hit);
  std::ranges::stable_sort(hits, {}, &Hit::distance);
  return hits;
}

std::vector<Hit> HitsUnder(Vec point, float radius, HitFilter filter) {
  if (!inside::space) return {};
  Ray ray = MainCamera()->RayThrough(point);
  return HitsIn3D(ray.origin, ray.direction * sightLength, radius, filter);
}

}  // namespace engine
