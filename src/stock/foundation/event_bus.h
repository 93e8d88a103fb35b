// Events with an optional owner, sent to the newest listener first. The game itself uses engine/messages.h.
#ifndef STOCK_FOUNDATION_EVENT_BUS_H
#define STOCK_FOUNDATION_EVENT_BUS_H

#include "engine/engine.h"
#include "engine/messages.h"

// Sends events to the newest listener first. Events with an owner reach only listeners registered for that owner. To
// unregister, destroy the handle that Register returns.
class EventManager {
 public:
  template <class... A> using Listener = std::type_identity_t<Callback<A...>>;

  template <class... A> static Lasting Register(const Component* owner, MessageKey name, Listener<A...> action) {
    return Listen<A...>(Key(owner, name), std::move(action));
  }
  template <class... A> static Lasting Register(MessageKey name, Listener<A...> action) {
    return Listen<A...>(Key(nullptr, name), std::move(action));
  }
  template <class... A> static void Send(const Component* owner, MessageKey name, A... values) {
    engine::Send(Key(owner, name), NewestFirst, std::move(values)...);
  }
  template <class... A> static void Send(MessageKey name, A... values) {
    engine::Send(Key(nullptr, name), NewestFirst, std::move(values)...);
  }
  static void Dispose() { age_++; }  // disconnects all present listeners

 private:
  static MessageKey Key(const Component* owner, const MessageKey& name) {
    return std::to_string(age_) + ' ' + std::to_string(std::uintptr_t(owner)) + ' ' + name.Text();
  }
  static inline int age_ = 0;
};

#endif
