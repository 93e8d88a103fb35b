// A plate is cut into rings, each turned away from the others. The player turns them until its picture is whole. The
// middle turns, too, and takes along the rings that fit it.
#include "engine/geometry.h"
#include "levels/toolkit/guide/stirring.h"
#include "levels/toolkit/touch/turning.h"
#include "puzzles/small/healing.h"

namespace Plate {
namespace {

struct PlateItem : Component {
  float angle = FromScene("startAngle", 0);  // to which it is led
  bool isMatch = false;                      // it is in its place

  void BeforeFirstFrame() override {
    object.Add<CircleCollider>();  // the smaller rings lie above it
    object.SetAngles({.z = angle});
  }

  void TurnTo(float to, Seconds time, Ease ease = {}) {
    angle = to;
    object.StopMoving();
    object.RotateTo({.z = angle}, time, ease);
  }
};
COMPONENT(PlateItem);

struct PlateManager : BaseController {
  static constexpr float matchAngle = 15;  // from here a ring slips into its place
  static constexpr float looksWhole = 30;  // and from here all do at once: hardly anybody sees what is still wrong

  Ref<PlateItem> centre_ = Child("PlateCenter");
  Ref<Particles> sparkles_ = Child("Sparkles");
  std::vector<Ref<PlateItem>> parts_ = object.All<PlateItem>();  // from the rim to the middle
  Ref<PlateItem> held_;
  Turning turning_;

  Sequence Play() override {
    centre_->isMatch = true;
    Ref<Stirring> stirring = object.Add<Stirring>();
    stirring->whatIsWrong = [this] { return NextToTurn(); };
    stirring->stir = [](Node ring) { ShakeAngles(ring, Vec(0, 0, 7), 0.8s, {.vibrato = 6, .randomness = 0}); };
    EnableTouchInput();
    co_await Until([this] { return IsWhole(matchAngle); });
    DismissTouchInput();
    stirring->SetEnabled(false);
    Child("Arrow").FadeTo(0, 0.5s);
    sparkles_->Play();
    Run(StandUpright());
    co_await FinishAfter(0.8s);
  }

  Sequence StandUpright() {
    co_await 0.2s;  // until the last ring has slipped into its place
    for (Ref<PlateItem> part : parts_) {
      part->TurnTo(0, 0.5s, Ease::InOutSine);
      part.Child("Seam").FadeTo(0, 0.5s);
    }
  }

  static auto Fits(Ref<PlateItem> part, float within = matchAngle) {
    return [=](Ref<PlateItem> other) { return AngleBetween({0, 0, part->angle}, {0, 0, other->angle}) <= within; };
  }
  bool IsWhole(float within) const { return !held_ && std::ranges::all_of(parts_, Fits(centre_, within)); }

  // What most others fit is right, or else the middle. From there the picture grows.
  std::vector<Node> NextToTurn() const {
    auto friends = [this](Ref<PlateItem> part) { return std::ranges::count_if(parts_, Fits(part)); };
    Ref<PlateItem> right = centre_;
    for (Ref<PlateItem> part : parts_)
      if (friends(part) > friends(right)) right = part;
    std::vector<Node> next;
    for (Ref<PlateItem> part : parts_)
      if (!Fits(right)(part)) next = {part};
    return next;
  }

  void HandleFingerDown(const Finger& finger) override {
    std::vector<Ref<Collider>> hits = Pick(finger.position);
    held_ = hits.empty() ? nullptr : hits.front().Get<PlateItem>();
    if (!held_) return;
    held_.StopMoving();
    held_->angle = held_.Angles().z;
    turning_ = {held_, finger};
  }

  bool HoldsOn() const override { return bool(held_); }

  // It glides after the finger, so that small steps are not seen.
  void HandleFingerUpdate(const Finger& finger) override {
    const std::optional<float> angle = held_ ? turning_.AngleFor(finger) : std::nullopt;
    if (!angle) return;
    PlaySound("turntable");
    for (Ref<PlateItem> part : parts_)
      if (part == held_ || (held_ == centre_ && part->isMatch)) part->TurnTo(*angle, 0.1s);
  }

  void HandleFingerUp(const Finger&) override {
    if (!held_) return;
    SoundMgr::StopSoundPlayer();
    const Ref<PlateItem> released = std::exchange(held_, {});
    const float within = IsWhole(looksWhole) ? looksWhole : matchAngle;
    for (Ref<PlateItem> part : parts_)
      if (part == released || released == centre_ || within == looksWhole) Settle(part, within);
  }

  void Settle(Ref<PlateItem> part, float within) {
    const bool wasMatch = std::exchange(part->isMatch, Fits(centre_, within)(part));
    if (!part->isMatch) return;
    part->TurnTo(centre_->angle, 0.2s, Ease::OutBack);
    if (wasMatch || IsWhole(within)) return;
    PlaySound("turntable_complete");
    RunLightOver(part);
  }
};
COMPONENT(PlateManager);

}  // namespace
}  // namespace Plate
