// The classes behind everything that can be awaited, and behind coroutines.
#ifndef ENGINE_RUN_PROCESS_H
#define ENGINE_RUN_PROCESS_H

#include <any>
#include <coroutine>

#include "engine/sequence.h"

namespace engine::inside {

struct Function;
struct ComponentState;

// Something that is running. The code that carries it out calls End once.
struct Process : std::enable_shared_from_this<Process> {
  virtual ~Process() = default;

  void End(std::any answer = {});  // continues the coroutines that await this process, before End returns
  void Stop();                     // also stops the coroutines that await this process
  bool IsRunning() const { return state == State::Running; }

  static std::shared_ptr<Process> Of(const Awaitable& awaitable) { return awaitable.process_; }

  enum class State { Running, Ended, Stopped } state = State::Running;
  std::any answer;
  std::vector<std::shared_ptr<Function>> awaitedBy;

 protected:
  virtual void WhenEnded() {}
  virtual void WhenStopped() {}  // cleans up after Stop(); later calls of End() have no effect
};

// A coroutine, and what it is waiting for.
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

  std::coroutine_handle<> here_;  // only set while the coroutine waits
  std::shared_ptr<Process> until_;
  bool isOurs_ = false;
};

void StopFunctions(ComponentState&);  // stops all coroutines of a component

// Processes that end after a time, at a phase of the frame, or when a condition is true
std::shared_ptr<Process> Timer(Seconds, bool inRealTime);
Awaitable Delay(Seconds, bool inRealTime, std::function<void()>);
std::shared_ptr<Process> AtPhase(FramePhase);
std::shared_ptr<Process> WhenTrue(std::function<bool()>);
int FramesOf(Seconds);  // rounded up, at least 1

// Called in each frame and each physics step
void EndTimers();
void EndPhase(FramePhase);

}  // namespace engine::inside
#endif
