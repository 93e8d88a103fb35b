// Coroutines, and everything that they can await.
#ifndef ENGINE_SEQUENCE_H
#define ENGINE_SEQUENCE_H

#include <concepts>
#include <functional>
#include <memory>

#include "engine/values.h"

namespace engine {

class Component;
namespace inside {
struct Process;
}

// Something that is running and will end, such as a tween, an animation clip or a sound. co_await waits for its end;
// ignoring it is fine, too. If it is stopped, or destroyed with its node, the coroutines that await it are stopped as
// well.
class Awaitable {
 public:
  void Stop() const;  // takes effect immediately; may be called twice
  bool IsRunning() const;

  Awaitable() = default;
  explicit Awaitable(std::shared_ptr<inside::Process> process) : process_(std::move(process)) {}

 protected:
  friend struct inside::Process;
  std::shared_ptr<inside::Process> process_;
};

// An Awaitable that returns a value: Node hit = co_await Tapped();
template <class T> class [[nodiscard("co_await it, or start it with Run")]] Answer : public Awaitable {
  using Awaitable::Awaitable;
};

// A coroutine, that is, a function with a co_await in it, returns a Sequence, or an Answer<T> if it has a value to
// co_return.
//
//   Sequence OpenLid() {
//     co_await lid_.MoveTo({.y = 3}, 0.3s);   waits until the move has ended
//     Run(Steam());                           starts another coroutine, without waiting for it
//     co_await 0.5s;                          or NextFrame, AtEndOfFrame, Until([this] { return isHot_; })
//   }
//
// Calling the function starts the coroutine: it runs to its first co_await, and then returns to the caller. A coroutine
// is stopped when its component is destroyed.
using Sequence = Answer<void>;
inline void Run(const Awaitable&) {}

// AtEndOfFrame: when all nodes have moved, before the frame is drawn
enum FramePhase { NextFrame, AtEndOfFrame, NextPhysicsStep };
// Waits until the condition is true. It is checked immediately, and then in every frame.
struct Until {
  std::function<bool()> condition;
};

// A time that also passes while the game is paused: co_await RealTime{0.5s}
struct RealTime {
  Seconds time;
};

// An effect that lasts until this handle is destroyed, such as a looping sound or a guide hand. If a level keeps the
// handle in a member, the effect ends at the latest when the player leaves the level.
class [[nodiscard("the effect ends at once unless you keep this handle")]] Lasting {
 public:
  Lasting() = default;
  explicit Lasting(std::function<void()> end);
  void Stop() { kept_ = nullptr; }

 private:
  std::shared_ptr<void> kept_;
};
enum Endless { Looping };  // selects the endless variant of a function: PlaySound("dryer", Looping)

// A callback with an owner: {this, &Level::Next} or {this, [this] { ... }}. Once the owner is destroyed, calling it
// does nothing. A lambda with captures doesn't compile without an owner. The callback may be replaced while it runs.
template <class... A> class Callback {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}
  template <class F> requires(std::is_empty_v<F> && std::invocable<F, A...>) Callback(F f) : f_(Keep(f)) {}
  template <class F> requires std::invocable<F, A...> Callback(const Component* owner, F f);
  template <class C, class B, class R> requires std::derived_from<C, B> Callback(C* owner, R (B::*f)(A...));
  void operator()(A... values) const {
    if (auto f = f_) (*f)(values...);
  }
  explicit operator bool() const { return bool(f_); }

 private:
  using Function = std::function<void(A...)>;
  static std::shared_ptr<const Function> Keep(Function f) { return std::make_shared<const Function>(std::move(f)); }
  std::shared_ptr<const Function> f_;
};

}  // namespace engine
#endif
