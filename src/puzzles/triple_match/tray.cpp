/*
 * Moves the parts of the tray's drawing and gives the 3D places that match them. PlaceOf projects
 * a slot to the height of the toys, and the broom follows the same places. Bounces and the warning
 * are kept as running tweens, so that a new one can stop the one before it.
 */
#include "puzzles/triple_match/tray.h"

#include "puzzles/triple_match/backpack.h"
#include "puzzles/triple_match/scene_manager.h"

namespace TripleMatch {

constexpr float toyHeight = 2;      // height of toys on the tray: above the pile, so that they don't fly through it
constexpr float cushionWay = 0.2f;  // how far a cushion moves in the drawing, per unit of Dip::cushion

Vec Tray::PlaceOf(int slot) const { return PointBehind(slots_.Child(slot), toyHeight); }
void Tray::Lift(float way) { tray_.SetLocalPosition({.y = trayHome_ + way}); }

bool Tray::IsUnder(Vec screenPoint) const { return MainCamera()->OnScreen(tray_).Contains(screenPoint); }

void Tray::Bounce(int slot, std::span<const Dip> dips) {
  Timeline bounce(this);
  for (const Dip& dip : dips)
    bounce.Append(Cushion(slot).LocalMoveTo({.y = -dip.cushion * cushionWay}, dip.time, dip.ease));
  // The new bounce takes the slot's entry and the previous one is stopped, or both would move the
  // same cushion.
  std::exchange(bounces_[slot], bounce).Stop();
}

void Tray::ShowShadow(int slot, bool isShown) { Cushion(slot).Child("Shadow").Show(isShown); }

void Tray::Warn(bool isOn) {
  Node last = Cushion(slotCount - 1);
  warning_.Stop();
  // Stopping may leave the pulse half way, so the colour is reset here.
  last.SetColor({});
  if (isOn) warning_ = last.ColorTo("#ff988a", 0.35s).ThereAndBack(Looping);
}

Ref<Particles> Tray::CreateTrail() { return air_.CreateCopy(trail_).Get<Particles>(); }

void Tray::ShowMergeParticle(Vec place) {
  Ref<Particles> puff = air_.CreateCopy(puff_).Get<Particles>();
  puff.SetPosition(place);
  puff->Play();
  puff.Destroy(1s);
}

Sequence Tray::Sweep(Callback<int> passed) {
  broom_.StopTweens();
  broom_.Show();
  broom_.SetPosition(PlaceOf(0));
  broom_.LocalRotateTo({.z = 16}, 0.12s, Ease::InOutSine).From({.z = -16}).ThereAndBack(8);
  co_await broom_.ScaleTo(1, 0.15s, Ease::OutBack).From(0.f);
  for (int slot = 0; slot < slotCount; slot++) {
    co_await broom_.MoveTo(PlaceOf(slot), 0.08s, Ease::Linear);
    // Called once the broom has arrived, so that what happens to the slot matches what is seen.
    passed(slot);
  }
  co_await broom_.ScaleTo(0, 0.15s, Ease::InBack);
  broom_.Hide();
}

}  // namespace TripleMatch
