// The level's countdown. In the main collection the overlay counts the time, and this class only pauses the overlay's
// clock.
#ifndef PUZZLES_TRIPLE_MATCH_COUNTDOWN_H
#define PUZZLES_TRIPLE_MATCH_COUNTDOWN_H

#include "puzzles/triple_match/holds.h"

namespace TripleMatch {

class Countdown : public Component {
 public:
  void StartCountDown(int seconds, Callback<int> show);  // calls `show` with the seconds left
  // Pauses the countdown until the handle is destroyed; then the current second starts over.
  Lasting StopCountDown() { return holds_.Take(); }
  bool IsStopped() const { return holds_.Any(); }

 private:
  void EveryFrame(Seconds) override;
  void HoldOverlay();
  void OfferMoreTime();

  Holds holds_;
  bool wasHeld_ = false;
  Callback<int> show_;
  std::optional<int> levelTime_;  // seconds left; empty if this countdown isn't running
  Seconds ofSecond_{};
};

void ShowFailure();

}  // namespace TripleMatch
#endif
