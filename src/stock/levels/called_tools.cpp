/*
 * Adapts the coroutine tools to levels that pass callbacks. Touch is enabled before the caller's
 * move-in callback runs, so that callback may already disable it again.
 */
#include "stock/levels/called_tools.h"

#include "levels/toolkit/props/contact_set.h"

void CalledTool::SetTouchMoveCallback(Callback<float> up, Callback<float> down, Callback<> stop) {
  moveUpCallback = std::move(up);
  moveDownCallback = std::move(down);
  stopMoveCallback = std::move(stop);
}

Awaitable CalledTool::ToolMoveInAnimation(Callback<> then) {
  return FlyIn().OnEnd({this, [this, then] { EnableTouch(), then(); }});
}

Awaitable CalledTowel::Init(Callback<> finished, Callback<> moveInCallback) {
  away = BeyondEdge(away);
  return Init(std::move(finished), std::move(moveInCallback), true);
}

Awaitable CalledTowel::Init(Callback<> finished, Callback<> moveInCallback, bool toolAnimation) {
  FinishedCallback = std::move(finished);
  // Starts before the towel enters, so contacts count from then on. Without spots the coroutine
  // never runs, and FinishedCallback is not called.
  if (!spots.empty()) Run(WipeSpots());
  return Enter({this, [this, moveInCallback] { EnableTouchInput(), moveInCallback(); }}, toolAnimation, false);
}

Sequence CalledTowel::WipeSpots() {
  co_await object.Add<ContactSet>()->MeetAll(spots, {this, &CalledTowel::Wipe});
  FinishedCallback();
}
