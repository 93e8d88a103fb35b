#include "engine/collider.h"

#include <cmath>

#include "engine/bodies/bodies.h"
#include "engine/draw/drawable.h"
#include "engine/objects/component_state.h"
#include "engine/touch/colliders.h"
#include "engine/touch/outline.h"

namespace engine {

using inside::Affine;
using inside::ComponentState;
using inside::Object;

bool inside::IsFelt(const Collider& collider) {
  const ComponentState& state = ComponentState::Of(&collider);
  return state.IsAwake() && !state.object->isDying;
}

bool inside::IsOnScreen(const Collider& collider) { return ComponentState::Of(&collider).object->isOnScreen; }

Collider::Collider() { inside::colliders.push_back(this); }
Collider::~Collider() { std::erase(inside::colliders, this); }

void Collider::WhenHidden() { inside::EndContacts(*this); }
void Collider::WhenDestroyed() {
  inside::RemoveFromBodies(*this);
  inside::EndContacts(*this);
}

void Collider::CopyFrom(const Component& original) {
  CopyFields(original, &Collider::isTrigger_, &Collider::friction_, &Collider::bounce_);
  ShapeHasChanged();
}
void BoxCollider::CopyFrom(const Component& original) {
  CopyFields(original, &BoxCollider::size_, &BoxCollider::offset_);
  Collider::CopyFrom(original);
}
void CircleCollider::CopyFrom(const Component& original) {
  CopyFields(original, &CircleCollider::radius_, &CircleCollider::offset_);
  Collider::CopyFrom(original);
}
void PolygonCollider::CopyFrom(const Component& original) {
  CopyFields(original, &PolygonCollider::corners_);
  Collider::CopyFrom(original);
}

// ---- Shape

const Outline& Collider::Shape() const {
  const Object& node = *ComponentState::Of(this).object;
  if (hasShape_ && picture_ == node.sprite) return shape_;
  shape_ = MakeShape();
  picture_ = node.sprite;
  shapeVersion_++;
  hasShape_ = true;
  hasWorldShape_ = false;
  return shape_;
}

const Outline& Collider::WorldShape() const {
  const Outline& shape = Shape();
  const Affine& place = ComponentState::Of(this).object->World();
  if (hasWorldShape_ && place_ == place) return worldShape_;
  worldShape_.corners.clear();
  for (Vec corner : shape.corners) {
    Vec point = place.Point(corner);
    worldShape_.corners.push_back({point.x, point.y});
  }
  worldShape_.radius = shape.radius * std::max(std::hypot(place.x.x, place.x.y), std::hypot(place.y.x, place.y.y));
  bounds_ = inside::BoundsOf(worldShape_);
  place_ = place;
  hasWorldShape_ = true;
  return worldShape_;
}

Rect Collider::Bounds() const {
  WorldShape();
  return bounds_;
}

bool Collider::Contains(Vec point) const { return Bounds().Contains(point) && inside::Contains(worldShape_, point); }

Rect inside::PictureOf(const Object& node) {
  if (node.sprite) return node.sprite->Area();
  for (const Drawable* drawable : node.drawables)
    if (Rect area = drawable->Area(); area.width > 0) return area;
  return {};
}

namespace {

// Collects the corners of the images that a collider covers by default. If the node has an image, these are its own
// image and those of its unnamed children, which belong to the same drawing. Otherwise, they are the images of all its
// children. Tutorial hands, in the layer Tool, never count.
void AddPictures(const Object& node, const Affine& place, std::vector<Vec>& corners) {
  const Rect area = inside::PictureOf(node);
  if (area.width > 0)
    for (float x : {area.x, area.x + area.width})
      for (float y : {area.y, area.y + area.height}) corners.push_back(place.Point({x, y}));
  for (const Object* part : node.children)
    if ((area.width == 0 || part->name.empty()) && part->layer != Layer::Tool)
      AddPictures(*part, place * inside::Compose(part->position, part->angles, part->scale), corners);
}

}  // namespace

Rect Collider::PictureArea() const {
  Outline corners;
  AddPictures(*ComponentState::Of(this).object, {}, corners.corners);
  return inside::BoundsOf(corners);
}

Outline BoxCollider::MakeShape() const {
  Rect picture = PictureArea();
  Vec size = size_ == Vec() ? Vec{picture.width, picture.height} : size_;
  if (size == Vec()) LogError(object.Name() + " has a collider, but neither a picture nor a size");
  Rect box = Rect::Around(picture.Centre() + offset_, size);
  float right = box.x + box.width, top = box.y + box.height;
  return {{{box.x, box.y}, {right, box.y}, {right, top}, {box.x, top}}};
}

Outline CircleCollider::MakeShape() const {
  Rect picture = PictureArea();
  float radius = radius_ > 0 ? radius_ : std::max(picture.width, picture.height) / 2;
  if (radius == 0) LogError(object.Name() + " has a collider, but neither a picture nor a radius");
  return {{picture.Centre() + offset_}, radius};
}

Outline PolygonCollider::MakeShape() const {
  if (!corners_.empty()) return {corners_};
  const auto& picture = ComponentState::Of(this).object->sprite;
  if (!picture) return LogError(object.Name() + " has a collider, but neither a picture nor corners"), Outline();
  Outline outline;
  for (Vec corner : picture->outline) outline.corners.push_back((corner - picture->pivot) / picture->pixelsPerUnit);
  return outline;
}

COMPONENT(BoxCollider);
COMPONENT(CircleCollider);
COMPONENT(PolygonCollider);

}  // namespace engine
