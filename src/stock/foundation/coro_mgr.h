// Managers that wait for others: functions that belong to no thing of the scene, and a queue.
#ifndef STOCK_FOUNDATION_CORO_MGR_H
#define STOCK_FOUNDATION_CORO_MGR_H

#include <deque>

#include "foundation/engine_main_thread_dispatcher.h"

// Takes one action in each frame.
class ThreadMgr : public Singleton<ThreadMgr> {
 public:
  std::deque<std::function<void()>> ActionsQueue;

 private:
  void EveryFrame(Seconds) override;
};

// For waiting functions that belong to no thing of the scene: Sequence Load(const CoroutineUtil&, std::string path)
class CoroutineUtil : public Singleton<CoroutineUtil> {};

class CoroMgr : public Singleton<CoroMgr> {
 public:
  static Awaitable StartCoro(const Sequence& sequence) { return sequence; }  // it has begun when it was called
  static void StopCoro(const Awaitable& handle) { handle.Stop(); }
  static Awaitable Wait(Seconds time, Callback<> callback);
  static Awaitable Wait(Seconds time, HostedSequence sequence);

 private:
  Sequence WaitAndRun(Seconds time, HostedSequence sequence);
};

#endif
