// Things that fall, roll and topple in space. The words are those of flat ones (body.h, collider.h), and so are
// WhenMet, WhileMet and WhenParted, triggers, tags, IgnoreCollisions and CollidersAt. Flat things and things in space
// never meet.
#ifndef ENGINE_SPACE_H
#define ENGINE_SPACE_H

#include <array>

#include "engine/body.h"

namespace engine {

struct Model;
namespace inside {
struct Form;
struct Lump;

// What a collider is like, in units of its thing.
struct Volume {
  enum { Block, Sphere, Hull } kind = Block;
  Vec middle, size;
  const Model* toy = nullptr;
  bool operator==(const Volume&) const = default;
};
}  // namespace inside

// It follows the place, the turn and the scale of its thing, and needs no body.
class Collider3D : public Collider {
 public:
  Collider3D();
  ~Collider3D() override;

  // All in the world
  Vec Middle() const;
  std::array<Vec, 8> Corners() const;      // of the box around it; the bits of their number tell the side in x, y and z
  Vec Outmost(Vec direction) const;        // the point of it that lies furthest that way
  Vec NearestPoint(Vec worldPoint) const;  // the point itself, if it lies within

 protected:
  virtual inside::Volume MakeVolume() const = 0;
  const Model* ToyShape() const;  // of the Toy on its thing, if there is one

 private:
  friend struct inside::Form;
  void WhenDestroyed() override;
  Outline MakeShape() const override;
  std::unique_ptr<inside::Form> form_;
};

// A box, as large as the thing's toy unless it is told otherwise.
//   "Floor": { "BoxCollider3D": { "size": [8, 1, 20], "offset": [0, -0.5, 0] } }
class BoxCollider3D : public Collider3D {
 public:
  void SetSize(Vec size) { size_ = size, ShapeHasChanged(); }

 private:
  void CopyFrom(const Component& original) override;
  inside::Volume MakeVolume() const override;
  Vec size_ = FromScene("size", Vec());
  Vec offset_ = FromScene("offset", Vec());  // of its middle, from that of the toy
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

// The thing's toy as if it were wrapped: it has no dents. What is hollow needs several blocks.
class HullCollider : public Collider3D {
 public:
  // Where it is heavy, from its middle, in shares of its size. With {0, -0.06, 0.2} most toys come to lie face up.
  void SetHeavyAt(Vec heavyAt) { heavyAt_ = heavyAt; }

 private:
  void CopyFrom(const Component& original) override;
  inside::Volume MakeVolume() const override;
  Vec heavyAt_ = FromScene("heavyAt", Vec());
};

// Gives a thing weight. Its colliders, and those of all below it that has no body, are its shape; triggers are not.
// Colliders without any body are ground. Off, it rests, and others pass through it. All of it is on its thing's layer.
//   "Pin": { "Toy": { "name": "pin" }, "HullCollider": {}, "Body3D": { "mass": 0.4, "type": "Kinematic" } }
class Body3D : public Component {
 public:
  Body3D();
  ~Body3D() override;

  void SetType(BodyType);  // a new one stops it. A kinematic one that the game moves pushes others aside.
  BodyType Type() const;
  void SetMass(float);  // 0: from its volume, 1 for each cubic unit
  float Mass() const;
  void SetGravityScale(float);
  void SetDrag(float drag, float spinDrag);
  void Freeze(FrozenAxes);  // {.turn = true}: about any axis

  // One of a heap, "isPiled": true. It falls asleep early, and then stands like ground until what it lies on goes or
  // the game moves it. So taking one from a hundred wakes a few. Toys settle well with "gravityScale": 2, "drag": 0.36,
  // "spinDrag": 2.3.
  void SetPiled(bool);

  Vec Velocity() const;  // in units a second
  void SetVelocity(Axes);
  void SetSpin(Vec);  // in degrees a second about the axes of the world, the way that a thing's angles count

  void AddForce(Vec, Vec worldPoint);  // works during the next step only
  // Impulses change its speed at once
  void AddImpulse(Vec);
  void AddSpinImpulse(Vec);     // however strong it is, it ends at 400 degrees a second
  void AddOwnSpinImpulse(Vec);  // the same about its own axes

  void Sleep();
  bool IsAtRest() const;  // nothing has moved it for a while

 private:
  void WhenDestroyed() override;
  void CopyFrom(const Component& original) override;
  std::unique_ptr<inside::Lump> lump_;
};

// What a ray meets, or a ball that flies: the nearest first, without those in which it begins.
std::vector<Hit> HitsIn3D(Vec from, Vec displacement, float radius = 0, HitFilter = {});
std::vector<Hit> HitsUnder(Vec screenPoint, float radius = 0, HitFilter = {});  // the same from the main camera

}  // namespace engine
#endif
