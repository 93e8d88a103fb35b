#include "stock/game/level_callbacks.h"

namespace {

Tween Fade(Node node, float alpha, Seconds whole) {
  Tween fade = node.FadeTo(alpha, 0s, Ease::Linear);
  return whole > 0s ? fade.AtSpeed(1 / whole.count()) : fade;
}

}  // namespace

Sequence LevelCallbacks::Delay(Seconds time, Callback<> then) {
  co_await time;
  then();
}

Sequence LevelCallbacks::DelayEndOfFrame(Callback<> then) {
  co_await AtEndOfFrame;
  then();
}

Sequence LevelCallbacks::DelayStartFunction() {
  co_await AtEndOfFrame;
  SelectFunction();
}

Sequence LevelCallbacks::ShowObjIEnumerator(Node node, Callback<> then, Seconds time) {
  co_await Fade(node, 1, time);
  then();
}

Sequence LevelCallbacks::ShowObjAndWaitIEnumerator(Node node, Seconds wait, float speed, Callback<> then) {
  co_await Fade(node, 1, 1s / speed);
  co_await wait;
  then();
}

Sequence LevelCallbacks::DismissObjIEnumerator(Node node, Callback<> then, Seconds time, Seconds delay) {
  if (delay > 0s) co_await delay;
  co_await Fade(node, 0, time);
  then();
}

Sequence LevelCallbacks::DismissObjIReallyEnumerator(Node node, Callback<> then, Seconds time) {
  co_await Fade(node, 0, time).InRealTime();
  then();
}

void LevelCallbacks::DismissObjImmediately(Node node) { node.SetAlpha(0); }
