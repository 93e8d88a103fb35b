/*
 * Passes immediate actions straight to the engine's Post, and keeps delayed ones in a list until
 * DelayLaunch is true; EveryFrame then posts and runs them.
 */
#include "foundation/engine_main_thread_dispatcher.h"

#include <mutex>

#include "engine/run/posted.h"

namespace {

std::mutex mutex;
std::vector<std::function<void()>> delayedActions;

}  // namespace

void EngineMainThreadDispatcher::Enqueue(std::function<void()> action, bool delayed) {
  if (!delayed) return Post(std::move(action));
  std::lock_guard lock(mutex);
  delayedActions.push_back(std::move(action));
}

void EngineMainThreadDispatcher::Enqueue(std::function<void()> action, Seconds delay, bool delayed) {
  // Instance() is called inside the action, thus on the main thread, as the singleton requires.
  Enqueue([=] { Instance()->After(delay, action); }, delayed);
}

void EngineMainThreadDispatcher::Enqueue(HostedSequence sequence, bool delayed) {
  Enqueue([=] { Instance()->Begin(sequence); }, delayed);
}

// Runs the delayed actions, including those that they add. The other actions of this frame have already run.
void EngineMainThreadDispatcher::EveryFrame(Seconds) {
  while (DelayLaunch) {
    std::vector<std::function<void()>> actions;
    {
      // Held only for the swap: an action that enqueues a delayed one locks this mutex again,
      // which would deadlock if it were still held.
      std::lock_guard lock(mutex);
      actions.swap(delayedActions);
    }
    if (actions.empty()) return;
    for (auto& action : actions) Post(std::move(action));
    RunPosted();
  }
}
