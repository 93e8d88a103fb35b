#include "engine/run/process.h"

#include <cmath>
#include <deque>
#include <queue>

#include "engine/inside.h"
#include "engine/log.h"
#include "engine/objects/component_state.h"
#include "engine/run/clock.h"

namespace engine {

namespace inside {

// ---- How a process ends

void Process::End(std::any with) {
  if (!IsRunning()) return;
  auto keep = shared_from_this();
  state = State::Ended;
  answer = std::move(with);
  WhenEnded();
  for (auto& function : std::exchange(awaitedBy, {})) function->GoOn();
}

void Process::Stop() {
  if (!IsRunning()) return;
  auto keep = shared_from_this();
  state = State::Stopped;
  WhenStopped();
  for (auto& function : std::exchange(awaitedBy, {})) {
    if (function->IsRunning()) LogDebug("A coroutine was stopped, because what it awaited was stopped");
    function->Stop();
  }
}

std::shared_ptr<Process> Begin() { return std::make_shared<Process>(); }
void End(const std::shared_ptr<Process>& process, std::any answer) { process->End(std::move(answer)); }
bool HasEnded(const Awaitable& awaitable) {
  auto process = Process::Of(awaitable);
  return !process || process->state == Process::State::Ended;
}
const std::any& AnswerOf(const Awaitable& awaitable) {
  static const std::any none;
  auto process = Process::Of(awaitable);
  return process ? process->answer : none;
}

// ---- Coroutines

Function::Function(const Component* owner) : owner(owner) { ComponentState::Of(owner).functions.push_back(this); }

Function::~Function() { LeaveOwner(); }

void Function::LeaveOwner() {
  if (owner) std::erase(ComponentState::Of(owner).functions, this);
  owner = nullptr;
}

void Function::GoOn() {
  if (!IsRunning()) return;
  until_ = nullptr;
  const ComponentState& state = ComponentState::Of(owner);
  AtWork atWork(state.object, state.from.make);
  std::exchange(here_, nullptr).resume();
}

void Function::Sleep(std::coroutine_handle<> at, std::shared_ptr<Process> what, bool ours) {
  if (!IsRunning()) return at.destroy();  // the coroutine was stopped by a function that it has just called
  here_ = at;
  if (what->state == State::Stopped) {
    LogDebug("A coroutine was stopped, because it awaits something that was stopped");
    return Stop();
  }
  until_ = std::move(what);
  isOurs_ = ours;
  until_->awaitedBy.push_back(std::static_pointer_cast<Function>(shared_from_this()));
}

// Destroys the coroutine's variables first, and then resumes the coroutines that await it: they may rely on the
// destructors.
void Function::Return(std::coroutine_handle<> at, std::any with, bool hasFailed) {
  auto keep = shared_from_this();
  LeaveOwner();
  at.destroy();
  if (hasFailed) Stop();
  else End(std::move(with));
}

void Function::WhenStopped() {
  LeaveOwner();
  auto what = std::exchange(until_, nullptr);
  if (what) std::erase_if(what->awaitedBy, [this](auto& function) { return function.get() == this; });
  if (what && isOurs_) what->Stop();
  if (here_) std::exchange(here_, nullptr).destroy();
}

void StopFunctions(ComponentState& state) {
  while (!state.functions.empty()) state.functions.back()->shared_from_this()->Stop();
}

Promise::Promise(const Component* owner) : function(std::make_shared<Function>(owner)) {}
std::shared_ptr<Process> Promise::Begun() const { return function; }

void Promise::unhandled_exception() {
  LogException();
  hasFailed = true;
}

void Promise::Sleep(std::coroutine_handle<> here, const Awaitable& until, bool isOurs) {
  std::shared_ptr(function)->Sleep(here, Process::Of(until), isOurs);
}

void Promise::End(std::coroutine_handle<> here) noexcept {
  std::shared_ptr(function)->Return(here, std::move(answer), hasFailed);
}

Awaitable Promise::After(Seconds time) const {
  bool isOnScreen = function->owner && ComponentState::Of(function->owner).object->isOnScreen;
  return Awaitable(Timer(time, isOnScreen));
}
Awaitable Promise::After(RealTime real) const { return Awaitable(Timer(real.time, true)); }
Awaitable Promise::After(FramePhase phase) const { return Awaitable(AtPhase(phase)); }
Awaitable Promise::After(Until until) const { return Awaitable(WhenTrue(std::move(until.condition))); }

// ---- Timers and conditions

namespace {

struct Due {
  std::int64_t frame;
  std::uint64_t number;
  std::shared_ptr<Process> process;
  bool operator<(const Due& other) const {  // the earliest is the greatest, which priority_queue returns first
    return frame != other.frame ? frame > other.frame : number > other.number;
  }
};
using Timers = std::priority_queue<Due>;
Timers gameTimers, realTimers;
std::uint64_t begunTimers = 0;

struct Condition {
  std::function<bool()> isTrue;
  std::shared_ptr<Process> process;
};
std::deque<Condition> conditions;  // a deque, because checking a condition may add others

std::vector<std::shared_ptr<Process>> atEndOfFrame, atPhysicsStep;

void DropStopped(Timers& timers) {
  while (!timers.empty() && !timers.top().process->IsRunning()) timers.pop();
}

}  // namespace

// Rounds up, with a tolerance: 0.3 s are 18 frames, though 0.3f * 60 is slightly more.
int FramesOf(Seconds time) { return std::max(1, int(std::ceil(time.count() * framesPerSecond - 0.001f))); }

namespace {

void AddTimer(Seconds time, bool inRealTime, std::shared_ptr<Process> process) {
  std::int64_t now = inRealTime ? clock.realFrame : clock.gameFrame;
  (inRealTime ? realTimers : gameTimers).push({now + FramesOf(time), begunTimers++, std::move(process)});
}

}  // namespace

std::shared_ptr<Process> Timer(Seconds time, bool inRealTime) {
  auto process = Begin();
  AddTimer(time, inRealTime, process);
  return process;
}

std::shared_ptr<Process> AtPhase(FramePhase phase) {
  if (phase == NextFrame) return Timer(0s, true);
  return (phase == AtEndOfFrame ? atEndOfFrame : atPhysicsStep).emplace_back(Begin());
}

std::shared_ptr<Process> WhenTrue(std::function<bool()> condition) {
  auto process = Begin();
  bool isTrue = condition();
  if (isTrue) process->End();
  else conditions.push_back({std::move(condition), process});
  return process;
}

void EndTimers() {
  for (;;) {
    DropStopped(gameTimers);
    DropStopped(realTimers);
    bool isGameDue = !gameTimers.empty() && gameTimers.top().frame <= clock.gameFrame;
    bool isRealDue = !realTimers.empty() && realTimers.top().frame <= clock.realFrame;
    if (!isGameDue && !isRealDue) break;
    bool isGameFirst = isGameDue && (!isRealDue || gameTimers.top().number < realTimers.top().number);
    Timers& timers = isGameFirst ? gameTimers : realTimers;
    auto process = timers.top().process;
    timers.pop();
    process->End();
  }
  // Skips conditions that are added during this loop: they were already checked when they were added
  for (size_t i = 0, count = conditions.size(); i < count; i++) {
    auto process = conditions[i].process;
    if (!process->IsRunning()) continue;
    bool isTrue = false;
    if (!Guard([&] { isTrue = conditions[i].isTrue(); })) process->Stop();
    else if (isTrue) process->End();
  }
  std::erase_if(conditions, [](const Condition& condition) { return !condition.process->IsRunning(); });
}

void EndPhase(FramePhase phase) {
  auto& waiting = phase == AtEndOfFrame ? atEndOfFrame : atPhysicsStep;
  if (waiting.empty()) return;
  for (auto& process : std::exchange(waiting, {})) process->End();
}

namespace {

struct Delayed : Process {
  std::function<void()> action;
  void WhenEnded() override { Guard(action); }
};

}  // namespace

Awaitable Delay(Seconds time, bool inRealTime, std::function<void()> action) {
  auto process = std::make_shared<Delayed>();
  process->action = std::move(action);
  AddTimer(time, inRealTime, process);
  return Awaitable(process);
}

void DestroyLater(Node node, Seconds delay) {
  Delay(delay, Object::Of(node)->isOnScreen, [node] { node.Destroy(); });
}

}  // namespace inside

void Awaitable::Stop() const {
  if (auto process = process_) process->Stop();
}
bool Awaitable::IsRunning() const { return process_ && process_->IsRunning(); }

Awaitable Component::After(Seconds time, std::function<void()> action) const {
  auto isAlive = inside::IsAlive(this);
  return inside::Delay(time, state_->object->isOnScreen, [isAlive, state = state_, action = std::move(action)] {
    if (!isAlive()) return;
    inside::AtWork atWork(state->object, state->from.make);
    action();
  });
}

Lasting::Lasting(std::function<void()> end)
    : kept_(nullptr, [end = std::move(end)](void*) {
        bool before = std::exchange(inside::isEndingLasting, true);
        inside::Guard(std::ref(end));  // by reference, not a copy: a mutable function may release what it has captured
        inside::isEndingLasting = before;
      }) {}

}  // namespace engine
