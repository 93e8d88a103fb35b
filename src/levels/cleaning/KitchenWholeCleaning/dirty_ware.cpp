/*
 * Takes a ware from dirty to dry. Soaking turns its dirt into drops and then hands these to the
 * detector on its body; until then the towel has no effect. From there on the detector switches
 * the drops on or off as the water and the covering wares change.
 */
#include "levels/cleaning/KitchenWholeCleaning/dirty_ware.h"

constexpr int aboveWater = 5000;  // added to the draw order of wares that aren't under water

bool KitchenWholeCollisionDetector::IsInSink() const {
  return !CollidersTouching(object.Get<Collider>(), {.nameContains = "Bj"}).empty();
}

void KitchenWholeCollisionDetector::StartWipeKitchenWare() {
  stain_ = object.Parent().Child("shuiZi").Get<CoverageLayer>();
  UpdateLayerPaint();
}

void KitchenWholeCollisionDetector::SetTankHaveWater(bool haveWater, float visibleFraction) {
  tankHaveWater_ = haveWater;
  visibleFraction_ = visibleFraction;
  UpdateLayerPaint();
}

void KitchenWholeCollisionDetector::UpdateLayerPaint() {
  // Out of the water, a ware that is 25% visible can be wiped, but one at 20% can't.
  if (stain_) stain_->SetEnabled(!(tankHaveWater_ && IsInSink()) && visibleFraction_ > 0.2f);
}

DirtyWare::DirtyWare() { object.SetOrder(object.Order() + aboveWater); }

void DirtyWare::StandUp(bool isUp) {
  lying_.Show(!isUp);
  upright_.Show(isUp);
}

// The ware sinks, and its dirt fades into drops, which the towel can wipe off.
Sequence DirtyWare::Soak() {
  // Soaking can be repeated, so the offset is removed only if still present: 5003 becomes 3, and
  // then stays 3.
  if (object.Order() > aboveWater) object.SetOrder(object.Order() - aboveWater);
  PlaySound("kitchen_inwater");
  if (std::exchange(isSoaked_, true)) co_return;
  dirt_.FadeTo(0, 0.7s, Ease::Linear);
  stain_.Show();
  co_await stain_.FadeTo(1, 1.4s, Ease::Linear).From(0.01f);
  dirt_.Hide();
  co_await 0.35s;
  body->StartWipeKitchenWare();
}

void DirtyWare::FeelTowel() {
  if (isDry || !body->CanBeWiped()) return;
  // Comparing with the previous share keeps the towel silent when it removed nothing.
  const float before = std::exchange(wet_, stain_->AlphaRatio());
  isDry = wet_ < 0.05f;
  if (isDry) {
    PlaySound("kitchen_bling", 1, true);
    stain_.Hide();
    glints_.Show();
  } else if (wet_ != before) {
    PlaySound("roll_paper");
  }
}
