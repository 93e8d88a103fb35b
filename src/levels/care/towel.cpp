#include "levels/care/towel.h"

#include "levels/toolkit/props/contact_set.h"

Awaitable TowelToolDragScript::Init(Callback<> finished, Callback<> moveInCallback) {
  away = BeyondEdge(away);
  return Init(std::move(finished), std::move(moveInCallback), true);
}

Awaitable TowelToolDragScript::Init(Callback<> finished, Callback<> moveInCallback, bool toolAnimation) {
  FinishedCallback = std::move(finished);
  if (!spots.empty()) Run(WipeSpots());
  return Enter({this, [this, moveInCallback] { EnableTouchInput(), moveInCallback(); }}, toolAnimation, false);
}

Sequence TowelToolDragScript::WipeAll(Node group) {
  spots = group.Children();
  auto feel = [this] { object.Add<ContactSet>()->SetEnabled(IsHeld()); };
  SetTouchDownAndTouchUpCallback({this, feel}, {this, feel});
  feel();
  Lasting turn = Turn();
  co_await WipeSpots();
}

Sequence TowelToolDragScript::WipeSpots() {
  co_await object.Add<ContactSet>()->MeetAll(spots, {this, &TowelToolDragScript::Wipe});
  FinishedCallback();
}

void TowelToolDragScript::Wipe(Node spot) {
  currentCount++;
  if (auto wiped = spot.Get<WipedSpot>()) wiped->BeWiped();
  else spot.Hide();
}
COMPONENT(TowelToolDragScript);
