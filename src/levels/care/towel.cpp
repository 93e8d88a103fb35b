#include "levels/care/towel.h"

Awaitable TowelToolDragScript::Init(Callback<> finished, Callback<> moveInCallback) {
  toolOriginPosition = FixOriPos(toolOriginPosition);
  return Init(std::move(finished), std::move(moveInCallback), true);
}

Awaitable TowelToolDragScript::Init(Callback<> finished, Callback<> moveInCallback, bool toolAnimation) {
  FinishedCallback = std::move(finished);
  return Enter({this, [this, moveInCallback] { EnableTouchInput(), moveInCallback(); }}, toolAnimation, false);
}

void TowelToolDragScript::WhenMet(Ref<Collider> collider) {
  Ref<BoxCollider> spot = collider.Get<BoxCollider>();
  if (!spot) return;
  spot->SetEnabled(false);  // it counts once
  if (auto wiped = spot.Get<WipedSpot>()) wiped->BeWiped();
  else spot.Hide();
  if (++currentCount == waterDropCount) FinishedCallback();
}
COMPONENT(TowelToolDragScript);
