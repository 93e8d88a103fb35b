/*
 * Tests the order and separation of event listeners, and the pool that keeps returned objects by
 * type.
 */
#include "stock/foundation/event_bus.h"

#include "levels/toolkit/stage_test.h"
#include "stock/foundation/pools.h"

namespace {

struct EventBus : OnStage {
  const Component* owner = stage.Add<ScreenRect>().operator->();
  Callback<int> Note(std::string letter) {
    return {owner, [=, this](int number) { recorded += letter + std::to_string(number); }};
  }
};

TEST_F(EventBus, NewestListenerIsCalledFirstAndMayRemoveOthers) {
  Lasting a = EventManager::Register<int>("Hop", Note("a")), b = EventManager::Register<int>("Hop", Note("b"));
  EventManager::Send("Hop", 1);
  // As the newest listener, this one runs first and stops b before its turn. So the second event
  // reaches only a.
  Lasting c = EventManager::Register<int>("Hop", {owner, [&](int) { b.Stop(); }});
  EventManager::Send("Hop", 2);
  EXPECT_EQ(recorded, "b1a1a2");
}

TEST_F(EventBus, OwnersHaveSeparateListenersUntilDispose) {
  Lasting all = EventManager::Register<int>("Hop", Note("a")),
          own = EventManager::Register<int>(owner, "Hop", Note("o"));
  EventManager::Send("Hop", 1);
  EventManager::Send(owner, "Hop", 2);
  // Changes the age that is part of each key. The handles still exist, but events 3 and 4 are sent
  // under keys without listeners.
  EventManager::Dispose();
  EventManager::Send("Hop", 3);
  EventManager::Send(owner, "Hop", 4);
  EXPECT_EQ(recorded, "a1o2");
}

TEST_F(EventBus, ObjectPoolKeepsAStackForEachType) {
  for (const char* word : {"a", "b"}) GenericObjectPool::Return(std::make_shared<std::string>(word));
  // No int was returned to the pool, so this is a new one; the strings are kept apart.
  EXPECT_EQ(*GenericObjectPool::Get<int>(), 0);
  // The last string returned comes out first. The third call finds the stack empty and gets a new
  // string.
  for (const char* word : {"b", "a", ""}) EXPECT_EQ(*GenericObjectPool::Get<std::string>(), word);
}

}  // namespace
