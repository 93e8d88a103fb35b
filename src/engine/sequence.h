// Everything that takes time, and code that waits for it.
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

// Something that has begun and will end: a move, a clip, a sound. Wait for its end with co_await, or let it go on.
// What is stopped, or goes with its thing, never ends, and whoever waits for it ends there, too.
class Awaitable {
 public:
  void Stop() const;  // here and now; twice is harmless
  bool IsRunning() const;

  Awaitable() = default;
  explicit Awaitable(std::shared_ptr<inside::Process> process) : process_(std::move(process)) {}

 protected:
  friend struct inside::Process;
  std::shared_ptr<inside::Process> process_;
};

// The same, but it brings an answer: Node thing = co_await Tapped();
template <class T> class [[nodiscard("co_await it, or Run it beside the rest")]] Answer : public Awaitable {
  using Awaitable::Awaitable;
};

// A function with co_await in it returns a Sequence, or an Answer<T> if it has something to co_return.
//
//   Sequence OpenLid() {
//     co_await lid_.MoveTo({.y = 3}, 0.3s);   one after the other
//     Run(Steam());                            beside the rest
//     co_await 0.5s;                           or NextFrame, AtEndOfFrame, Until([this] { return isHot_; })
//   }
//
// Calling it begins it: it runs to its first wait, then the caller goes on. It ends with its component.
using Sequence = Answer<void>;
inline void Run(const Awaitable&) {}

enum FramePhase { NextFrame, AtEndOfFrame, NextPhysicsStep };  // at the end of a frame it has been drawn
struct Until {
  std::function<bool()> condition;
};  // looked at now, and in each frame

// A time that goes on while the game stands still: co_await RealTime{0.5s}
struct RealTime {
  Seconds time;
};

// Something that goes on as long as it is kept: a looping sound, a finger that shows the way. It ends with its
// variable, so at the latest when the player leaves.
class [[nodiscard("it ends at once unless it is kept")]] Lasting {
 public:
  Lasting() = default;
  explicit Lasting(std::function<void()> end);
  void Stop() { kept_ = nullptr; }

 private:
  std::shared_ptr<void> kept_;
};
enum Endless { Looping };  // PlaySound("dryer", Looping)

// What somebody else calls later: {this, &Level::Next} or {this, [this] { ... }}. Nothing happens once its owner is
// gone. A lambda that captures something does not compile without an owner. It may be replaced while it is called.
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
