// What fingers meet, and other things.
#ifndef ENGINE_COLLIDER_H
#define ENGINE_COLLIDER_H

#include "engine/inside.h"
#include "engine/objects/transform.h"

namespace engine {

namespace inside {
struct Parts;
struct Sprite;
}  // namespace inside

// Corners in their order, and how far it reaches beyond them: a circle is one corner with a radius.
struct Outline {
  std::vector<Vec> corners;
  float radius = 0;
};

// It needs neither a body nor a picture.
class Collider : public Component {
 public:
  Collider();
  ~Collider() override;

  const Outline& Shape() const;       // in units of its thing
  const Outline& WorldShape() const;  // flat: as it is seen
  Rect Bounds() const;                // in the world
  bool Contains(Vec worldPoint) const;

  bool IsTrigger() const { return isTrigger_; }  // bodies pass through it
  void SetTrigger(bool isTrigger) { isTrigger_ = isTrigger; }

  float Friction() const { return friction_; }
  float Bounce() const { return bounce_; }  // the share of its speed that a body keeps; 1: all, for ever
  void SetFriction(float friction) { friction_ = friction, ShapeHasChanged(); }
  void SetBounce(float bounce) { bounce_ = bounce, ShapeHasChanged(); }

 protected:
  void CopyFrom(const Component& original) override;
  virtual Outline MakeShape() const = 0;
  void ShapeHasChanged() { hasShape_ = false; }
  Rect PictureArea() const;  // in units of its thing

 private:
  void WhenHidden() override;
  void WhenDestroyed() override;

  bool isTrigger_ = FromScene("isTrigger", false);
  float friction_ = FromScene("friction", 0.4), bounce_ = FromScene("bounce", 0);

  friend struct inside::Parts;
  std::shared_ptr<inside::Parts> parts_;  // what bodies feel of it
  mutable int shapes_ = 0;                // how many it has had

  // Made when somebody asks, and kept until the picture or the place is another
  mutable bool hasShape_ = false, hasWorldShape_ = false;
  mutable std::shared_ptr<const inside::Sprite> picture_;
  mutable inside::Affine place_;
  mutable Outline shape_, worldShape_;
  mutable Rect bounds_;
};

// As large as the picture unless it is told otherwise.
class BoxCollider : public Collider {
 public:
  void SetSize(Vec size) { size_ = size, ShapeHasChanged(); }
  void SetOffset(Vec offset) { offset_ = offset, ShapeHasChanged(); }

 private:
  void CopyFrom(const Component& original) override;
  Outline MakeShape() const override;
  Vec size_ = FromScene("size", Vec());
  Vec offset_ = FromScene("offset", Vec());  // of its middle, from the middle of the picture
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

// Along the outline of the picture, or along given corners.
class PolygonCollider : public Collider {
 public:
  void SetCorners(std::vector<Vec> corners) { corners_ = std::move(corners), ShapeHasChanged(); }

 private:
  void CopyFrom(const Component& original) override;
  Outline MakeShape() const override;
  std::vector<Vec> corners_ = FromScene("corners", std::vector<Vec>());
};

// Whatever has a collider there, topmost first. A question may leave some out: CollidersAt(point, {.objectLayer =
// "Toys"}).
struct HitFilter {
  std::string_view objectLayer = {};
  std::string_view nameContains = {};
  Node except = {};
  bool triggers = true;
};
std::vector<Ref<Collider>> CollidersAt(Vec screenPoint, HitFilter = {});
std::vector<Ref<Collider>> CollidersAtWorldPoint(Vec point, HitFilter = {});
template <class T> Ref<T> First(const std::vector<Ref<Collider>>& things) {  // the first one that has a T
  for (Node thing : things)
    if (Ref<T> has = thing.Get<T>()) return has;
  return nullptr;
}

// The same without any order
std::vector<Ref<Collider>> CollidersNear(Vec worldPoint, float radius, HitFilter = {});
std::vector<Ref<Collider>> CollidersTouching(Ref<Collider>, HitFilter = {});

// Colliders may reach further than what is seen. So this is the first hit whose picture is there, unless the very first
// one lies on that as on a ground; or else the very first one.
Node FirstVisible(const std::vector<Ref<Collider>>& hits, Vec screenPoint);

// What a ray meets, or a ball that flies: the nearest first.
struct Hit {
  Ref<Collider> collider;
  Vec point, normal;
  float distance = 0;  // that the ray or the ball has gone
};
std::vector<Hit> HitsOnWay(Vec from, Vec displacement, float radius = 0, HitFilter = {});

}  // namespace engine
#endif
