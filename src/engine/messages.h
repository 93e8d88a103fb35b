// Messages to all code that listens. A key is a text, such as "ShowBanner", or the value of an enumeration.
#ifndef ENGINE_MESSAGES_H
#define ENGINE_MESSAGES_H

#include <tuple>
#include <typeinfo>

#include "engine/sequence.h"

namespace engine {

class MessageKey {
 public:
  MessageKey(const char* text) : text_(text) {}
  MessageKey(std::string text) : text_(std::move(text)) {}
  template <class E> requires std::is_enum_v<E>
  MessageKey(E value) : text_(typeid(E).name() + (' ' + std::to_string(int(value)))) {}
  const std::string& Text() const { return text_; }

 private:
  std::string text_;
};

enum ListenerOrder { OldestFirst, NewestFirst };

namespace inside {

using Hear = std::function<void(const void* values)>;
Lasting Listen(const MessageKey&, const std::type_info& values, Hear);
void Send(const MessageKey&, ListenerOrder, const std::type_info& values, const void*);
int CountListeners();

template <class T> struct SentAs {
  using Type = T;
};
template <> struct SentAs<const char*> {
  using Type = std::string;
};
template <> struct SentAs<std::string_view> {
  using Type = std::string;
};

}  // namespace inside

// Listens until the returned handle is destroyed. Name the types of the message's parameters:
//   Lasting banner_ = Listen<bool>("ShowBanner", {this, &HomeView::MakeRoom});
template <class... A> Lasting Listen(MessageKey key, std::type_identity_t<Callback<A...>> callback) {
  using Values = std::tuple<A...>;
  return inside::Listen(key, typeid(Values), [callback = std::move(callback)](const void* values) {
    std::apply(callback, *static_cast<const Values*>(values));
  });
}

// Calls all listeners before it returns. Listeners that are added meanwhile don't get this message.
//   Send("ShowBanner", true);
template <class... A> void Send(MessageKey key, ListenerOrder order, A... values) {
  std::tuple<typename inside::SentAs<A>::Type...> all(std::move(values)...);
  inside::Send(key, order, typeid(all), &all);
}
template <class... A> void Send(MessageKey key, A... values) {
  Send(std::move(key), OldestFirst, std::move(values)...);
}

}  // namespace engine
#endif
