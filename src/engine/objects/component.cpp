#include "engine/component.h"

#include <cstdio>
#include <cstdlib>
#include <functional>
#include <span>

#include "engine/inside.h"
#include "engine/objects/component_state.h"
#include "engine/run/process.h"
#include "engine/store/record.h"

namespace engine {

namespace inside {

namespace {

// The component that is being created. The constructor of Component takes its node and settings from here.
struct Making {
  Object* object = nullptr;
  PendingComponent from;
} making;

std::uint32_t lastNumber = 0;

// Calls one function, such as EveryFrame, for all components that override it. The base class's version of the function
// removes the component from the list, so it costs no more time.
struct Calls {
  std::vector<Component*> list;
  bool isOverridden = false;

  template <class F> void CallAll(F function) {
    // The called function may create components, which are added to the list
    for (size_t i = 0; i < list.size(); i++) {
      Component* component = list[i];
      if (!component || !ComponentState::Of(component).IsAwake() || !ComponentState::Of(component).hasBegun) continue;
      isOverridden = true;
      Guard([&] { function(ComponentState::Of(component)); });
      if (!isOverridden) list[i] = nullptr;
    }
  }
  void ForgetGone() {
    std::erase_if(list, [](Component* component) { return !component || ComponentState::Of(component).isGone; });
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
    std::fprintf(stderr, "COMPONENT(%s) exists twice. Scenes refer to components by name: rename the new one.\n", name);
    std::_Exit(1);
  }
  ChainWith(name) = this;
}

std::string AtWork::Who() {
  if (!now_ || !now_->node_) return "";
  for (const Registered* type : Chains())
    for (; type; type = type->next)
      if (type->make == now_->component_) return std::string(type->name) + " of " + PathOf(*now_->node_);
  return PathOf(*now_->node_);
}

Component* Object::Make(Object& object, const PendingComponent& pending) {
  Making before = std::exchange(making, {&object, pending});
  std::vector<Component*>* lists[] = {&object.components, &newComponents, &everyFrame.list, &everyPhysicsStep.list,
                                      &afterMoves.list};
  size_t places[std::size(lists)];
  std::ranges::transform(lists, places, [](auto* list) { return list->size(); });
  Component* component = nullptr;
  AtWork atWork(&object, pending.make);
  Guard([&] { component = pending.make(); });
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
    ComponentState& state = ComponentState::Of(component);
    if (state.isGone) continue;
    if (!state.IsAwake()) {
      newComponents.push_back(component);
      continue;
    }
    state.hasBegun = true;
    Guard([&] { state.BeforeFirstFrame(); });
  }
}

void CallEveryFrame(Seconds time) {
  everyFrame.CallAll([=](ComponentState& state) { state.EveryFrame(time); });
}
void CallEveryPhysicsStep(Seconds time) {
  everyPhysicsStep.CallAll([=](ComponentState& state) { state.EveryPhysicsStep(time); });
}
void CallAfterMoves(Seconds time) {
  afterMoves.CallAll([=](ComponentState& state) { state.AfterMoves(time); });
}

void ForgetGoneComponents() {
  ForgetGoneListeners();
  for (Calls* calls : {&everyFrame, &everyPhysicsStep, &afterMoves}) calls->ForgetGone();
  std::erase_if(newComponents, [](Component* component) { return ComponentState::Of(component).isGone; });
}

// ---- Settings of components

const Json* SettingOf(const Component& component, const char* name) {
  const PendingComponent& from = ComponentState::Of(&component).from;
  for (const Json* settings : {from.overrides, from.settings})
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
                 std::ranges::all_of(items, [](const Json& item) { return item.Double().has_value(); });
  if (!isRight) return LogNotA(what, from), false;
  for (size_t i = 0; i < items.size(); i++) *to.begin()[i] = float(*items[i].Double());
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
  return [object = ComponentState::Of(owner).object, generation = ComponentState::Of(owner).object->generation,
          number = ComponentState::NumberOf(owner)] {
    if (object->generation != generation) return false;
    return std::ranges::any_of(object->components,
                               [=](Component* component) { return ComponentState::NumberOf(component) == number; });
  };
}

}  // namespace inside

// ---- Component

Component::Component() : object(inside::making.object->Handle()), number_(++inside::lastNumber) {
  state_ = new inside::ComponentState{.component = this, .object = inside::making.object, .from = inside::making.from};
}

Component::~Component() {
  if (state_->hearsContacts) inside::contactListeners--;
  delete state_;
}

void Component::SetEnabled(bool isEnabled) {
  if (isEnabled_ == isEnabled) return;
  bool wasAwake = state_->IsAwake();
  isEnabled_ = isEnabled;
  if (state_->IsAwake()) inside::Guard([this] { WhenShown(); });
  else if (wasAwake) inside::Guard([this] { state_->WhenHidden(); });
}

void Component::EveryFrame(Seconds) { inside::everyFrame.isOverridden = false; }
void Component::EveryPhysicsStep(Seconds) { inside::everyPhysicsStep.isOverridden = false; }
void Component::AfterMoves(Seconds) { inside::afterMoves.isOverridden = false; }

inside::Found Component::Child(std::string_view path) const {
  Node child = object.Child(path);
  if (!child) LogError(object.Name() + " has no child \"" + std::string(path) + "\"");
  return {child};
}

}  // namespace engine
