#include "engine/component.h"

#include <cstdio>
#include <cstdlib>
#include <functional>
#include <span>

#include "engine/inside.h"
#include "engine/objects/life.h"
#include "engine/run/process.h"
#include "engine/store/record.h"

namespace engine {

namespace inside {

namespace {

// The component that is being created. The constructor of Component takes its node and settings from here.
struct Making {
  Object* object = nullptr;
  Announced from;
} making;

std::uint32_t lastNumber = 0;

// Calls one function, such as EveryFrame, for all components that override it. The base class's version of the function
// removes the component from the list, so it costs no more time.
struct Calls {
  std::vector<Component*> list;
  bool isWanted = false;

  template <class F> void CallAll(F function) {
    // The called function may create components, which are added to the list
    for (size_t i = 0; i < list.size(); i++) {
      Component* component = list[i];
      if (!component || !Life::Of(component).IsAwake() || !Life::Of(component).hasBegun) continue;
      isWanted = true;
      Guard([&] { function(Life::Of(component)); });
      if (!isWanted) list[i] = nullptr;
    }
  }
  void ForgetGone() {
    std::erase_if(list, [](Component* component) { return !component || Life::Of(component).isGone; });
  }
};
Calls everyFrame, everyPhysicsStep, afterMoves;
std::vector<Component*> newComponents;

std::span<const Registered*> Chains() {
  static const Registered* chains[1024];
  return chains;
}
const Registered*& ChainWith(std::string_view name) {
  return Chains()[std::hash<std::string_view>()(name) % Chains().size()];
}

}  // namespace

Make ComponentType(std::string_view name) {
  const Registered* type = ChainWith(name);
  while (type && type->name != name) type = type->next;
  return type ? type->make : nullptr;
}

Registered::Registered(const char* name, Make make) : name(name), make(make), next(ChainWith(name)) {
  if (ComponentType(name)) {
    // Exits at once, because two classes have this name, and the linker would decide which one a scene gets. Prints to
    // stderr, because this runs before main, when there is no log yet.
    std::fprintf(stderr, "COMPONENT(%s) is there twice. Scenes know components by name: rename the new one.\n", name);
    std::_Exit(1);
  }
  ChainWith(name) = this;
}

std::string AtWork::Who() {
  if (!now_ || !now_->thing_) return "";
  for (const Registered* type : Chains())
    for (; type; type = type->next)
      if (type->make == now_->component_) return std::string(type->name) + " of " + PathOf(*now_->thing_);
  return PathOf(*now_->thing_);
}

Component* Object::Make(Object& object, const Announced& announced) {
  Making before = std::exchange(making, {&object, announced});
  std::vector<Component*>* lists[] = {&object.components, &newComponents, &everyFrame.list, &everyPhysicsStep.list,
                                      &afterMoves.list};
  size_t places[std::size(lists)];
  std::ranges::transform(lists, places, [](auto* list) { return list->size(); });
  Component* component = nullptr;
  AtWork atWork(&object, announced.make);
  Guard([&] { component = announced.make(); });
  making = before;
  // Inserts the component before those that its fields have created meanwhile, so its functions are called first
  for (size_t i = 0; component && i < std::size(lists); i++)
    lists[i]->insert(lists[i]->begin() + std::ptrdiff_t(std::min(places[i], lists[i]->size())), component);
  return component;
}

void BeginNewComponents() {
  // Static, to reuse its memory in every frame
  static std::vector<Component*> waiting;
  waiting.swap(newComponents);
  newComponents.clear();
  for (Component* component : waiting) {
    Life& life = Life::Of(component);
    if (life.isGone) continue;
    if (!life.IsAwake()) {
      newComponents.push_back(component);
      continue;
    }
    life.hasBegun = true;
    Guard([&] { life.BeforeFirstFrame(); });
  }
}

void CallEveryFrame(Seconds time) {
  everyFrame.CallAll([=](Life& life) { life.EveryFrame(time); });
}
void CallEveryPhysicsStep(Seconds time) {
  everyPhysicsStep.CallAll([=](Life& life) { life.EveryPhysicsStep(time); });
}
void CallAfterMoves(Seconds time) {
  afterMoves.CallAll([=](Life& life) { life.AfterMoves(time); });
}

void ForgetGoneComponents() {
  ForgetGoneListeners();
  for (Calls* calls : {&everyFrame, &everyPhysicsStep, &afterMoves}) calls->ForgetGone();
  std::erase_if(newComponents, [](Component* component) { return Life::Of(component).isGone; });
}

// ---- Settings of components

const Json* SettingOf(const Component& component, const char* name) {
  const Announced& from = Life::Of(&component).from;
  for (const Json* settings : {from.before, from.settings})
    if (const Json* said = settings ? settings->Find(name) : nullptr) return said;
  return nullptr;
}

void LogNotA(const char* what, const Json& value) {
  LogError(value.Where() + ": expected " + what + ", but found " + value.ToText());
}

namespace {

bool ReadNumbers(const Json& from, const char* what, std::initializer_list<float*> to, size_t least) {
  auto items = from.Items();
  bool isRight = items.size() >= least && items.size() <= to.size() &&
                 std::ranges::all_of(items, [](const Json& item) { return item.Real().has_value(); });
  if (!isRight) return LogNotA(what, from), false;
  for (size_t i = 0; i < items.size(); i++) *to.begin()[i] = float(*items[i].Real());
  return true;
}

}  // namespace

void Read(const Json& from, bool& to) {
  if (!FromJson(from, to)) LogNotA("true or false", from);
}
void Read(const Json& from, int& to) {
  if (!FromJson(from, to)) LogNotA("a whole number of 32 bits", from);
}
void Read(const Json& from, float& to) {
  if (!FromJson(from, to)) LogNotA("a number", from);
}
void Read(const Json& from, std::string& to) {
  if (!FromJson(from, to)) LogNotA("a string", from);
}
void Read(const Json& from, Vec& to) { ReadNumbers(from, "a point", {&to.x, &to.y, &to.z}, 2); }
void Read(const Json& from, Rect& to) { ReadNumbers(from, "a rectangle", {&to.x, &to.y, &to.width, &to.height}, 4); }
void Read(const Json& from, Color& to) {
  if (auto value = from.Text()) to = Color(value->c_str());
  else LogNotA("a colour", from);
}
size_t Count(const Json& list) {
  if (!list.IsList()) LogNotA("a list", list);
  return list.Items().size();
}
const Json& At(const Json& list, size_t place) { return list.Items()[place]; }

// ---- Callbacks

std::function<bool()> IsAlive(const Component* owner) {
  return [object = Life::Of(owner).object, life = Life::Of(owner).object->life, number = Life::NumberOf(owner)] {
    if (object->life != life) return false;
    return std::ranges::any_of(object->components,
                               [=](Component* component) { return Life::NumberOf(component) == number; });
  };
}

}  // namespace inside

// ---- Component

Component::Component() : object(inside::making.object->Handle()), number_(++inside::lastNumber) {
  life_ = new inside::Life{.component = this, .object = inside::making.object, .from = inside::making.from};
}

Component::~Component() {
  if (life_->hearsContacts) inside::contactHearers--;
  delete life_;
}

void Component::SetEnabled(bool isEnabled) {
  if (isEnabled_ == isEnabled) return;
  bool wasAwake = life_->IsAwake();
  isEnabled_ = isEnabled;
  if (life_->IsAwake()) inside::Guard([this] { WhenShown(); });
  else if (wasAwake) inside::Guard([this] { life_->WhenHidden(); });
}

void Component::EveryFrame(Seconds) { inside::everyFrame.isWanted = false; }
void Component::EveryPhysicsStep(Seconds) { inside::everyPhysicsStep.isWanted = false; }
void Component::AfterMoves(Seconds) { inside::afterMoves.isWanted = false; }

inside::Found Component::Child(std::string_view path) const {
  Node child = object.Child(path);
  if (!child) LogError(object.Name() + " has no child \"" + std::string(path) + "\"");
  return {child};
}

}  // namespace engine
