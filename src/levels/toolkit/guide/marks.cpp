#include "levels/toolkit/guide/marks.h"

Sequence Marks::Wobble(Node mark) {
  shown_.Stop();
  rightTrans.Hide();
  wrongTrans.Hide();
  mark.SetScale(0);
  mark.Show();
  co_await mark.ScaleTo({0.95, 1.05}, firstBeat);
  co_await mark.ScaleTo({1.05, 0.95}, 0.5s);
  co_await mark.ScaleTo({0.95, 1.05}, 0.5s);
  co_await mark.ScaleTo({1.05, 0.95}, 0.5s);
  mark.Hide();
}
COMPONENT(Marks);
