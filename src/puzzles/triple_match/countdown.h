// The time that the player has. In the main collection the overlay counts it, and this only holds that clock.
#ifndef PUZZLES_TRIPLE_MATCH_COUNTDOWN_H
#define PUZZLES_TRIPLE_MATCH_COUNTDOWN_H

#include "puzzles/triple_match/holds.h"

namespace TripleMatch {

class Countdown : public Component {
 public:
  void StartCountDown(int seconds, Callback<int> show);  // of its own
  Lasting StopCountDown() { return holds_.Take(); }      // the second that has begun is given back
  bool IsStopped() const { return holds_.Any(); }

 private:
  void EveryFrame(Seconds) override;
  void HoldOverlay();
  void OfferMoreTime();

  Holds holds_;
  bool wasHeld_ = false;
  Callback<int> show_;
  std::optional<int> levelTime_;  // nothing: it doesn't count
  Seconds ofSecond_{};
};

void ShowFailure();

}  // namespace TripleMatch
#endif
