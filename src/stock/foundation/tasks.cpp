#include "stock/foundation/tasks.h"

#include "engine/time.h"

namespace ThreadManager {

namespace {

class Host : public Singleton<Host> {
 public:
  using Component::After;
  void Begin(const HostedSequence& sequence) { Run(sequence(*this)); }
  Sequence DoLate(std::function<void()> action) {
    co_await AtEndOfFrame;
    action();
  }
};

}  // namespace

void MainThread(std::function<void()> action) {
  if (!action) return;
  if (IsMainThread()) action();
  else Post([action = std::move(action)] { Run(Host::Instance()->DoLate(action)); });
}

void MainThread(HostedSequence sequence) {
  if (sequence) MainThread([=] { Host::Instance()->Begin(sequence); });
}

void DealyCall(Seconds time, std::function<void()> action) {
  if (action) MainThread([=] { Host::Instance()->After(time, action); });
}

void ChildThread(std::function<void()> action) {
  static bool hasBegun = false;
  if (action && !std::exchange(hasBegun, true)) ThreadRuner().Task(std::move(action))->Start();
}

}  // namespace ThreadManager

// ---- Tasks

class ThreadTask : public ITask, public ITaskHandler, public std::enable_shared_from_this<ThreadTask> {
 public:
  ThreadTask(ThreadRuner& runner, std::function<std::any()> work) : runner_(runner), work_(std::move(work)) {}

  ITask& Delay(Seconds time) override { return delay_ = time, *this; }
  ITask& OnComplete(Callback<> callback) override { return complete_ = std::move(callback), *this; }
  ITask& OnComplete(Callback<std::any> callback) override { return completeWithResult_ = std::move(callback), *this; }
  ITask& OnError(Callback<std::string> callback) override { return failed_ = std::move(callback), *this; }
  std::shared_ptr<ITaskHandler> Start() override { return runner_.AddTask(shared_from_this()); }
  void Cancel() override { runner_.Cancel(*this); }

  Seconds DelayTime() const { return delay_; }
  void Begin() {
    InBackground([this] { Work(); }, [task = shared_from_this()] { task->Report(); });
  }

 private:
  void Work() {
    try {
      result_ = work_();
    } catch (const std::exception& error) {
      error_ = error.what();
    } catch (...) {
      error_ = "unknown error";
    }
  }

  void Report() const {
    if (error_) return failed_ ? failed_(*error_) : LogError("A task failed: " + *error_);
    complete_();
    completeWithResult_(result_);
  }

  ThreadRuner& runner_;
  std::function<std::any()> work_;
  Seconds delay_{};
  Callback<> complete_;
  Callback<std::any> completeWithResult_;
  Callback<std::string> failed_;
  std::any result_;
  std::optional<std::string> error_;
};

std::shared_ptr<ITask> ThreadRuner::MakeTask(std::function<std::any()> work) {
  return std::make_shared<ThreadTask>(*this, std::move(work));
}

std::shared_ptr<ITaskHandler> ThreadRuner::AddTask(std::shared_ptr<ThreadTask> task) {
  std::lock_guard lock(mutex_);
  if (task->DelayTime() > 0s) waiting_.push_back({task, GameTime() + task->DelayTime()});
  else task->Begin();
  return task;
}

void ThreadRuner::Cancel(const ThreadTask& task) {
  std::lock_guard lock(mutex_);
  std::erase_if(waiting_, [&](const Waiting& waiting) { return waiting.task.get() == &task; });
}

void ThreadRuner::Update() {
  auto isDue = [now = GameTime()](const Waiting& waiting) { return waiting.until <= now; };
  std::lock_guard lock(mutex_);
  for (const Waiting& waiting : waiting_)
    if (isDue(waiting)) waiting.task->Begin();
  std::erase_if(waiting_, isDue);
}
