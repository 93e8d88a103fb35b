// Tweens: animated moves, rotations and fades, and numbers that count up.
#ifndef ENGINE_TWEEN_H
#define ENGINE_TWEEN_H

#include <cmath>
#include <type_traits>

#include "engine/sequence.h"

namespace engine {

class Node;

// An animated change, as MoveTo and similar functions return it. Options can be added at once or later, in any order:
//   cloud_.MoveTo({.x = 5}, 2s).Delay(0.5s).ThereAndBack();
// The change begins when the engine next updates all tweens, from the values of that moment.
class Tween : public Awaitable {
 public:
  using Awaitable::Awaitable;

  // Timing
  Tween Delay(Seconds) const;
  Tween AtSpeed(float unitsPerSecond) const;  // replaces the duration
  Tween Repeat(int times) const;              // restarts from the start value each time
  Tween Repeat(Endless) const;
  Tween ThereAndBack(int ways = 2) const;  // 3: there, back, and there again
  Tween ThereAndBack(Endless) const;
  Tween InRealTime() const;  // also runs while the game is paused

  // Easing
  Tween Eased(Ease) const;
  Tween Eased(std::vector<Vec> curve) const;  // points of {time, progress}, such as {{0, 0}, {0.3, 1.2}, {1, 1}}

  // Values. These options and AtSpeed are only for tweens of a position, angles, scale or alpha.
  Tween From(Axes) const;  // sets this start value immediately
  Tween From(float) const;
  Tween Relative() const;      // the target value is an offset from the start value
  Tween FullTurn() const;      // rotates by the whole difference of the angles, instead of the shortest way
  Tween ShortestTurn() const;  // rotates around all axes in one movement, the shortest possible
  Tween CurvedThrough(std::vector<Axes> points) const;
  Tween StraightThrough(std::vector<Axes> points) const;

  // Callbacks. A coroutine that awaits the tween needs none of them.
  Tween OnStep(Callback<>) const;
  Tween OnEnd(Callback<>) const;

  // Only for Change(...): lets StopTweens() of this node stop the tween, too
  Tween OwnedBy(Node node) const;
  Tween EndWith(Node node) const;  // also stops the tween when this node is destroyed

  // Stop() leaves the values as they are at that moment. Other ways to control a tween:
  void Complete() const;  // jumps to the end or, if the tween is endless, to its target value
  void Pause() const;
  void PauseAt(Seconds) const;  // pauses the tween in the state that it has after this time
  void Restart() const;         // begins again at the start value, with the delay; also works after the tween has ended
  void BackToStart() const;     // restores the start value, and waits for Restart()

  // All running tweens of a node: for (Tween tween : Tween::Changing(lid_)) tween.Pause();
  static std::vector<Tween> Changing(Node node);
};

// Combines several tweens into one. It starts by itself, like any other.
//   Timeline wave(this);
//   wave.Append(hand_.RotateTo({.z = 15}, 0.3s));
//   wave.Append(hand_.RotateTo({.z = -15}, 0.3s));
//   wave.ThereAndBack(Looping);
// Set the options of a tween before you add it. It begins when its turn comes, from the values of that moment, and is
// stopped together with the timeline.
class Timeline : public Tween {
 public:
  explicit Timeline(const Component* owner);
  Timeline& Append(Tween);  // begins when everything added so far has ended
  Timeline& Join(Tween);    // begins together with the tween added last
  Timeline& Insert(Seconds at, Tween);
  Timeline& Wait(Seconds);
  Timeline& Call(Callback<>);  // also called when the timeline runs backwards
  Timeline& CallAt(Seconds, Callback<>);

 private:
  Timeline& Put(int frame, const Tween&);
};

// Options for shaking a node, or rotating it to and fro. The node ends exactly where it was, even if several shakes
// overlap.
struct Tremor {
  int vibrato = 10;  // jolts per second
  // Each jolt may deviate from the line on which the node shakes by up to this angle, in degrees
  float randomness = 90;
  bool fades = true;
};
Tween Shake(Node, float strength, Seconds, Tremor = {});
Tween Shake(Node, Vec strength, Seconds, Tremor = {});
Tween ShakeAngles(Node, float degrees, Seconds, Tremor = {});
Tween ShakeAngles(Node, Vec degrees, Seconds, Tremor = {});

namespace inside {

Tween Animate(const Component* owner, Seconds, std::function<void(float progress)> set);

template <Number N> N Between(N from, N to, float progress) {
  double value = double(from) + (double(to) - double(from)) * progress;
  if constexpr (std::is_integral_v<N>) return N(std::llround(value));
  else return N(value);
}
inline Vec Between(Vec from, Vec to, float progress) { return from + (to - from) * progress; }
inline Color Between(Color from, Color to, float progress) {
  return {Between(from.r, to.r, progress), Between(from.g, to.g, progress), Between(from.b, to.b, progress),
          Between(from.a, to.a, progress)};
}

}  // namespace inside

// Animates any number, point or colour. `set` is called with the value of each step; integers stay integers.
//   Change(this, shown_, coins, 0.5s, [this](int shown) { text_->SetNumber(shown_ = shown); });
// `from` can also be a function that returns the first value; it is called when the change begins.
template <class A, class B, class F> Tween Change(const Component* owner, A from, B to, Seconds time, F set) {
  if constexpr (std::invocable<A>) {
    using T = std::invoke_result_t<A>;
    return inside::Animate(owner, time, [=, start = std::optional<T>()](float progress) mutable {
      if (!start) start = from();
      set(progress == 1 ? T(to) : inside::Between(*start, T(to), progress));
    });
  } else {
    using T = std::common_type_t<A, B>;
    return inside::Animate(owner, time, [=](float progress) mutable {
      set(progress == 1 ? T(to) : inside::Between(T(from), T(to), progress));
    });
  }
}

}  // namespace engine
#endif
