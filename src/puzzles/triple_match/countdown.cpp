#include "puzzles/triple_match/countdown.h"

#include "game/level_overlay.h"

namespace TripleMatch {

constexpr int secondsForAd = 45;

void Countdown::StartCountDown(int seconds, Callback<int> show) {
  show_ = std::move(show);
  show_(seconds);
  levelTime_ = seconds;
  ofSecond_ = 0s;
}

void Countdown::EveryFrame(Seconds step) {
  HoldOverlay();
  if (!levelTime_ || holds_.Any()) {
    ofSecond_ = 0s;
    return;
  }
  ofSecond_ += step;
  if (ofSecond_ >= 1s) {
    ofSecond_ -= 1s;
    show_(--*levelTime_);
  }
  if (*levelTime_ <= 0) OfferMoreTime();
}

// Stops the overlay's clock while this countdown is paused. Called in each frame, because the overlay's clock may start
// later: when the level begins, or after an ad for more time.
void Countdown::HoldOverlay() {
  const bool isHeld = holds_.Any(), wasHeld = std::exchange(wasHeld_, isHeld);
  if (!wasHeld && !isHeld) return;
  const Ref<LevelOverlay> overlay = LevelOverlay::Find();
  if (!overlay) return;
  if (isHeld) overlay->StopCalmoCountdown();
  else overlay->StartCalmoCountdown();
}

void Countdown::OfferMoreTime() {
  levelTime_.reset();
  Callback<bool> answer(this, [this](bool isWatched) {
    if (isWatched) StartCountDown(secondsForAd, show_);
    else ShowFailure();
  });
  ViewController::ShowView("TimeUpView", false, {secondsForAd, answer});
}

void ShowFailure() {
  Log("游戏失败 (the level is lost)");
  ViewController::ShowView("GameFailedView");
}

}  // namespace TripleMatch
