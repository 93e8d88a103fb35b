// Work beside the game: on a thread of its own, in every frame, or after a while.
#ifndef FOUNDATION_THREADS_H
#define FOUNDATION_THREADS_H

#include <any>
#include <mutex>

#include "engine/run/posted.h"
#include "foundation/singleton.h"

// What is called in every frame, when all that moves has moved. It leaves the list by itself when it goes.
struct IUpdate {
  virtual ~IUpdate();
  virtual void OnUpdate() = 0;
};

// A waiting function that has not begun yet, and will belong to the manager that begins it:
//   [path](const Component& host) { return Load(host, path); }      for Sequence Load(const Component&, std::string)
using HostedSequence = std::function<Sequence(const Component& host)>;

class ThreadManager : public Singleton<ThreadManager> {
 public:
  static void AddUpdate(IUpdate* item);  // twice is once
  static void RemoveUpdate(IUpdate* item);

  static bool IsMainThread() { return engine::IsMainThread(); }
  // At once if this is the main thread, else at the end of the next frame.
  static void MainThread(std::function<void()> action);
  static void MainThread(HostedSequence sequence);
  static void DealyCall(Seconds time, std::function<void()> action);
  static void ChildThread(std::function<void()> action);  // once: all later calls do nothing

 private:
  void AfterMoves(Seconds) override;
  Sequence DoLate(std::function<void()> action);
  void Begin(const HostedSequence& sequence) { Run(sequence(*this)); }

  inline static std::vector<IUpdate*> updates_;
};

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
