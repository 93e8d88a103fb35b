// Changes over time: a move, a fade, a number that counts up.
#ifndef ENGINE_TWEEN_H
#define ENGINE_TWEEN_H

#include <cmath>
#include <type_traits>

#include "engine/sequence.h"

namespace engine {

class Node;

// What MoveTo and its like return. Its options may follow at once or later, in any order:
//   cloud_.MoveTo({.x = 5}, 2s).Delay(0.5s).ThereAndBack();
// It begins to change things in the next frame, and reads then where they stand.
class Tween : public Awaitable {
 public:
  using Awaitable::Awaitable;

  // When
  Tween Delay(Seconds) const;
  Tween AtSpeed(float unitsPerSecond) const;  // in place of its time
  Tween Repeat(int times) const;              // each time from where it began
  Tween Repeat(Endless) const;
  Tween ThereAndBack(int ways = 2) const;  // three ways: there, back, there
  Tween ThereAndBack(Endless) const;
  Tween InRealTime() const;  // also while the game stands still

  // How
  Tween Eased(Ease) const;
  Tween Eased(std::vector<Vec> curve) const;  // {{0, 0}, {0.3, 1.2}, {1, 1}}: so far (y) at that time (x)

  // Where, for all that changes a place, angles, a size or an alpha
  Tween From(Axes) const;  // it is put there at once
  Tween From(float) const;
  Tween Relative() const;      // its end is a way, or a turn, from where it begins
  Tween FullTurn() const;      // through the whole angle, not the shortest way
  Tween ShortestTurn() const;  // about all axes as one turn, the shortest there is in space
  Tween CurvedThrough(std::vector<Axes> points) const;
  Tween StraightThrough(std::vector<Axes> points) const;

  // Who hears of it. A function that waits for it needs none of these.
  Tween OnStep(Callback<>) const;
  Tween OnEnd(Callback<>) const;

  // What it belongs to, besides the thing that it changes or the component that began it
  Tween OwnedBy(Node thing) const;  // only for Change(...): counts it as a move of this thing, which StopTweens stops
  Tween EndWith(Node thing) const;

  // Stop leaves things where they are. Also:
  void Complete() const;  // at its end, here and now; one without end goes to where it leads
  void Pause() const;
  void PauseAt(Seconds) const;  // as it is when so much of it has passed
  void Restart() const;         // from where it began, with its delay; also one that has ended
  void BackToStart() const;     // puts all back and waits there for Restart

  static std::vector<Tween> Changing(Node thing);  // for (Tween tween : Tween::Changing(lid_)) tween.Pause();
};

// Several changes as one. It begins by itself, like any other.
//   Timeline wave(this);
//   wave.Append(hand_.RotateTo({.z = 15}, 0.3s));
//   wave.Append(hand_.RotateTo({.z = -15}, 0.3s));
//   wave.ThereAndBack(Looping);
// What is part of it has its own options by then, begins where things stand when its turn comes, and ends with it.
class Timeline : public Tween {
 public:
  explicit Timeline(const Component* owner);
  Timeline& Append(Tween);  // after all that it has
  Timeline& Join(Tween);    // together with the one added last
  Timeline& Insert(Seconds at, Tween);
  Timeline& Wait(Seconds);
  Timeline& Call(Callback<>);  // also on the way back
  Timeline& CallAt(Seconds, Callback<>);

 private:
  Timeline& Put(int frame, const Tween&);
};

// Shakes a thing, or turns it to and fro. However many do so at once, it ends exactly where it stood.
struct Tremor {
  int vibrato = 10;       // jolts a second
  float randomness = 90;  // by how many degrees a jolt may miss the way straight back
  bool fades = true;
};
Tween Shake(Node, float strength, Seconds, Tremor = {});
Tween Shake(Node, Vec strength, Seconds, Tremor = {});
Tween ShakeAngles(Node, float degrees, Seconds, Tremor = {});
Tween ShakeAngles(Node, Vec degrees, Seconds, Tremor = {});

namespace inside {

Tween Animate(const Component* owner, Seconds, std::function<void(float share)> set);

template <Number N> N Between(N from, N to, float share) {
  double value = double(from) + (double(to) - double(from)) * share;
  if constexpr (std::is_integral_v<N>) return N(std::llround(value));
  else return N(value);
}
inline Vec Between(Vec from, Vec to, float share) { return from + (to - from) * share; }
inline Color Between(Color from, Color to, float share) {
  return {Between(from.r, to.r, share), Between(from.g, to.g, share), Between(from.b, to.b, share),
          Between(from.a, to.a, share)};
}

}  // namespace inside

// Changes any number, point or colour. `set` hears every step; whole numbers stay whole.
//   Change(this, shown_, coins, 0.5s, [this](int shown) { text_->SetNumber(shown_ = shown); });
// In place of the first value, a function may say it when the change begins.
template <class A, class B, class F> Tween Change(const Component* owner, A from, B to, Seconds time, F set) {
  if constexpr (std::invocable<A>) {
    using T = std::invoke_result_t<A>;
    return inside::Animate(owner, time, [=, start = std::optional<T>()](float share) mutable {
      if (!start) start = from();
      set(share == 1 ? T(to) : inside::Between(*start, T(to), share));
    });
  } else {
    using T = std::common_type_t<A, B>;
    return inside::Animate(
        owner, time, [=](float share) mutable { set(share == 1 ? T(to) : inside::Between(T(from), T(to), share)); });
  }
}

}  // namespace engine
#endif
