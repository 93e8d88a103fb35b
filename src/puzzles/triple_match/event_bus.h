// How the backpack, the level and its screen tell each other what has happened.
#ifndef PUZZLES_TRIPLE_MATCH_EVENT_BUS_H
#define PUZZLES_TRIPLE_MATCH_EVENT_BUS_H

#include "engine/engine.h"
#include "engine/messages.h"
#include "foundation/object_pool.h"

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

// Spare objects of any type, as they were given back. The last one goes out first.
class GenericObjectPool {
 public:
  template <class T> static std::shared_ptr<T> Get() { return pool_<T>.Get(); }
  template <class T> static void Return(std::shared_ptr<T> spare) { pool_<T>.Recycle(std::move(spare)); }

 private:
  template <class T> static inline QZCommon::UGUI::Collections::Pool<T> pool_;
};

namespace TripleMatch {

enum class EventName {
  CollectItemEvent,  // a name, and false: such a toy has landed in its slot. True: one that had is thrown back
  UpdateCollectNum,  // a name: after each landing, and at the end of a merge
  CombineItemEvent,  // a name: three begin to merge
  WillGameFinish,    // the last toy that is asked for is on its way
  UpdatePropCountEvent,
  UpdateGamePlayGuideEvent,
  CompleteGamePlayGuideEvent,
  // clang-format off
  // Nobody sends these yet.
  StartGameEvent, UpdatePlayerDataEvent, UpdateGamePanelStateEvent, ReviveEvent, UseRushClockEvent, UpdateDownTimeEvent,
  GameCompleteEvent, StartPropUndoGuideEvent, UpdateCurrentLevelCoinEvent, UseItem
  // clang-format on
};

}  // namespace TripleMatch
#endif
