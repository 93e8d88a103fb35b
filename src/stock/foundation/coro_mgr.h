// Singletons that run coroutines for code that isn't in a component, and a queue of actions.
#ifndef STOCK_FOUNDATION_CORO_MGR_H
#define STOCK_FOUNDATION_CORO_MGR_H

#include <deque>

#include "foundation/engine_main_thread_dispatcher.h"

// Runs one action per frame.
class ThreadMgr : public Singleton<ThreadMgr> {
 public:
  std::deque<std::function<void()>> ActionsQueue;

 private:
  void EveryFrame(Seconds) override;
};

// An owner for coroutines like Sequence Load(const CoroutineUtil&, std::string path).
class CoroutineUtil : public Singleton<CoroutineUtil> {};

class CoroMgr : public Singleton<CoroMgr> {
 public:
  // Coroutines start when they are called, so this only returns the handle
  static Awaitable StartCoro(const Sequence& sequence) { return sequence; }
  static void StopCoro(const Awaitable& handle) { handle.Stop(); }
  static Awaitable Wait(Seconds time, Callback<> callback);
  static Awaitable Wait(Seconds time, HostedSequence sequence);

 private:
  Sequence WaitAndRun(Seconds time, HostedSequence sequence);
};

#endif
