#include "levels/toolkit/touch/touch_scripts.h"

#include "engine/time.h"
#include "levels/toolkit/touch/strokes.h"

// Whether a throw has begun. This takes less movement than Finger::isSwiping, which tells swipes from taps.
static bool HasSetOut(Vec swipe) { return Length(swipe) > 8; }

void SpitballSwipeScript::Init(Callback<std::int64_t, Vec> thrown) {
  touchMoveCallback = std::move(thrown);
  object.Show();
  EnableTouchInput();
}

Vec SpitballSwipeScript::GetTouchToWorldPoint(const Finger& finger) const {
  float depth = MainCamera()->ToScreen(object.Position()).z;
  return MainCamera()->ToWorld({finger.position.x, finger.position.y, depth});
}

void SpitballSwipeScript::HandleGrab(const Finger& finger) {
  isSwiping_ = isReported_ = false;
  beforeSwipe_ = NowAt(finger);
  FingerFollower::HandleGrab(finger);
}

// This function isn't called while the finger is over a button. A swipe that began there is measured from the finger's
// last position beside the button. A resting thumb may roll a little without throwing anything.
void SpitballSwipeScript::HandleDrag(const Finger& finger) {
  if (!isSwiping_ && (finger.isResting || !HasSetOut(finger.swipe))) {
    beforeSwipe_ = NowAt(finger);
    return;
  }
  if (!std::exchange(isSwiping_, true))
    swipeStart_ = HasSetOut(finger.swipe - finger.delta) ? beforeSwipe_ : NowAt(finger);
  TellIfFar(swipeStart_, NowAt(finger));
}

// A flick may end in the frame in which it becomes a swipe. Then the movement of that frame is reported.
void SpitballSwipeScript::HandleRelease(const Finger& finger) {
  if (HasSetOut(finger.swipe) && !finger.isResting && !finger.isOverUI) TellIfFar(beforeSwipe_, NowAt(finger));
  FingerFollower::HandleRelease(finger);
}

void SpitballSwipeScript::TellIfFar(Moment from, Moment to) {
  Vec way = to.place - from.place;
  if (isReported_ || Length(way) <= minCallbackDis) return;
  isReported_ = true;
  touchMoveCallback(std::llround((to.time - from.time) / 0.001s), way);
}

void TapScript::Init(Callback<> tapped) {
  tapCallback = std::move(tapped);
  object.Show();
  EnableTouchInput();
}

Sequence TapScript::TakeGestures() {
  for (;;) {
    co_await NextFrame;
    for (const Finger& finger : Fingers()) {
      if (!HasTapped(finger)) continue;
      tapCallback();
      if (DismissTouchAfterTap) co_return;
    }
  }
}
COMPONENT(SpitballSwipeScript);
COMPONENT(TapScript);
