#include "ui/widgets/guide_hand.h"

void GuideHand::Tap() { Move({{}}, {}); }

void GuideHand::Move(std::vector<Vec> path, Seconds time, Seconds after) {
  Stop();
  path_ = std::move(path);
  time_ = time;
  if (!path_.empty()) showing_ = KeepShowing(after);
}

void GuideHand::Stop() {
  showing_.Stop();
  hand_.StopTweens();
  ring_.StopTweens();
  isPressing_ = false;
}

Vec GuideHand::Drawn() const { return isPressing_ ? hand_.Position() - object.ToWorld(path_[0]) : Vec(); }

void GuideHand::EveryFrame(Seconds step) {
  constexpr Seconds betweenStrokes = 1s, fading = 0.2s;
  const auto isMoving = [](const Finger& finger) { return finger.isSwiping && !finger.isResting; };
  const bool wasAway = untilBack_ > 0s;
  untilBack_ = std::ranges::any_of(AllFingers(), isMoving) ? betweenStrokes : untilBack_ - step;
  const bool isAway = untilBack_ > 0s;
  if (isAway == wasAway) return;
  object.FadeTo(isAway ? 0 : 1, fading);
  if (isAway) Stop();
  else Move(path_, time_);  // restarts the gesture when the hand reappears
}

Sequence GuideHand::KeepShowing(Seconds after) {
  hand_.SetAlpha(0);
  ring_.SetAlpha(0);
  for (;; after = 0.35s) {
    hand_.SetLocalPosition(path_[0]);
    ring_.SetLocalPosition(path_[0]);
    co_await after;
    co_await hand_.FadeTo(1, 0.25s);
    co_await Press(true);
    for (size_t i = 1; i < path_.size(); i++) {
      Seconds part = time_ / float(path_.size() - 1);
      ring_.LocalMoveTo(path_[i], part, Ease::InOutSine);
      co_await hand_.LocalMoveTo(path_[i], part, Ease::InOutSine);
    }
    co_await Press(false);
    if (path_.size() > 1) co_await hand_.FadeTo(0, 0.25s);  // the hand then reappears at the start of the path
  }
}

Sequence GuideHand::Press(bool isDown) {
  isPressing_ = isDown;
  ring_.SetScale(isDown ? 0.5f : 1);
  ring_.ScaleTo(isDown ? 1 : 1.5f, 0.25s);
  ring_.FadeTo(isDown, 0.25s);
  co_await hand_.ScaleTo(isDown ? 0.88f : 1, 0.2s);
}
COMPONENT(GuideHand);
