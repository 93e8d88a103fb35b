// A manhole cover was put back rotated. The player turns it until the painting on the street runs across it again.
#include "levels/toolkit/touch/turning.h"

namespace {

// Three touch handlers share turning_, which is made anew at each press and dropped by nothing
// else, so an update measures from the latest press.
struct RotateCoverController : BaseController {
  static constexpr float matchAngle = 10;
  static constexpr Seconds soundDuration = 0.75s;

  Node cover_ = Child("Cover");
  Ref<Puppet> meerkat_ = Child("Meerkat");
  Turning turning_;
  Sequence scraping_;

  Sequence Play() override {
    EnableTouchInput();
    co_return;
  }

  void HandleFingerDown(const Finger& finger) override { turning_ = {cover_, finger}; }

  void HandleFingerUpdate(const Finger& finger) override {
    const std::optional<float> angle = finger.isSwiping ? turning_.AngleFor(finger) : std::nullopt;
    if (!angle) return;
    // The sequence only waits out soundDuration, so while the finger turns the cover, the sound
    // starts again every 0.75 seconds instead of on each update.
    if (!scraping_.IsRunning()) scraping_ = WaitSoundCD();
    cover_.SetAngles({.z = *angle});
  }

  Sequence WaitSoundCD() {
    PlaySound("always_move");
    co_await soundDuration;
  }

  void HandleFingerUp(const Finger& finger) override {
    scraping_.Stop();
    SoundMgr::StopSoundPlayer();
    // The angle has no sign: 9.9 degrees to either side wins, while 10.1 leaves the cover where it
    // is for another try.
    if (!finger.isLifted || AngleBetween(cover_.Angles(), {}) > matchAngle) return;
    cover_.SetAngles({0, 0, 0});
    DismissTouchInput();
    Run(FinishAfter(Settle()));
  }

  Sequence Settle() {
    Vibration::VibratePeek();
    meerkat_->Play("looks");
    co_await NextFrame;
    co_await PlaySound("sewer_match");
  }
};
COMPONENT(RotateCoverController);

}  // namespace
