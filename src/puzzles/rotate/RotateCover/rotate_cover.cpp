// A cover in the street was put back askew. The player turns it until the painting runs across it again.
#include "engine/geometry.h"
#include "game/level.h"

namespace {

struct RotateCoverController : BaseController {
  static constexpr float matchAngle = 10;
  static constexpr float minMove = 0.1;  // a finger that only trembles turns nothing
  static constexpr Seconds soundDuration = 0.75s;

  Node cover_ = Child("Cover");
  Ref<Puppet> meerkat_ = Child("Meerkat");
  Vec pressPos_, firstWay_;  // where the finger turned it last, and its way to the centre at first
  float firstAngle_ = 0;
  Sequence scraping_;

  Sequence Play() override {
    EnableTouchInput();
    co_return;
  }

  void HandleFingerDown(const Finger& finger) override {
    pressPos_ = finger.WorldPoint();
    firstWay_ = cover_.Position() - pressPos_;
    firstAngle_ = cover_.Angles().z;
  }

  void HandleFingerUpdate(const Finger& finger) override {
    const Vec point = finger.WorldPoint();
    if (!finger.isSwiping || Length(point - pressPos_) <= minMove) return;
    pressPos_ = point;
    if (!scraping_.IsRunning()) scraping_ = WaitSoundCD();
    cover_.SetAngles({.z = firstAngle_ + SignedAngle(firstWay_, cover_.Position() - point)});
  }

  Sequence WaitSoundCD() {
    PlaySound("always_move");
    co_await soundDuration;
  }

  void HandleFingerUp(const Finger& finger) override {
    scraping_.Stop();
    SoundMgr::StopSoundPlayer();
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
