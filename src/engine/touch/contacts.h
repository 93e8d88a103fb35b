// Colliders that meet. Only those that somebody hears of cost anything.
#ifndef ENGINE_TOUCH_CONTACTS_H
#define ENGINE_TOUCH_CONTACTS_H

#include "engine/component.h"

namespace engine::inside {

void StepContacts();                // in each physics step, when all has moved
void EndContacts(const Collider&);  // it isn't felt any more

// Whether a class has a WhenMet, WhileMet or WhenParted of its own. All others share those of the base; private ones
// can't be seen from here, so they are not the base's.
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
