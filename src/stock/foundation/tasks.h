// Runs work on background threads, or hands it to the main thread, optionally after a delay.
#ifndef STOCK_FOUNDATION_TASKS_H
#define STOCK_FOUNDATION_TASKS_H

#include <any>
#include <mutex>

#include "engine/run/posted.h"
#include "foundation/engine_main_thread_dispatcher.h"
#include "foundation/threads.h"

namespace ThreadManager {

using engine::IsMainThread;
// Runs the action on the main thread: at once if called there, otherwise at the end of the next frame.
void MainThread(std::function<void()> action);
void MainThread(HostedSequence sequence);
void DealyCall(Seconds time, std::function<void()> action);
void ChildThread(std::function<void()> action);  // works only once: later calls do nothing

}  // namespace ThreadManager

struct ITaskHandler {
  virtual ~ITaskHandler() = default;
  virtual void Cancel() = 0;  // has an effect only while the task waits for its delay
};

// Work on a background thread. The callbacks run on the main thread. Errors without an OnError callback are logged.
//   runner_.Task([board] { return Solve(board); })->OnComplete({this, &Hint::Show}).Start();
struct ITask {
  virtual ~ITask() = default;
  virtual ITask& Delay(Seconds time) = 0;
  virtual ITask& OnComplete(Callback<> callback) = 0;
  virtual ITask& OnComplete(Callback<std::any> callback) = 0;
  virtual ITask& OnError(Callback<std::string> callback) = 0;
  virtual std::shared_ptr<ITaskHandler> Start() = 0;
};

class ThreadTask;

// Creates tasks, and holds the delayed ones. It must outlive every use of its tasks.
class ThreadRuner {
 public:
  template <class F> std::shared_ptr<ITask> Task(F work) {
    if constexpr (std::is_void_v<std::invoke_result_t<F>>) return MakeTask([=] { return work(), std::any(); });
    else return MakeTask([=] { return std::any(work()); });
  }
  std::shared_ptr<ITaskHandler> AddTask(std::shared_ptr<ThreadTask> task);
  void Cancel(const ThreadTask& task);
  void Update();  // starts the delayed tasks that are due; call it every frame if you delay tasks

 private:
  std::shared_ptr<ITask> MakeTask(std::function<std::any()> work);

  struct Waiting {
    std::shared_ptr<ThreadTask> task;
    Seconds until;
  };
  std::mutex mutex_;
  std::vector<Waiting> waiting_;
};

#endif
