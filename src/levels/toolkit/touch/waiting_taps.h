// A queue for taps that come faster than the board can respond.
#ifndef LEVELS_TOOLKIT_TOUCH_WAITING_TAPS_H
#define LEVELS_TOOLKIT_TOUCH_WAITING_TAPS_H

#include <deque>
#include <optional>

// T is what the board needs to know of a tap: the node that was tapped, or the position.
template <class T> class WaitingTaps {
 public:
  void Add(T tap) {
    constexpr size_t most = 24;  // limits the backlog: frantic tapping must not be played back for minutes
    if (taps_.size() < most) taps_.push_back(std::move(tap));
  }
  void AddOnce(T tap) {  // ignores a repetition of the last waiting tap, which only shows impatience
    if (taps_.empty() || taps_.back() != tap) Add(std::move(tap));
  }
  // Removes and returns the oldest tap, if the board is ready for it
  template <class F> std::optional<T> Next(F isReady) {
    if (taps_.empty() || !isReady(taps_.front())) return {};
    std::optional<T> next = std::move(taps_.front());
    taps_.pop_front();
    return next;
  }
  std::optional<T> Next() {
    return Next([](const T&) { return true; });
  }
  bool IsEmpty() const { return taps_.empty(); }
  void Forget() { taps_.clear(); }

 private:
  std::deque<T> taps_;
};

#endif
