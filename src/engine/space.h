// 3D physics: colliders, rigid bodies and ray casts. Everything works as in 2D (body.h, collider.h), including WhenMet,
// WhileMet and WhenParted, triggers, tags, IgnoreCollisions and CollidersAt. 2D and 3D colliders never touch each
// other.
#ifndef ENGINE_SPACE_H
#define ENGINE_SPACE_H

#include <array>

#include "engine/body.h"

namespace engine {

struct Model;
namespace inside {
struct BulletShape;
struct BulletBody;

// The shape of a 3D collider, in local space.
struct Volume {
  enum { Block, Sphere, Hull } kind = Block;
  Vec middle, size;
  const Model* toy = nullptr;
  bool operator==(const Volume&) const = default;
};
}  // namespace inside

// Base class of 3D colliders. A collider follows the position, rotation and scale of its node, and needs no body.
class Collider3D : public Collider {
 public:
  Collider3D();
  ~Collider3D() override;

  // All results are in world space
  Vec WorldCentre() const;
  // Corners of the bounding box: each bit of the index selects the low or the high side in x, y or z
  std::array<Vec, 8> Corners() const;
  Vec FurthestPoint(Vec direction) const;  // its point that lies furthest in this direction
  Vec NearestPoint(Vec worldPoint) const;  // the point itself if it lies inside the collider

 protected:
  virtual inside::Volume MakeVolume() const = 0;
  const Model* ToyShape() const;  // shape of the node's Toy; null if it has none

 private:
  friend struct inside::BulletShape;
  void WhenDestroyed() override;
  Outline MakeShape() const override;
  std::unique_ptr<inside::BulletShape> bulletShape_;
};

// A box, by default as large as the node's toy.
//   "Floor": { "BoxCollider3D": { "size": [8, 1, 20], "offset": [0, -0.5, 0] } }
class BoxCollider3D : public Collider3D {
 public:
  void SetSize(Vec size) { size_ = size, ShapeHasChanged(); }

 private:
  void CopyFrom(const Component& original) override;
  inside::Volume MakeVolume() const override;
  Vec size_ = FromScene("size", Vec());
  Vec offset_ = FromScene("offset", Vec());  // the box's centre, relative to the toy's centre
};

class SphereCollider : public Collider3D {
 public:
  void SetRadius(float radius) { radius_ = radius, ShapeHasChanged(); }

 private:
  void CopyFrom(const Component& original) override;
  inside::Volume MakeVolume() const override;
  float radius_ = FromScene("radius", 0);
  Vec offset_ = FromScene("offset", Vec());
};

// The convex hull of the node's toy: it has no dents. Build a hollow object from several boxes.
class HullCollider : public Collider3D {
 public:
  // Centre of mass, relative to the collider's centre and in fractions of its size. With {0, -0.06, 0.2}, most toys
  // come to rest face up.
  void SetHeavyAt(Vec heavyAt) { heavyAt_ = heavyAt; }

 private:
  void CopyFrom(const Component& original) override;
  inside::Volume MakeVolume() const override;
  Vec heavyAt_ = FromScene("heavyAt", Vec());
};

// A rigid body. Its shape consists of the colliders of its node and of all descendants that have no body of their own,
// except triggers. They all belong to the object layer of the body's node. Colliders without any body are static
// ground. A disabled body stands still, and others pass through it.
//   "Pin": { "Toy": { "name": "pin" }, "HullCollider": {}, "Body3D": { "mass": 0.4, "type": "Kinematic" } }
class Body3D : public Component {
 public:
  Body3D();
  ~Body3D() override;

  // A change of type stops the body. A kinematic body pushes others aside when the game moves it.
  void SetType(BodyType);
  BodyType Type() const;
  void SetMass(float);  // 0: calculated from its volume, 1 per cubic unit
  float Mass() const;
  void SetGravityScale(float);
  void SetDrag(float drag, float spinDrag);
  void Freeze(FrozenAxes);  // {.turn = true} prevents all rotation

  // For bodies in a large heap, "isPiled": true. They fall asleep early, and then stand like static ground until the
  // game moves them or removes what they lie on. So picking one toy out of a hundred wakes only a few. Toys settle well
  // with "gravityScale": 2, "drag": 0.36, "spinDrag": 2.3.
  void SetPiled(bool);

  Vec Velocity() const;  // in units per second
  void SetVelocity(Axes);
  void SetSpin(Vec);  // in degrees per second around the world's axes, with the same signs as a node's angles

  void AddForce(Vec, Vec worldPoint);  // acts during the next physics step only
  // Impulses change the velocity immediately
  void AddImpulse(Vec);
  void AddSpinImpulse(Vec);     // the resulting rotation is limited to 400 degrees per second
  void AddOwnSpinImpulse(Vec);  // around the axes of its node

  void Sleep();
  bool IsAtRest() const;  // whether the body is asleep: nothing has moved it for a while

 private:
  void WhenDestroyed() override;
  void CopyFrom(const Component& original) override;
  std::unique_ptr<inside::BulletBody> bulletBody_;
};

// Colliders that are hit by a ray or, if a radius is given, by a moving ball: the nearest first, without those that the
// ray or the ball already touches at the start.
std::vector<Hit> HitsIn3D(Vec from, Vec displacement, float radius = 0, HitFilter = {});
// HitsIn3D along the main camera's line of sight through this point
std::vector<Hit> HitsUnder(Vec screenPoint, float radius = 0, HitFilter = {});

}  // namespace engine
#endif
