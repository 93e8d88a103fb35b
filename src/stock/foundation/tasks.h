// Work beside the game: on a thread of its own, or handed over to the main thread, now or after a while.
#ifndef STOCK_FOUNDATION_TASKS_H
#define STOCK_FOUNDATION_TASKS_H

#include <any>
#include <mutex>

#include "engine/run/posted.h"
#include "foundation/engine_main_thread_dispatcher.h"
#include "foundation/threads.h"

namespace ThreadManager {

using engine::IsMainThread;
// At once if this is the main thread, else at the end of the next frame.
void MainThread(std::function<void()> action);
void MainThread(HostedSequence sequence);
void DealyCall(Seconds time, std::function<void()> action);
void ChildThread(std::function<void()> action);  // once: all later calls do nothing

}  // namespace ThreadManager

struct ITaskHandler {
  virtual ~ITaskHandler() = default;
  virtual void Cancel() = 0;  // as long as it waits for its delay
};

// Work on a thread of its own. Whoever wants to know of its end hears it on the main thread. An error that nobody
// wants to hear of is logged.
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

// Makes tasks, and holds those that wait for their delay. It must be there for as long as somebody starts or cancels
// one of them.
class ThreadRuner {
 public:
  template <class F> std::shared_ptr<ITask> Task(F work) {
    if constexpr (std::is_void_v<std::invoke_result_t<F>>) return MakeTask([=] { return work(), std::any(); });
    else return MakeTask([=] { return std::any(work()); });
  }
  std::shared_ptr<ITaskHandler> AddTask(std::shared_ptr<ThreadTask> task);
  void Cancel(const ThreadTask& task);
  void Update();  // begins those whose time has come: whoever delays tasks calls it in each frame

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
