// 2D colliders, for touches, contacts and physics, and queries that find colliders.
#ifndef ENGINE_COLLIDER_H
#define ENGINE_COLLIDER_H

#include "engine/inside.h"
#include "engine/objects/transform.h"

namespace engine {

namespace inside {
struct Box2DFixtures;
struct Sprite;
}  // namespace inside

// A polygon, extended by a radius on all sides. A circle is one corner with a radius.
struct Outline {
  std::vector<Vec> corners;
  float radius = 0;
};

// Base class of all colliders. A collider needs neither a body nor an image.
class Collider : public Component {
 public:
  Collider();
  ~Collider() override;

  const Outline& Shape() const;       // in local space
  const Outline& WorldShape() const;  // in world space, projected onto the x-y plane
  Rect Bounds() const;                // in world space
  bool Contains(Vec worldPoint) const;

  bool IsTrigger() const { return isTrigger_; }  // bodies pass through a trigger, but its contacts are reported
  void SetTrigger(bool isTrigger) { isTrigger_ = isTrigger; }

  float Friction() const { return friction_; }
  float Bounce() const { return bounce_; }  // fraction of the speed that a body keeps when it bounces off
  void SetFriction(float friction) { friction_ = friction, ShapeHasChanged(); }
  void SetBounce(float bounce) { bounce_ = bounce, ShapeHasChanged(); }

 protected:
  void CopyFrom(const Component& original) override;
  virtual Outline MakeShape() const = 0;
  void ShapeHasChanged() { hasShape_ = false; }
  Rect PictureArea() const;  // bounds of the node's image, or of its children's images, in local space

 private:
  void WhenHidden() override;
  void WhenDestroyed() override;

  bool isTrigger_ = FromScene("isTrigger", false);
  float friction_ = FromScene("friction", 0.4), bounce_ = FromScene("bounce", 0);

  friend struct inside::Box2DFixtures;
  std::shared_ptr<inside::Box2DFixtures> fixtures_;  // the collider's shape in the physics engine
  mutable int shapeVersion_ = 0;  // increased when the shape is recalculated, so that the physics engine notices it

  // Calculated when needed, and cached until the node's image or transform changes
  mutable bool hasShape_ = false, hasWorldShape_ = false;
  mutable std::shared_ptr<const inside::Sprite> picture_;
  mutable inside::Affine place_;
  mutable Outline shape_, worldShape_;
  mutable Rect bounds_;
};

// A box, by default as large as the node's image.
class BoxCollider : public Collider {
 public:
  void SetSize(Vec size) { size_ = size, ShapeHasChanged(); }
  void SetOffset(Vec offset) { offset_ = offset, ShapeHasChanged(); }

 private:
  void CopyFrom(const Component& original) override;
  Outline MakeShape() const override;
  Vec size_ = FromScene("size", Vec());
  Vec offset_ = FromScene("offset", Vec());  // the box's centre, relative to the image's centre
};

class CircleCollider : public Collider {
 public:
  void SetRadius(float radius) { radius_ = radius, ShapeHasChanged(); }

 private:
  void CopyFrom(const Component& original) override;
  Outline MakeShape() const override;
  float radius_ = FromScene("radius", 0);
  Vec offset_ = FromScene("offset", Vec());
};

// Follows the outline of the node's image, or has the given corners.
class PolygonCollider : public Collider {
 public:
  void SetCorners(std::vector<Vec> corners) { corners_ = std::move(corners), ShapeHasChanged(); }

 private:
  void CopyFrom(const Component& original) override;
  Outline MakeShape() const override;
  std::vector<Vec> corners_ = FromScene("corners", std::vector<Vec>());
};

// Limits the results of the queries below: CollidersAt(point, {.objectLayer = "Toys"}). CollidersAt and
// CollidersAtWorldPoint return the topmost collider first. CollidersAt also returns 3D colliders, after all 2D ones.
struct HitFilter {
  std::string_view objectLayer = {};
  std::string_view nameContains = {};
  Node except = {};
  bool triggers = true;
};
std::vector<Ref<Collider>> CollidersAt(Vec screenPoint, HitFilter = {});
std::vector<Ref<Collider>> CollidersAtWorldPoint(Vec point, HitFilter = {});
// Returns the first component of type T on the nodes of these colliders; empty if there is none
template <class T> Ref<T> First(const std::vector<Ref<Collider>>& nodes) {
  for (Node node : nodes)
    if (Ref<T> has = node.Get<T>()) return has;
  return nullptr;
}

// Functions that return colliders, in no particular order
std::vector<Ref<Collider>> CollidersNear(Vec worldPoint, float radius, HitFilter = {});
std::vector<Ref<Collider>> CollidersTouching(Ref<Collider>, HitFilter = {});

// Returns the hit node that the player sees at this point, as a collider may be larger than its image: the first one
// that has a visible pixel there, or no image at all. Returns the topmost node if there is no such node, or if the
// topmost collider lies completely within the bounds of the visible node's collider.
Node FirstVisible(const std::vector<Ref<Collider>>& hits, Vec screenPoint);

// A collider in the way of a ray or, if a radius is given, of a moving circle or ball. The queries return the nearest
// hit first.
struct Hit {
  Ref<Collider> collider;
  Vec point, normal;
  float distance = 0;  // distance that the ray or the circle has moved until the hit
};
std::vector<Hit> HitsOnWay(Vec from, Vec displacement, float radius = 0, HitFilter = {});

}  // namespace engine
#endif
