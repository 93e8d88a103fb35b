#include "engine/touch/listeners.h"

#include "engine/objects/component_state.h"

namespace engine {

namespace inside {

namespace {

// Another finger, which the component may follow later.
struct Other : Touch {
  bool isThumb = false;   // has rested: from then on only its movements count
  bool isMissed = false;  // has swiped or was lifted while the followed finger was swiping: too late to follow it

  bool HasMoved() const { return now.isSwiping && !now.isResting; }
};

struct Listener {
  const Component* component;
  Finger finger = {};  // the followed finger, as last reported; number 0: none
  std::vector<Other> others;

  // Whether the component keeps its finger when another one goes down. A resting thumb that has never swiped may have
  // picked something up by accident, so another finger always replaces it.
  bool IsBusy() const {
    return finger.number && (!finger.isResting || (finger.isSwiping && ComponentState::Of(component).KeepsFinger()));
  }
};
// Handlers may add listeners; a removed one stays as an empty entry until the end of the frame
std::vector<Listener> listeners;

Listener* Find(const Component* component) {
  auto found = std::ranges::find(listeners, component, &Listener::component);
  return found == listeners.end() ? nullptr : &*found;
}

// Takes the finger by value, as the handler may change the list of listeners.
void Tell(const Component* component, void (ComponentState::*handle)(const Finger&) const, Finger finger) {
  Guard([&] { (ComponentState::Of(component).*handle)(finger); });
}

void TellLifted(Listener& listener, Finger finger) {
  listener.finger.number = 0;
  Tell(listener.component, &ComponentState::HandleFingerUp, finger);
}

void LetWait(Listener& listener) {
  if (listener.finger.number) listener.others.push_back({{AsPressed(listener.finger), listener.finger}, true});
}

void Begin(const Component* component, const Finger& finger) {
  LetWait(*Find(component));
  TakeFinger(*component);
  Listener* listener = Find(component);
  if (!listener || !ComponentState::Of(component).IsAwake() || !ComponentState::Of(component).hasBegun) return;
  listener->finger = finger;
  Tell(component, &ComponentState::HandleFingerDown, finger);
}

// Reports all that the finger has done since it went down, as a single movement.
void CatchUp(const Component* component, const Other& other) {
  Finger way = other.now;
  way.delta = way.position - other.press.position;
  way.isFirstSwipe = true;
  way.isLifted = way.isTap = false;
  auto follows = [&] {
    Listener* listener = Find(component);
    return listener && listener->finger.number == other.now.number ? listener : nullptr;
  };
  if (other.now.isSwiping && follows()) {
    follows()->finger = way;
    Tell(component, &ComponentState::HandleFingerUpdate, way);
  }
  if (other.now.isLifted && follows()) TellLifted(*follows(), other.now);
}

void SeeWhatOthersDo(Listener& listener) {
  const bool isAtWork = listener.IsBusy() && listener.finger.isSwiping;
  for (Other& other : listener.others)
    if (other.now.isResting && !other.isOnThing)
      other.press = AsPressed(other.now), other.isThumb = true, other.isMissed = false;
    else other.isMissed |= isAtWork && (other.now.isSwiping || other.now.isLifted);
  std::erase_if(listener.others, [](const Other& other) {
    return other.now.isLifted && (other.isMissed || (other.isThumb && !other.HasMoved()));
  });
}

// Returns the finger that the component should follow next, if any. While the component is free, any waiting finger
// will do; one that has rested must move first. A rested finger that moves also replaces the followed one, if that one
// hasn't swiped yet.
std::optional<Other> NextToCome(Listener& listener) {
  const bool isFree = !listener.IsBusy(), isUnmoved = !listener.finger.isSwiping;
  auto next = std::ranges::find_if(listener.others, [=](const Other& other) {
    if (other.isMissed) return false;
    return other.isThumb ? other.HasMoved() && (isFree || isUnmoved) : isFree;
  });
  if (next == listener.others.end()) return {};
  const Other other = *next;
  listener.others.erase(next);
  return other;
}

}  // namespace

Finger AsPressed(Finger finger) {
  finger.delta = finger.swipe = {};
  finger.isSwiping = finger.isFirstSwipe = finger.isResting = finger.isLifted = false;
  finger.isNew = true;
  return finger;
}

void TellDown(const Finger& finger) {
  for (size_t i = 0, count = listeners.size(); i < count; i++) {
    if (!listeners[i].component) continue;
    if (listeners[i].IsBusy() || !ComponentState::Of(listeners[i].component).hasBegun)
      listeners[i].others.push_back({{finger, finger}});
    else Begin(listeners[i].component, finger);
  }
}

void TellUpdate(const Finger& finger) {
  for (size_t i = 0; i < listeners.size(); i++) {
    for (Other& other : listeners[i].others)
      if (other.now.number == finger.number) other.now = finger;
    if (listeners[i].finger.number != finger.number) continue;
    listeners[i].finger = finger;
    Tell(listeners[i].component, &ComponentState::HandleFingerUpdate, finger);
  }
}

void TellUp(const Finger& finger) {
  for (size_t i = 0; i < listeners.size(); i++) {
    std::vector<Other>& others = listeners[i].others;
    if (!finger.isLifted) std::erase_if(others, [&](const Other& other) { return other.now.number == finger.number; });
    for (Other& other : others)
      if (other.now.number == finger.number) other.now = finger;
    if (listeners[i].finger.number != finger.number) continue;
    if (finger.isSwiping) SeeWhatOthersDo(listeners[i]);
    TellLifted(listeners[i], finger);
  }
}

void LetOthersCome() {
  for (size_t i = 0; i < listeners.size(); i++) {
    if (!listeners[i].component) continue;
    const ComponentState& state = ComponentState::Of(listeners[i].component);
    if (!state.IsAwake()) std::erase_if(listeners[i].others, [](const Other& other) { return other.now.isLifted; });
    if (!state.hasBegun) continue;
    SeeWhatOthersDo(listeners[i]);
    while (std::optional<Other> next = NextToCome(listeners[i])) {
      const Component* component = listeners[i].component;
      next->press.isAlone = next->now.isAlone;
      Begin(component, next->press);
      CatchUp(component, *next);
      if (!listeners[i].component) break;
    }
  }
}

void TakeFinger(const Component& component) {
  Listener* listener = Find(&component);
  if (listener && listener->finger.number) TellLifted(*listener, listener->finger);
}

void Follow(const Component& component, const Finger& finger) {
  Listener* listener = Find(&component);
  if (!listener) return;
  if (finger.number) LetWait(*listener);
  std::erase_if(listener->others, [&](const Other& other) { return other.now.number == finger.number; });
  listener->finger = finger;
}

void ForgetGoneListeners() {
  std::erase_if(listeners, [](const Listener& listener) {
    return !listener.component || ComponentState::Of(listener.component).isGone;
  });
}

}  // namespace inside

void Component::IgnoreFinger() { inside::Follow(*this, {}); }

void Component::UseFinger() {
  if (const inside::Listener* listener = inside::Find(this)) inside::MarkAsUsed(listener->finger.number);
}

void Component::EnableTouchInput(EarlyFingers early) {
  if (inside::Find(this)) return;
  inside::Listener& listener = inside::listeners.emplace_back(this);
  for (const inside::Touch& touch : inside::TouchesOfScene(early)) listener.others.push_back({touch, !touch.isOnThing});
}

void Component::DismissTouchInput() {
  inside::TakeFinger(*this);
  if (inside::Listener* listener = inside::Find(this)) listener->component = nullptr;
}

}  // namespace engine
