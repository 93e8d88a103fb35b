// Frost at the edges of the screen and falling snow, while the clock is frozen.
#include "data/global.h"
#include "engine/time.h"
#include "puzzles/triple_match/hud.h"

namespace TripleMatch {

Sequence FrozenView::PlayAnim(Seconds time) {
  constexpr float height = 24.36f;  // height of the screen in the particles' units, on all devices
  constexpr Seconds thaw = 0.4s;
  // The drawing is 1125 pixels wide. On wider screens, the frost at both sides moves outwards.
  const Vec outwards((Canvas().width - 1125) / 2, 0);
  Child("Left").SetLocalPosition(Child("Left").LocalPosition() - outwards);
  Child("Right").SetLocalPosition(Child("Right").LocalPosition() + outwards);
  snow_->SetSpread({height * Screen().width / Screen().height, height});
  snow_->Play();
  source_.PlayOnce(SoundClip("snowfall"));
  object.FadeTo(1, 0.3s).From(0.f);
  object.FadeTo(0, thaw).Delay(time - thaw);
  for (const auto end = GameTime() + time; GameTime() < end;) {
    OnUpdateVolume(Global::IsActiveSound);  // follows the sound setting, which the player may change meanwhile
    co_await NextFrame;
    Pause(IsPopViewActive());
  }
}

void FrozenView::Pause(bool isPaused) {
  if (std::exchange(isInPause_, isPaused) == isPaused) return;
  snow_->Pause(isPaused);
  source_.SetEnabled(!isPaused);
}

}  // namespace TripleMatch
