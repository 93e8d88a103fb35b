// 3D colliders, and their shapes in Bullet.
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>

#include "engine/assets/model.h"
#include "engine/space/space.h"
#include "engine/space/world.h"
#include "engine/touch/colliders.h"
#include "engine/toy.h"

namespace engine {

namespace inside {

namespace {

constexpr float margin = 0.03f;     // Bullet's collision margin: added around a hull, but included in a box
constexpr float tolerance = 1e-3f;  // smaller differences come from rounding

// Two rows of the rotation are enough, because they determine the third.
bool IsNear(const btTransform& one, const btTransform& other) {
  auto isNear = [](const btVector3& a, const btVector3& b) { return a.distance2(b) < tolerance * tolerance; };
  return isNear(one.getOrigin(), other.getOrigin()) && isNear(one.getBasis()[0], other.getBasis()[0]) &&
         isNear(one.getBasis()[1], other.getBasis()[1]);
}

bool IsFlat(Vec size) { return std::min({std::abs(size.x), std::abs(size.y), std::abs(size.z)}) < tolerance; }

}  // namespace

// Lengths of the axes. Mirroring is always expressed as a negative x, whichever axis was mirrored,
// and PoseOf() supplies the matching rotation: a scale of (1, -2, 1) gives (-1, 2, 1) and half a
// turn around z.
Vec ScaleOf(const Affine& place) {
  bool isMirrored = Dot(Cross(place.x, place.y), place.z) < 0;
  return {isMirrored ? -Length(place.x) : Length(place.x), Length(place.y), Length(place.z)};
}

// Position and pure rotation of a node, without scale. The axes are derived from y and z alone and
// are always right-handed, as Bullet needs them; a mirrored x is left to ScaleOf(). A flat node
// has an axis too short to normalize, so it counts as unrotated.
btTransform PoseOf(const Affine& place) {
  if (IsFlat(ScaleOf(place))) return btTransform(btMatrix3x3::getIdentity(), ToBullet(place.origin));
  btVector3 z = ToBullet(place.z).normalized(), x = ToBullet(place.y).cross(z).normalized(), y = z.cross(x);
  // The constructor takes rows, but the axes belong in the columns.
  return btTransform(btMatrix3x3(x, y, z).transpose(), ToBullet(place.origin));
}

// Measures between the cores of the shapes, without their margins, and then subtracts the margins.
// A ball's margin is its whole radius: two balls of radius 1 whose centres are 3 apart have a gap
// of 1, and at a distance of 1.5 it is -0.5. The result is empty if the cores themselves touch or
// overlap, as there is no direction then.
std::optional<Gap> GapBetween(const btConvexShape& shape, const btTransform& at, const btConvexShape& other,
                              const btTransform& otherAt) {
  btGjkEpaSolver2::sResults cores;
  if (!btGjkEpaSolver2::Distance(&shape, at, &other, otherAt, {1, 0, 0}, cores)) return {};
  btVector3 way = cores.witnesses[1] - cores.witnesses[0];
  if (way.fuzzyZero()) return {};
  float skin = shape.getMargin();
  btVector3 normal = way.normalized();
  return Gap{cores.witnesses[0] + normal * skin, normal, way.length() - skin - other.getMargin()};
}

BulletShape::BulletShape(Collider3D& owner, Object& node) : owner(owner), node(node) {
  Space::Enter().bulletShapes.push_back(this);
}

void BulletShape::End() {
  if (std::exchange(isGone_, true)) return;
  // Leave() still uses the body, which may be `ground_`, so it comes before the release.
  // Space::EndIfEmpty() comes last, because the lines between need `space`.
  Leave();
  ground_ = nullptr;
  std::erase(space->bulletShapes, this);
  std::erase_if(space->touchings, [this](const Touching& two) { return two.one == this || two.other == this; });
  Space::EndIfEmpty();
}

// ---- Shape

bool BulletShape::Measure() {
  const Affine& place = node.World();
  Volume volume = owner.MakeVolume();
  if (volume == volume_ && place == seen_) return shape != nullptr;
  // `scale_` keeps the value the shape was made with, so many tiny changes add up until they
  // exceed the tolerance.
  if (Vec scale = ScaleOf(place); volume != volume_ || Length(scale - scale_) > tolerance) {
    if (volume != volume_ && IsFlat(volume.size)) LogError(node.name + " has a collider, but neither a toy nor a size");
    // The body must let go of the old shape before MakeShape() destroys it.
    Leave();
    volume_ = volume;
    scale_ = scale;
    MakeShape();
  }
  seen_ = place;
  at = PoseOf(place);
  // Bullet's shapes are built around their own origin, which therefore lies at the middle of the
  // volume and not at the node.
  at.setOrigin(ToBullet(place.Point(volume.middle)));
  return shape != nullptr;
}

void BulletShape::MakeShape() {
  btVector3 scale = ToBullet(scale_), half = (ToBullet(volume_->size) * scale).absolute() / 2;
  shape = nullptr;
  // Without a shape, Measure() returns false, and the collider joins no body.
  if (IsFlat(ToVec(half))) return;
  around = half.length();
  if (volume_->kind == Volume::Sphere) {
    // A ball can't be stretched, so the largest side counts: a width of 2 with a scale of (1, 3,
    // 1) gives a radius of 3.
    shape = std::make_unique<btSphereShape>(half[half.maxAxis()]);
  } else if (volume_->kind == Volume::Block) {
    shape = std::make_unique<btBoxShape>(half);
    // The margin must fit into a thin box: one that is 0.04 thick gets a margin of 0.01.
    shape->setMargin(std::min(margin, half[half.minAxis()] / 2));
  } else {
    auto hull = std::make_unique<btConvexHullShape>();
    around = 0;
    for (Vec corner : volume_->toy->hull) {
      // Relative to the middle, because Bullet takes a shape's origin as its centre of mass. The
      // signed scale also mirrors the hull.
      const btVector3 point = ToBullet(corner - volume_->middle) * scale;
      // `false` puts off the bounds until all points are added; recalcLocalAabb() then calculates
      // them once.
      hull->addPoint(point, false);
      around = std::max(around, point.length() + margin);
    }
    hull->setMargin(margin);
    hull->recalcLocalAabb();
    shape = std::move(hull);
  }
  shape->setUserPointer(this);
}

// Volume in world units, which weights the common centre of a body's shapes and replaces a mass of
// 0. Balls and hulls count as pi / 6, about 0.52, of their box. This is exact for an evenly scaled
// ball, but an estimate for a hull.
float BulletShape::Bulk() const {
  constexpr float ballInBox = std::numbers::pi_v<float> / 6;
  btVector3 size = (ToBullet(volume_->size) * ToBullet(scale_)).absolute();
  return size.x() * size.y() * size.z() * (volume_->kind == Volume::Block ? 1 : ballInBox);
}

// ---- The collider's body

BulletBody* BulletShape::FindBulletBody() {
  // Measure() also updates `at`, which Fit() reads afterwards.
  if (owner.IsTrigger() || !IsFelt(owner) || !Measure()) return nullptr;
  if (Object* withBody = NearestBody3D(&node)) return withBody->bulletBody;
  if (!ground_) ground_ = std::make_unique<BulletBody>(nullptr, node);
  return ground_.get();
}

// Moves the collider to the body it now belongs to, or updates its place within the same body.
void BulletShape::Fit() {
  BulletBody* now = FindBulletBody();
  // At the body's own node, the relative place can only change with the volume or scale, and then
  // Measure() has already called Leave().
  if (now == bulletBody && (!now || &now->node == &node)) return;
  btTransform within = now ? PoseOf(now->node.World()).inverseTimes(at) : at;
  // If body and collider move together, nothing has to be rebuilt.
  if (now == bulletBody && IsNear(within, inLump)) return;
  Leave();
  if (!now) return;
  bulletBody = now;
  inLump = within;
  bulletBody->TakeApart();
  bulletBody->bulletShapes.push_back(this);
}

void BulletShape::Leave() {
  if (!bulletBody) return;
  // Must come before the removal from the list: without any shapes, the body wouldn't wake the
  // neighbours that may have rested on it.
  bulletBody->TakeApart();
  std::erase(std::exchange(bulletBody, nullptr)->bulletShapes, this);
}

}  // namespace inside

// ---- For levels

using inside::Volume;

Collider3D::Collider3D()
    : bulletShape_(std::make_unique<inside::BulletShape>(*this, *inside::ComponentState::Of(this).object)) {
  std::erase(inside::colliders, this);  // the base class has added it, but the list is only for 2D colliders
}
Collider3D::~Collider3D() = default;

void Collider3D::WhenDestroyed() {
  bulletShape_->End();
  inside::EndContacts(*this);
}

const Model* Collider3D::ToyShape() const {
  for (const Drawable* drawable : bulletShape_->node.drawables)
    if (const auto* toy = dynamic_cast<const Toy*>(drawable)) return toy->Shape();
  return nullptr;
}

Vec Collider3D::WorldCentre() const { return object.ToWorld(MakeVolume().middle); }

std::array<Vec, 8> Collider3D::Corners() const {
  Volume volume = MakeVolume();
  // A hull's `middle` is its centre of mass, which `heavyAt` may shift, so the box is placed
  // around the toy's own centre.
  Vec middle = volume.toy ? volume.toy->Centre() : volume.middle, half = volume.size / 2;
  std::array<Vec, 8> corners;
  for (size_t i = 0; i < corners.size(); i++)
    corners[i] =
        object.ToWorld(middle + Vec(i & 1 ? half.x : -half.x, i & 2 ? half.y : -half.y, i & 4 ? half.z : -half.z));
  return corners;
}

Vec Collider3D::FurthestPoint(Vec direction) const {
  if (!bulletShape_->Measure()) return WorldCentre();
  // A vector times the basis is the inverse rotation: it turns the direction into the shape's
  // space, and `at` brings the point back.
  return inside::ToVec(bulletShape_->at(
      bulletShape_->shape->localGetSupportingVertex(inside::ToBullet(direction) * bulletShape_->at.getBasis())));
}

Vec Collider3D::NearestPoint(Vec point) const {
  if (!bulletShape_->Measure()) return WorldCentre();
  // The point is treated as a ball of radius 0. An empty or negative gap means that it lies
  // inside.
  auto gap = inside::GapBetween(*bulletShape_->shape, bulletShape_->at, btSphereShape(0),
                                btTransform(btMatrix3x3::getIdentity(), inside::ToBullet(point)));
  return gap && gap->width > 0 ? inside::ToVec(gap->point) : point;
}

// Returns the front of the collider's bounding box, as a 2D outline.
Outline Collider3D::MakeShape() const {
  Volume volume = MakeVolume();
  Vec low = volume.middle - volume.size / 2, high = volume.middle + volume.size / 2;
  return {{{low.x, low.y}, {high.x, low.y}, {high.x, high.y}, {low.x, high.y}}};
}

Volume BoxCollider3D::MakeVolume() const {
  const Model* toy = ToyShape();
  // Without a toy and a size, the volume is flat and gets no shape.
  if (!toy) return {Volume::Block, offset_, size_};
  return {Volume::Block, toy->Centre() + offset_, size_ == Vec() ? toy->Size() : size_};
}

Volume SphereCollider::MakeVolume() const {
  const Model* toy = ToyShape();
  Vec size = toy ? toy->Size() : Vec();
  // Without a radius, the toy's longest side is the diameter: a toy of (1, 3, 2) gets a radius of
  // 1.5.
  float width = radius_ > 0 ? radius_ * 2 : std::max({size.x, size.y, size.z});
  return {Volume::Sphere, (toy ? toy->Centre() : Vec()) + offset_, {width, width, width}};
}

Volume HullCollider::MakeVolume() const {
  const Model* toy = ToyShape();
  // An empty volume is a flat block, so MakeShape() returns before it would need the toy.
  if (!toy) return {};
  Vec size = toy->Size();
  // With `heavyAt` {0, -0.06, 0.2}, a toy of size (1, 2, 1) has its middle 0.12 below and 0.2
  // along z from its centre.
  return {Volume::Hull, toy->Centre() + Vec(size.x * heavyAt_.x, size.y * heavyAt_.y, size.z * heavyAt_.z), size, toy};
}

void BoxCollider3D::CopyFrom(const Component& original) {
  CopyFields(original, &BoxCollider3D::size_, &BoxCollider3D::offset_);
  Collider::CopyFrom(original);
}
void SphereCollider::CopyFrom(const Component& original) {
  CopyFields(original, &SphereCollider::radius_, &SphereCollider::offset_);
  Collider::CopyFrom(original);
}
void HullCollider::CopyFrom(const Component& original) {
  CopyFields(original, &HullCollider::heavyAt_);
  Collider::CopyFrom(original);
}

COMPONENT(BoxCollider3D);
COMPONENT(SphereCollider);
COMPONENT(HullCollider);

}  // namespace engine
