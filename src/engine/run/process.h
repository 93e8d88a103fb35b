// What stands behind everything that can be waited for, and behind functions that wait.
#ifndef ENGINE_RUN_PROCESS_H
#define ENGINE_RUN_PROCESS_H

#include <any>
#include <coroutine>

#include "engine/sequence.h"

namespace engine::inside {

struct Function;
struct Life;

// Something that has begun. Whoever does it calls End, once.
struct Process : std::enable_shared_from_this<Process> {
  virtual ~Process() = default;

  void End(std::any answer = {});  // those who wait go on before this returns
  void Stop();                     // those who wait end, too
  bool IsRunning() const { return state == State::Running; }

  static std::shared_ptr<Process> Of(const Awaitable& awaitable) { return awaitable.process_; }

  enum class State { Running, Ended, Stopped } state = State::Running;
  std::any answer;
  std::vector<std::shared_ptr<Function>> waiting;

 protected:
  virtual void WhenEnded() {}
  virtual void WhenStopped() {}  // lets go of what would have ended it
};

// A function with co_await in it, and its place.
struct Function : Process {
  explicit Function(const Component* owner);
  ~Function() override;

  void GoOn();
  void Sleep(std::coroutine_handle<> here, std::shared_ptr<Process> until, bool isOurs);
  void Return(std::coroutine_handle<> here, std::any answer, bool hasFailed);

  const Component* owner;

 protected:
  void WhenStopped() override;

 private:
  void LeaveOwner();

  std::coroutine_handle<> here_;  // only while it waits
  std::shared_ptr<Process> until_;
  bool isOurs_ = false;
};

void StopFunctions(Life&);  // all of a component

// Those that time ends
std::shared_ptr<Process> Timer(Seconds, bool inRealTime);
Awaitable Delay(Seconds, bool inRealTime, std::function<void()>);
std::shared_ptr<Process> AtPhase(FramePhase);
std::shared_ptr<Process> WhenTrue(std::function<bool()>);
int FramesOf(Seconds);  // a time that lasts less than a frame lasts one

// In each frame and each physics step
void EndTimers();
void EndPhase(FramePhase);

}  // namespace engine::inside
#endif
