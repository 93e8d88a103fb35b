// Contacts between 2D or 3D colliders. They are only computed for components that handle them.
#ifndef ENGINE_TOUCH_CONTACTS_H
#define ENGINE_TOUCH_CONTACTS_H

#include "engine/component.h"

namespace engine::inside {

void StepContacts();                // called in each physics step, after everything has moved
void EndContacts(const Collider&);  // called when a collider is disabled, hidden or destroyed

// areHeard: whether class T overrides WhenMet, WhileMet or WhenParted. If T only inherits such a function, a pointer to
// it has the type `Plain`. A private override isn't accessible here, which makes the `requires` false, too.
template <class T> struct Contacts : T {
  using Plain = void (Component::*)(Ref<Collider>);
  static constexpr bool areHeard = !requires {
    requires std::same_as<decltype(&Contacts::WhenMet), Plain>;
    requires std::same_as<decltype(&Contacts::WhileMet), Plain>;
    requires std::same_as<decltype(&Contacts::WhenParted), Plain>;
  };
};
void HearContacts(Component&);

template <class T> Component* New() {
  T* component = new T;
  if constexpr (Contacts<T>::areHeard) HearContacts(*component);
  return component;
}

}  // namespace engine::inside
#endif
