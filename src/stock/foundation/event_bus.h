// Messages for one owner, or of which the newest listener hears first. The game sends its own with engine/messages.h.
#ifndef STOCK_FOUNDATION_EVENT_BUS_H
#define STOCK_FOUNDATION_EVENT_BUS_H

#include "engine/engine.h"
#include "engine/messages.h"

// Messages of which the newest listener hears first. Those for an owner reach only who listens for that owner.
// To unregister is to let go of what Register returns.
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
  static void Dispose() { age_++; }  // nobody who listens now hears any more

 private:
  static MessageKey Key(const Component* owner, const MessageKey& name) {
    return std::to_string(age_) + ' ' + std::to_string(std::uintptr_t(owner)) + ' ' + name.Text();
  }
  static inline int age_ = 0;
};

#endif
