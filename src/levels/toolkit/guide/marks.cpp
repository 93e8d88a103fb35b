#include "levels/toolkit/guide/marks.h"

constexpr Seconds beat = 0.5s;

Awaitable Marks::PlayRightAnimation() {
  shown_ = Wobble(tick_);
  return After(firstBeat_ + 3 * beat, [] {});
}

Sequence Marks::Wobble(Node mark) {
  Clear();
  mark.SetScale(0);
  mark.Show();
  co_await mark.ScaleTo({0.95, 1.05}, firstBeat_);
  co_await mark.ScaleTo({1.05, 0.95}, beat);
  co_await mark.ScaleTo({0.95, 1.05}, beat);
  co_await mark.ScaleTo({1.05, 0.95}, beat);
  mark.Hide();
}

void Marks::Clear() {
  shown_.Stop();
  tick_.Hide();
  cross_.Hide();
}

void Marks::CloseWrongAnimation() {
  if (!tick_.IsShown()) shown_.Stop();  // while the tick is visible, shown_ is its animation, which hides it at the end
  cross_.Hide();
}
COMPONENT(Marks);
