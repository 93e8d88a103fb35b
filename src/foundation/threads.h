// Work beside the game: on a thread of its own, in every frame, or after a while.
#ifndef FOUNDATION_THREADS_H
#define FOUNDATION_THREADS_H

#include <any>
#include <deque>

#include "engine/run/posted.h"
#include "foundation/singleton.h"

// What is called in every frame, when all that moves has moved. It leaves the list by itself when it goes.
struct IUpdate {
  virtual ~IUpdate();
  virtual void OnUpdate() = 0;
};

class ThreadManager : public Singleton<ThreadManager> {
 public:
  static void AddUpdate(IUpdate* item);  // twice is once
  static void RemoveUpdate(IUpdate* item);

  static bool IsMainThread() { return engine::IsMainThread(); }
  static void MainThread(std::function<void()> action);  // at once if this is the main thread
  static void DealyCall(Seconds time, std::function<void()> action);
  static void ChildThread(std::function<void()> action);  // once: all later calls do nothing

 private:
  void AfterMoves(Seconds) override;
  inline static std::vector<IUpdate*> listUpdate;
};

// Work on a thread of its own. Whoever wants to know of its end hears it on the main thread.
//   ThreadTask([] { return Solve(board); }).OnComplete({this, &Hint::Show}).Start();
class ThreadTask {
 public:
  template <class F> explicit ThreadTask(F work) {
    if constexpr (std::is_void_v<std::invoke_result_t<F>>) work_ = [=] { return work(), std::any(); };
    else work_ = [=] { return std::any(work()); };
  }
  ThreadTask& Delay(Seconds time) { return delay_ = time, *this; }
  ThreadTask& OnComplete(Callback<> callback) { return complete_ = std::move(callback), *this; }
  ThreadTask& OnComplete(Callback<std::any> callback) { return completeWithResult_ = std::move(callback), *this; }
  ThreadTask& OnError(Callback<std::string> callback) { return error_ = std::move(callback), *this; }
  Awaitable Start() const;  // once it is stopped, nobody hears of it

 private:
  friend class CoroutineUtil;
  std::function<std::any()> work_;
  Seconds delay_{};
  Callback<> complete_;
  Callback<std::any> completeWithResult_;
  Callback<std::string> error_;
};

// Takes one action in each frame.
class ThreadMgr : public Singleton<ThreadMgr> {
 public:
  std::deque<std::function<void()>> ActionsQueue;

 private:
  void EveryFrame(Seconds) override;
};

// For waiting functions that belong to no thing of the scene: Sequence Load(const CoroutineUtil&, std::string path)
class CoroutineUtil : public Singleton<CoroutineUtil> {
 public:
  Sequence Do(ThreadTask task);
};

class CoroMgr : public Singleton<CoroMgr> {
 public:
  static Awaitable StartCoro(const Sequence& sequence) { return sequence; }  // it has begun when it was called
  static void StopCoro(const Awaitable& handle) { handle.Stop(); }
  static Awaitable Wait(Seconds time, Callback<> callback);
  static Awaitable Wait(Seconds time, std::function<Sequence()> sequence);

 private:
  Sequence WaitAndRun(Seconds time, std::function<Sequence()> sequence);
};

#endif
