/*
 * Runs queued actions one per frame, and delayed work as coroutines of a singleton.
 */
#include "stock/foundation/coro_mgr.h"

void ThreadMgr::EveryFrame(Seconds) {
  if (ActionsQueue.empty()) return;
  // The action leaves the queue before it runs, so it may itself change the queue.
  auto action = std::move(ActionsQueue.front());
  ActionsQueue.pop_front();
  action();
}

Awaitable CoroMgr::Wait(Seconds time, Callback<> callback) { return Instance()->After(time, callback); }
Awaitable CoroMgr::Wait(Seconds time, HostedSequence sequence) {
  return Instance()->WaitAndRun(time, std::move(sequence));
}
Sequence CoroMgr::WaitAndRun(Seconds time, HostedSequence sequence) {
  co_await time;
  co_await sequence(*this);
}
