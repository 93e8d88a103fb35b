// Base class of levels in which the player shaves hair off.
#ifndef LEVELS_CARE_ZIPPER_SHAVE_H
#define LEVELS_CARE_ZIPPER_SHAVE_H

#include "levels/toolkit/rub/rubbed_layer.h"

// The shaver only makes a sound and throws up cut hair while there is something to cut.
class Shave : public BaseController {
 protected:
  Sequence ShaveOff(Ref<RubbedLayer> hair, std::vector<Ref<RubbedLayer>> more, float left) {
    shaver_->touchUpCallback = {this, &Shave::StopCuts};
    co_await shaver_->ComeIn();
    co_await hair->RubbedOff(left, {.with = shaver_,
                                    .also = more,
                                    .sound = "shave",
                                    .onProgress = {this, &Shave::ShowCuts},
                                    .lastSpecks = fading});
    cuts_->Stop();
    Run(shaver_->GoOut());
    Run(SweepUp());
  }

  static constexpr Seconds fading = 0.5s, twoFrames = 2s / 60.f;
  Ref<Tool> shaver_ = Child("Shaver");

 private:
  void ShowCuts() {
    if (!cuts_->IsPlaying()) cuts_->Play();
  }

  void StopCuts() {
    cuts_->Stop();
    SoundMgr::StopSoundPlayer();
  }

  Sequence SweepUp() {
    co_await fading;
    cuts_->Clear();
    SoundMgr::StopSoundPlayer();
  }

  Ref<Particles> cuts_ = Child("Shaver/CutHair");
};

#endif
