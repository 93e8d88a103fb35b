#include "engine/touch/listeners.h"

#include "engine/objects/life.h"

namespace engine {

namespace inside {

namespace {

struct Listener {
  const Component* component;
  std::uint64_t number = 0;  // of the finger that it follows
  Finger finger;             // as it was told last
};
std::vector<Listener> listeners;  // handlers may add some; those that stop leave a gap until the frame's end

Listener* Find(const Component* component) {
  auto found = std::ranges::find(listeners, component, &Listener::component);
  return found == listeners.end() ? nullptr : &*found;
}

// By value: the handler may change the list.
void Tell(const Component* component, void (Life::*handle)(const Finger&) const, Finger finger) {
  Guard([&] { (Life::Of(component).*handle)(finger); });
}

// A thumb that came to rest on something has taken it, too, but never meant to.
bool IsBusy(const Listener& listener) {
  const Finger& finger = listener.finger;
  return listener.number && (!finger.isResting || (finger.isSwiping && Life::Of(listener.component).HoldsOn()));
}

}  // namespace

void TellDown(std::uint64_t number, const Finger& finger) {
  for (size_t i = 0, count = listeners.size(); i < count; i++) {
    if (!listeners[i].component || IsBusy(listeners[i])) continue;
    TakeFinger(*listeners[i].component);
    Listener& listener = listeners[i];
    if (!listener.component) continue;
    const Life& life = Life::Of(listener.component);
    if (!life.IsAwake() || !life.hasBegun) continue;
    listener.number = number;
    listener.finger = finger;
    Tell(listener.component, &Life::HandleFingerDown, finger);
  }
}

void TellUpdate(std::uint64_t number, const Finger& finger) {
  for (size_t i = 0; i < listeners.size(); i++) {
    if (listeners[i].number != number) continue;
    listeners[i].finger = finger;
    Tell(listeners[i].component, &Life::HandleFingerUpdate, finger);
  }
}

void TellUp(std::uint64_t number, const Finger& finger) {
  for (size_t i = 0; i < listeners.size(); i++) {
    if (listeners[i].number != number) continue;
    listeners[i].number = 0;
    Tell(listeners[i].component, &Life::HandleFingerUp, finger);
  }
}

void TakeFinger(const Component& component) {
  Listener* listener = Find(&component);
  if (listener && std::exchange(listener->number, 0)) Tell(&component, &Life::HandleFingerUp, listener->finger);
}

void Follow(const Component& component, std::uint64_t number, const Finger& finger) {
  if (Listener* listener = Find(&component)) *listener = {&component, number, finger};
}

void ForgetGoneListeners() {
  std::erase_if(listeners,
                [](const Listener& listener) { return !listener.component || Life::Of(listener.component).isGone; });
}

}  // namespace inside

void Component::IgnoreFinger() { inside::Follow(*this, 0, {}); }

void Component::EnableTouchInput() {
  if (!inside::Find(this)) inside::listeners.push_back({this});
}

void Component::DismissTouchInput() {
  inside::TakeFinger(*this);
  if (inside::Listener* listener = inside::Find(this)) listener->component = nullptr;
}

}  // namespace engine
