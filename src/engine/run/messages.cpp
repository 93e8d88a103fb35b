#include "engine/messages.h"

#include <unordered_map>

#include "engine/objects/object.h"

namespace engine::inside {

namespace {

struct Listener {
  const std::type_info& values;
  Hear hear;
  bool isListening = true;
};
using Listeners = std::vector<std::shared_ptr<Listener>>;

std::unordered_map<std::string, Listeners>& All() {
  // Never destroyed: some code listens until the very end
  static auto& all = *new std::unordered_map<std::string, Listeners>;
  return all;
}
Listeners& ListenersTo(const MessageKey& key) { return All()[key.Text()]; }

}  // namespace

Lasting Listen(const MessageKey& key, const std::type_info& values, Hear hear) {
  auto listener = std::make_shared<Listener>(values, std::move(hear));
  ListenersTo(key).push_back(listener);
  return Lasting([key, listener] {
    listener->isListening = false;
    std::erase(ListenersTo(key), listener);
  });
}

void Send(const MessageKey& key, ListenerOrder order, const std::type_info& values, const void* sent) {
  Listeners now = ListenersTo(key);
  if (order == NewestFirst) std::ranges::reverse(now);
  for (auto& listener : now) {
    if (!listener->isListening) continue;
    if (listener->values != values)
      LogError("A listener to " + key.Text() + " expects other parameters than were sent");
    else Guard([&] { listener->hear(sent); });
  }
}

int CountListeners() {
  size_t count = 0;
  for (const auto& [key, listeners] : All()) count += listeners.size();
  return int(count);
}

}  // namespace engine::inside
