// How a claw machine and its controls send their events.
#ifndef LEVELS_ARCADE_CATCH_DOLL_EVENT_CENTER_H
#define LEVELS_ARCADE_CATCH_DOLL_EVENT_CENTER_H

#include "engine/log.h"
#include "engine/messages.h"
#include "engine/store/enum_names.h"
#include "levels/arcade/CatchDoll/claw_events.h"

namespace Catch {

// They are messages like all others. But one that nobody hears is complained about: then the machine lacks a part.
// To remove a listener is to let go of what AddEventListener returns.
class EventCenter {
 public:
  template <class... A>
  static Lasting AddEventListener(EventType event, std::type_identity_t<Callback<A...>> listener) {
    listeners_[int(event)]++;
    return Lasting([event, age = age_, hearing = Listen<A...>(Key(event), std::move(listener))] {
      if (age == age_) listeners_[int(event)]--;
    });
  }

  template <class... A> static void BroadcastEvent(EventType event, A... value) {
    const std::string that = sizeof...(A) == 0 ? "该" : "";
    if (listeners_[int(event)] == 0)
      LogWarning(std::string(NameOf(event)) + that + "事件已经不存在，广播无效！ (the event has no listeners)");
    Send(Key(event), std::move(value)...);
  }

  static void RemoveAll() { age_++, std::ranges::fill(listeners_, 0); }  // nobody who listens now hears any more

 private:
  static MessageKey Key(EventType event) { return std::string(NameOf(event)) + ' ' + std::to_string(age_); }

  static inline int age_ = 0;
  static inline int listeners_[int(EventType::CloseClawMachine) + 1] = {};  // to each event
};

}  // namespace Catch

#endif
