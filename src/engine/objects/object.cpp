#include "engine/objects/object.h"

#include <deque>
#include <typeinfo>

#include "engine/draw/drawable.h"
#include "engine/objects/component_state.h"
#include "engine/run/process.h"
#include "engine/run/tweens.h"
#include "engine/touch/colliders.h"

namespace engine::inside {

namespace {

// Objects never move in memory, and their places are reused. The list is never destroyed, because destructors of other
// static data may still use it.
auto& objects = *new std::deque<Object>;
std::vector<Object*> freePlaces;
std::vector<Object*> destroyed;   // objects destroyed in this frame; freed at its end
std::vector<Component*> removed;  // components removed from nodes that still exist

void Unlink(Object& object) {
  if (object.parent) std::erase(object.parent->children, &object);
  object.parent = nullptr;
}

}  // namespace

Node Object::Handle() {
  Node node;
  node.object_ = this;
  node.generation_ = generation;
  return node;
}

Object& Object::Must(const Node& node) {
  if (Object* object = Of(node)) return *object;
  if (isEndingLasting) throw UsedDestroyedNode();
  const std::string who = AtWork::Who();
  LogError((node.object_ ? "A destroyed node was used" : "An empty node was used") + (who.empty() ? "" : " by " + who));
  throw UsedDestroyedNode();
}

std::string PathOf(const Object& object) {
  const bool isPart = object.parent && object.parent != RootObject();
  return isPart ? PathOf(*object.parent) + "/" + object.name : object.name;
}

void LogException() {
  try {
    throw;
  } catch (const UsedDestroyedNode&) {
  } catch (const std::exception& exception) {
    LogError(std::string("Exception: ") + exception.what());
  } catch (...) {
    LogError("Exception of an unknown type");
  }
}

// ---- Creating objects

Object* NewObject(std::string_view name, Object* parent) {
  Object* object;
  if (freePlaces.empty()) {
    object = &objects.emplace_back();
  } else {
    object = freePlaces.back();
    freePlaces.pop_back();
  }
  object->name = name;
  object->parent = parent;
  if (parent) {
    parent->children.push_back(object);
    object->isShown = parent->isShown;
    object->isOnScreen = parent->isOnScreen;
    object->objectLayer = parent->objectLayer;
  }
  return object;
}

Object* RootObject() {
  static Object* root = NewObject("Scene", nullptr);
  return root;
}

int ObjectCount() { return int(objects.size() - freePlaces.size() - destroyed.size()); }

void MakeNextComponent(Object& object) {
  PendingComponent next = object.pendingComponents.front();
  object.pendingComponents.erase(object.pendingComponents.begin());
  Object::Make(object, next);
}

void MakeAnnounced(Object& object) {
  while (!object.pendingComponents.empty()) MakeNextComponent(object);
  for (size_t i = 0; i < object.children.size(); i++) MakeAnnounced(*object.children[i]);
}

namespace {

using Copies = std::vector<std::pair<Object*, Object*>>;  // each original and its copy

Object* CopyBelow(Object& from, Object* into, Copies& copies) {
  Object* to = NewObject(from.name, into);
  copies.emplace_back(&from, to);
  static_cast<NodeProperties&>(*to) = from;
  to->isShown = to->isActive && (!into || into->isShown);
  for (Component* component : from.components) to->pendingComponents.push_back(ComponentState::Of(component).from);
  to->pendingComponents.insert(to->pendingComponents.end(), from.pendingComponents.begin(),
                               from.pendingComponents.end());
  for (size_t i = 0, count = from.children.size(); i < count; i++)
    // Skips the copy itself, which may be a child of the original
    if (from.children[i] != copies[0].second) CopyBelow(*from.children[i], to, copies);
  return to;
}

}  // namespace

Object* Copy(Object& original, Object* parent) {
  Copies copies;
  Object* copy = CopyBelow(original, parent, copies);
  for (auto [from, to] : copies)
    // If the shape of a mask was copied, too, the copy is masked by the copied shape
    for (NodeMask& mask : to->masks) {
      auto shape = std::ranges::find(copies, mask.shape, &Copies::value_type::first);
      if (shape != copies.end()) mask = {shape->second, shape->second->generation, mask.isHole};
    }
  MakeAnnounced(*copy);
  for (auto [from, to] : copies)
    for (const Component* original : from->components)
      for (Component* component : std::vector(to->components)) {
        if (typeid(*component) != typeid(*original)) continue;
        Guard([&] { ComponentState::Of(component).CopyFrom(*original); });
        component->SetEnabled(original->IsEnabled());
      }
  return copy;
}

// ---- Destroying objects

void DestroyObject(Object& top) {
  if (top.isDying || &top == RootObject()) return;
  std::vector<Object*> all;
  auto tell = [&](auto& self, Object& object) -> void {
    all.push_back(&object);
    object.isDying = true;
    for (size_t i = 0; i < object.components.size(); i++) {
      const ComponentState& state = ComponentState::Of(object.components[i]);
      if (state.IsAwake() && state.hasBegun) Guard([&] { state.WhenHidden(); });
      Guard([&] { state.WhenDestroyed(); });
    }
    for (size_t i = 0; i < object.children.size(); i++)
      if (!object.children[i]->isDying) self(self, *object.children[i]);
  };
  tell(tell, top);
  for (Object* object : all)
    for (size_t i = 0; i < object->components.size(); i++) StopFunctions(ComponentState::Of(object->components[i]));
  Unlink(top);
  for (Object* object : all) {
    if (object->tweens > 0) StopTweens(*object);
    for (Component* component : object->components) ComponentState::Of(component).isGone = true;
    object->generation++;
    object->isGone = true;
    destroyed.push_back(object);
  }
}

void RemoveComponent(Object& object, Component* component) {
  ComponentState& state = ComponentState::Of(component);
  if (state.isGone) return;
  if (state.IsAwake() && state.hasBegun) Guard([&] { state.WhenHidden(); });
  Guard([&] { state.WhenDestroyed(); });
  StopFunctions(state);
  state.isGone = true;
  std::erase(object.components, component);
  std::erase_if(object.drawables, [=](Drawable* drawable) { return drawable == component; });
  removed.push_back(component);
}

void FreeDestroyed() {
  while (!destroyed.empty() || !removed.empty()) {  // destroying a component may destroy other objects
    ForgetGoneComponents();
    for (Component* component : std::exchange(removed, {})) delete component;
    std::vector<Object*> now = std::exchange(destroyed, {});
    for (Object* object : now) {
      for (Component* component : object->components) delete component;
      std::uint32_t generation = object->generation;
      *object = Object();
      object->generation = generation;
      freePlaces.push_back(object);
    }
  }
}

// ---- Transform

const Affine& Object::World() {
  if (isMoved) {
    Affine local = Compose(position, angles, scale);
    world = parent ? parent->World() * local : local;
    isMoved = false;
  }
  return world;
}

// Marks the cached transforms of this object and its descendants as outdated. If this object's transform is already
// outdated, those of its descendants are, too.
void Object::Moved() {
  if (isMoved) return;
  isMoved = true;
  for (Object* child : children) child->Moved();
}

void Object::SetWorldPosition(Vec to) {
  if (parent) {
    const Affine& above = parent->World();
    to = above.IsTranslation() ? to - above.origin : Inverse(above).Point(to);
  }
  position = to;
  Moved();
}

namespace {

bool IsUnturned(const Affine& a) {
  return a.x.x > 0 && a.x.y == 0 && a.x.z == 0 && a.y.y > 0 && a.y.x == 0 && a.y.z == 0 && a.z.z > 0;
}

}  // namespace

Vec Object::WorldAngles() {
  if (!parent || IsUnturned(parent->World())) return {Within360(angles.x), Within360(angles.y), Within360(angles.z)};
  return AnglesOf(World());
}

void Object::SetWorldAngles(Vec to) {
  if (parent && !IsUnturned(parent->World())) {
    Affine above = Compose({}, parent->WorldAngles(), {1, 1, 1});
    to = AnglesOf(Inverse(above) * Compose({}, to, {1, 1, 1}));
  }
  angles = to;
  Moved();
}

Rect Object::Bounds() { return World().Around(PictureOf(*this)); }

void Object::UpdateShown() {
  bool now = isActive && (!parent || parent->isShown);
  if (now == isShown) return;
  isShown = now;
  for (size_t i = 0; i < components.size(); i++) {
    const ComponentState& state = ComponentState::Of(components[i]);
    if (!state.hasBegun || !components[i]->IsEnabled()) continue;
    Guard([&] { now ? state.WhenShown() : state.WhenHidden(); });
  }
  for (size_t i = 0; i < children.size(); i++) children[i]->UpdateShown();
}

// ---- Draw order

namespace {

struct Entry {
  Object *object, *sheet;
  Layer layer;
  int order;
  float depth;
  size_t place;
  bool isBlock;

