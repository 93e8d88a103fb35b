#include "engine/node.h"

#include <cmath>

#include "engine/assets/scene.h"
#include "engine/draw/sprite.h"
#include "engine/inside.h"
#include "engine/objects/component_state.h"
#include "engine/run/tweens.h"
#include "engine/ui.h"

namespace engine {

using inside::Object;

namespace {

void Take(Vec& to, const Axes& axes) {
  if (!axes.x && !axes.y && !axes.z) LogError("The new value has neither x, y nor z");
  if (axes.x) to.x = *axes.x;
  if (axes.y) to.y = *axes.y;
  if (axes.z) to.z = *axes.z;
}

Object* Find(Object& above, std::string_view path) {
  size_t slash = path.find('/');
  std::string_view name = path.substr(0, slash);
  for (Object* child : above.children) {
    if (child->name == name) {
      Object* found = slash == path.npos ? child : Find(*child, path.substr(slash + 1));
      if (found) return found;
    }
    if (Object* found = Find(*child, path)) return found;
  }
  return nullptr;
}

}  // namespace

Node::operator bool() const { return Object::Of(*this); }

// ---- Position, rotation, scale

Vec Node::Position() const { return Object::Must(*this).World().origin; }
Vec Node::LocalPosition() const { return Object::Must(*this).position; }
Vec Node::Angles() const { return Object::Must(*this).WorldAngles(); }
Vec Node::Scale() const { return Object::Must(*this).scale; }
Vec Node::LocalAngles() const {
  Vec angles = Object::Must(*this).angles;
  return {inside::Within360(angles.x), inside::Within360(angles.y), inside::Within360(angles.z)};
}

void Node::SetPosition(Axes to) const {
  Object& object = Object::Must(*this);
  Vec position = object.World().origin;
  Take(position, to);
  object.SetWorldPosition(position);
}
void Node::SetLocalPosition(Axes to) const {
  Object& object = Object::Must(*this);
  Take(object.position, to);
  object.Moved();
}
void Node::SetAngles(Axes to) const {
  Object& object = Object::Must(*this);
  Vec angles = object.WorldAngles();
  Take(angles, to);
  object.SetWorldAngles(angles);
}
void Node::SetLocalAngles(Axes to) const {
  Object& object = Object::Must(*this);
  Take(object.angles, to);
  object.Moved();
}
void Node::SetScale(Axes to) const {
  Object& object = Object::Must(*this);
  Take(object.scale, to);
  object.Moved();
}
void Node::SetScale(float to) const { SetScale({to, to, to}); }

Vec Node::ToLocal(Vec worldPoint) const { return inside::Inverse(Object::Must(*this).World()).Point(worldPoint); }
Vec Node::ToWorld(Vec localPoint) const { return Object::Must(*this).World().Point(localPoint); }
Vec Node::DirectionToLocal(Vec direction) const {
  return inside::Inverse(Object::Must(*this).World()).Direction(direction);
}
Vec Node::DirectionToWorld(Vec direction) const { return Object::Must(*this).World().Direction(direction); }
Vec Node::WorldScale() const {
  const inside::Affine& world = Object::Must(*this).World();
  return {Length(world.x), Length(world.y), Length(world.z)};
}

// ---- Appearance

void Node::Show() const {
  Object& object = Object::Must(*this);
  object.isActive = true;
  object.UpdateShown();
}
void Node::Hide() const {
  Object& object = Object::Must(*this);
  object.isActive = false;
  object.UpdateShown();
}
bool Node::IsShown() const { return Object::Must(*this).isShown; }

Vec Node::SpriteSize() const {
  const Object& object = Object::Must(*this);
  return object.sprite ? object.sprite->Size() : Vec();
}
Rect Node::Bounds() const { return Object::Must(*this).Bounds(); }

namespace {

void Wear(Node node, std::shared_ptr<const inside::Sprite> sprite) {
  Object& object = Object::Must(node);
  if (!sprite) return;
  // On screens, the Image component decides where the new image appears
  if (object.isOnScreen && object.sprite) node.Add<Image>()->SetSprite(std::move(sprite));
  else object.sprite = std::move(sprite);
}

}  // namespace

void Node::SetSprite(std::string_view path) const { Wear(*this, inside::LoadSprite(path)); }
void Node::SetSprite(const draw::Picture& picture) const { Wear(*this, inside::MakeSprite(picture)); }
void Node::SetColor(Color color) const { Object::Must(*this).color = color; }
void Node::SetAlpha(float alpha) const { Object::Must(*this).alpha = alpha; }

namespace {

void AddMask(Node node, Node shape, bool isHole) {
  Object& from = Object::Must(shape);
  Object::Must(node).masks.push_back({&from, from.generation, isHole});
}

}  // namespace

void Node::MaskInside(Node shape) const { AddMask(*this, shape, false); }
void Node::MaskOutside(Node shape) const { AddMask(*this, shape, true); }
void Node::RemoveMasks() const { Object::Must(*this).masks.clear(); }

Layer Node::Layer() const { return Object::Must(*this).layer; }
void Node::SetLayer(engine::Layer layer) const {
  Object& object = Object::Must(*this);
  object.hasLayer = true;
  object.layer = layer;
}
int Node::Order() const { return Object::Must(*this).order; }
void Node::SetOrder(int order) const {
  Object& object = Object::Must(*this);
  object.hasOrder = true;
  object.order = order;
}

// ---- Name, parent, children

std::string Node::Name() const {
  Object* object = Object::Of(*this);
  return object ? object->name : std::string();
}
void Node::SetName(std::string_view name) const { Object::Must(*this).name = name; }
bool Node::NameContains(std::string_view word) const {
  return Object::Must(*this).name.find(word) != std::string::npos;
}

Node Node::Parent() const {
  Object* object = Object::Of(*this);
  return object && object->parent ? object->parent->Handle() : Node();
}

namespace {

void SetOnScreen(Object& object, bool isOnScreen) {
  object.isOnScreen = isOnScreen;
  for (Object* child : object.children) SetOnScreen(*child, isOnScreen);
}

}  // namespace

void Node::SetParent(Node parent) const {
  Object &object = Object::Must(*this), &above = Object::Must(parent);
  for (Object* o = &above; o; o = o->parent)
    if (o == &object) return LogError(object.name + " can't become a child of itself or of its children");
  if (object.parent == &above) return;
  inside::Affine world = object.World();
  Vec angles = object.WorldAngles();
  std::erase(object.parent->children, &object);
  object.parent = &above;
  above.children.push_back(&object);
  SetOnScreen(object, above.isOnScreen);

  object.position = inside::Inverse(above.World()).Point(world.origin);
  object.isMoved = false;  // otherwise Moved() would skip the children
  object.SetWorldAngles(angles);
  inside::Affine turned = object.World();
  auto fit = [](float& scale, Vec was, Vec is) {
    float length = Length(is);
    if (length > 0) scale *= Length(was) / length;
  };
  fit(object.scale.x, world.x, turned.x);
  fit(object.scale.y, world.y, turned.y);
  fit(object.scale.z, world.z, turned.z);
  object.Moved();
  object.UpdateShown();
}

void Node::SetParentLocally(Node parent) const {
  Object& object = Object::Must(*this);
  Vec position = object.position, angles = object.angles, scale = object.scale;
  SetParent(parent);
  object.position = position, object.angles = angles, object.scale = scale;
  object.Moved();
}

std::vector<Node> Node::Children() const {
  std::vector<Node> children;
  if (Object* object = Object::Of(*this))
    for (Object* child : object->children) children.push_back(child->Handle());
  return children;
}
int Node::ChildCount() const {
  Object* object = Object::Of(*this);
  return object ? int(object->children.size()) : 0;
}
Node Node::Child(int index) const {
  return index >= 0 && index < ChildCount() ? Object::Of(*this)->children[index]->Handle() : Node();
}
Node Node::Child(std::string_view path) const {
  Object* object = Object::Of(*this);
  Object* found = object ? Find(*object, path) : nullptr;
  return found ? found->Handle() : Node();
}

int Node::Index() const {
  Object& object = Object::Must(*this);
  return object.parent ? int(std::ranges::find(object.parent->children, &object) - object.parent->children.begin()) : 0;
}
void Node::SetIndex(int index) const {
  Object& object = Object::Must(*this);
  if (!object.parent) return;
  auto& family = object.parent->children;
  std::erase(family, &object);
  family.insert(family.begin() + std::clamp(index, 0, int(family.size())), &object);
}

Node Node::Create(std::string_view name) const { return inside::NewObject(name, &Object::Must(*this))->Handle(); }
Node Node::CreateCopy(Node original) const {
  return inside::Copy(Object::Must(original), &Object::Must(*this))->Handle();
}
Node Node::CreateFrom(std::string_view scene) const {
  Object* object = inside::CreateScene(scene, Object::Must(*this));
  return object ? object->Handle() : Node();
}

void Node::Destroy(Seconds delay) const {
  Object* object = Object::Of(*this);
  if (!object) return;
  if (delay <= 0s) return inside::DestroyObject(*object);
  inside::DestroyLater(*this, delay);
}

// ---- Tag and object layer

namespace {

std::vector<std::string> objectLayers{"Default"};

void SetObjectLayerBelow(Object& object, std::uint8_t layer) {
  object.objectLayer = layer;
  for (Object* child : object.children) SetObjectLayerBelow(*child, layer);
}

}  // namespace

std::string Node::Tag() const { return Object::Must(*this).tag; }
void Node::SetTag(std::string_view tag) const { Object::Must(*this).tag = tag; }
std::string Node::ObjectLayer() const { return objectLayers[Object::Must(*this).objectLayer]; }
void Node::SetObjectLayer(std::string_view name) const {
  SetObjectLayerBelow(Object::Must(*this), inside::NumberOfObjectLayer(name));
}

std::uint8_t inside::NumberOfObjectLayer(std::string_view name) {
  size_t number = std::ranges::find(objectLayers, name) - objectLayers.begin();
  if (number == 32)
    return LogError("Can't add the object layer \"" + std::string(name) + "\": there can be only 32"), 0;
  if (number == objectLayers.size()) objectLayers.emplace_back(name);
  return std::uint8_t(number);
}

// ---- Components

void Node::MustHave(const Component* component) const {
  Object& object = Object::Must(*this);
  if (std::ranges::count(object.components, component)) return;
  LogError(object.name + " no longer has this component");
  throw inside::UsedDestroyedNode();
}

const std::vector<Component*>& Node::Components() const {
  static const std::vector<Component*> none;
  Object* object = Object::Of(*this);
  if (!object) return none;
  while (!object->pendingComponents.empty()) inside::MakeNextComponent(*object);
  return object->components;
}

Component* Node::Add(Component* (*make)()) const { return Object::Make(Object::Must(*this), {make}); }

void Node::RemoveComponent(Component* component) const {
  MustHave(component);
  inside::RemoveComponent(Object::Must(*this), component);
}

Node Scene() { return inside::RootObject()->Handle(); }

}  // namespace engine
