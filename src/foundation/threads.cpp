#include "foundation/threads.h"

IUpdate::~IUpdate() { ThreadManager::RemoveUpdate(this); }

void ThreadManager::AddUpdate(IUpdate* item) {
  Instance();
  if (!std::ranges::count(listUpdate, item)) listUpdate.push_back(item);
}
void ThreadManager::RemoveUpdate(IUpdate* item) { std::erase(listUpdate, item); }

// It may change meanwhile.
void ThreadManager::AfterMoves(Seconds) {
  for (size_t i = 0; i < listUpdate.size(); i++) listUpdate[i]->OnUpdate();
}

void ThreadManager::MainThread(std::function<void()> action) {
  if (IsMainThread()) action();
  else Post(std::move(action));
}

void ThreadManager::DealyCall(Seconds time, std::function<void()> action) {
  MainThread([=] { Instance()->After(time, action); });
}

void ThreadManager::ChildThread(std::function<void()> action) {
  static bool hasBegun = false;
  if (!std::exchange(hasBegun, true)) ThreadTask(std::move(action)).Start();
}

Awaitable ThreadTask::Start() const { return CoroutineUtil::Instance()->Do(*this); }

Sequence CoroutineUtil::Do(ThreadTask task) {
  if (task.delay_ > 0s) co_await task.delay_;
  struct Outcome {
    std::any result;
    std::string error;
  };
  auto outcome = std::make_shared<Outcome>();
  auto work = [outcome, work = task.work_] {
    try {
      outcome->result = work();
    } catch (const std::exception& error) {
      outcome->error = error.what();
    } catch (...) {
      outcome->error = "unknown error";
    }
  };
  Later<bool> later;
  Answer<bool> isDone = later.Ask();
  InBackground(work, [later]() mutable { later.Give(true); });
  co_await isDone;

  if (!outcome->error.empty()) co_return task.error_(outcome->error);
  task.complete_();
  task.completeWithResult_(outcome->result);
}

void ThreadMgr::EveryFrame(Seconds) {
  if (ActionsQueue.empty()) return;
  auto action = std::move(ActionsQueue.front());
  ActionsQueue.pop_front();
  action();
}

Awaitable CoroMgr::Wait(Seconds time, Callback<> callback) { return Instance()->After(time, callback); }
Awaitable CoroMgr::Wait(Seconds time, std::function<Sequence()> sequence) {
  return Instance()->WaitAndRun(time, std::move(sequence));
}
Sequence CoroMgr::WaitAndRun(Seconds time, std::function<Sequence()> sequence) {
  co_await time;
  co_await sequence();
}