  bool operator<(const Entry& other) const {
    if (layer != other.layer) return layer < other.layer;
    if (order != other.order) return order < other.order;
    if (depth != other.depth) return depth > other.depth;
    return place < other.place;
  }
};
std::vector<Entry> entries;
std::vector<Object*> backToFront;

Vec ahead;  // the direction in which the camera looks
float Along(Vec place) { return Dot(place, ahead); }

// `sheet`: the outermost object with isSheet that contains this one, or null
void Collect(Object& object, bool isTop, Object* sheet) {
  if (!object.isShown) return;
  bool isBlock = !isTop && (object.hasLayer || object.hasOrder);
  Layer layer = isBlock && object.hasLayer ? object.layer : Layer::Default;
  if (!sheet && object.isSheet) sheet = &object;
  float depth = sheet && sheet->isScenery ? INFINITY : Along((sheet ? sheet : &object)->World().origin);
  entries.push_back({&object, sheet, layer, isBlock ? object.order : 0, depth, entries.size(), isBlock});
  if (isBlock) return;
  for (Object* child : object.children) Collect(*child, false, sheet);
}

void SortBlock(Object& top, Object* sheet) {
  size_t begin = entries.size();
  Collect(top, true, sheet);
  if (!std::is_sorted(entries.begin() + begin, entries.end())) std::sort(entries.begin() + begin, entries.end());
  for (size_t i = begin, end = entries.size(); i < end; i++) {
    if (entries[i].isBlock) SortBlock(*entries[i].object, entries[i].sheet);
    else backToFront.push_back(entries[i].object);
  }
  entries.resize(begin);
}

}  // namespace

const std::vector<Object*>& BackToFront(Vec lookingTo) {
  ahead = lookingTo;
  backToFront.clear();
  SortBlock(*RootObject(), nullptr);
  return backToFront;
}

}  // namespace engine::inside
