// Who is quicker than a board isn't turned away: what is asked of it too early waits, and is done in its order.
#ifndef LEVELS_TOOLKIT_TOUCH_WAITING_TAPS_H
#define LEVELS_TOOLKIT_TOUCH_WAITING_TAPS_H

#include <deque>
#include <optional>

// Of each it keeps what the board needs to know: the thing that was tapped, or the place.
template <class T> class WaitingTaps {
 public:
  void Add(T tap) {
    constexpr size_t most = 24;  // whoever drums on the glass isn't answered for minutes
    if (taps_.size() < most) taps_.push_back(std::move(tap));
  }
  void AddOnce(T tap) {  // where the same again is only impatience
    if (taps_.empty() || taps_.back() != tap) Add(std::move(tap));
  }
  // The oldest, once the board is ready for it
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
