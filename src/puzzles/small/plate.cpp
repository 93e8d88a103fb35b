// A plate is cut into rings, each at a wrong angle. The player turns them until the picture is whole.
#include "engine/geometry.h"
#include "levels/toolkit/guide/mistake_hint.h"
#include "levels/toolkit/touch/turning.h"

namespace Plate {
namespace {

struct PlateItem : Component {
  const float startAngle_ = FromScene("startAngle");
  bool isMatch = false;  // the ring is in its place

  void BeforeFirstFrame() override {
    object.Add<CircleCollider>();  // also covers the hole of the ring, but the smaller rings in there are in front
    object.SetAngles({.z = startAngle_});
  }
};
COMPONENT(PlateItem);

struct PlateManager : BaseController {
  static constexpr float matchAngle = 15;  // a ring that is dropped within this angle snaps into its place
  static constexpr float looksRight = 30;  // within this angle, a ring looks right although it isn't in its place

  Node centre_ = Child("PlateCenter");
  std::vector<Ref<PlateItem>> rings_ = object.All<PlateItem>();
  Ref<PlateItem> held_;
  Turning turning_;
  float angle_ = 0;  // angle to which the finger has turned the ring

  Sequence Play() override {
    centre_.Add<CircleCollider>();
    object.Add<MistakeHint>()->whatIsWrong = [this] { return NearlyRight(); };
    EnableTouchInput();
    co_await Until([this] { return IsWhole(); });
    DismissTouchInput();
    co_await FinishAfter(0.8s);
  }

  bool IsWhole() const {
    return std::ranges::all_of(rings_, [](Ref<PlateItem> ring) { return ring->isMatch; });
  }

  // The rings that aren't in their places yet, once the picture looks whole. Before that, none.
  std::vector<Node> NearlyRight() const {
    std::vector<Node> wrong;
    for (Ref<PlateItem> ring : rings_) {
      if (AngleBetween(ring.Angles(), centre_.Angles()) > looksRight) return {};
      if (!ring->isMatch) wrong.push_back(ring);
    }
    return wrong;
  }

  void HandleFingerDown(const Finger& finger) override {
    std::vector<Ref<Collider>> hits = CollidersAt(finger.position);
    held_ = hits.empty() ? nullptr : hits.front().Get<PlateItem>();
    if (!held_) return;
    held_.StopTweens();
    turning_ = {held_, finger};
    angle_ = held_.Angles().z;
  }

  // The ring glides after the finger, so that small steps aren't visible.
  void HandleFingerUpdate(const Finger& finger) override {
    const std::optional<float> angle = held_ ? turning_.AngleFor(finger) : std::nullopt;
    if (!angle) return;
    angle_ = *angle;
    PlaySound("turntable");
    held_.StopTweens();
    held_.RotateTo({.z = angle_}, 0.1s);
  }

  void HandleFingerUp(const Finger&) override {
    if (!held_) return;
    SoundMgr::StopSoundPlayer();
    Vec upright = centre_.Angles();
    bool wasMatch = std::exchange(held_->isMatch, AngleBetween({0, 0, angle_}, upright) <= matchAngle);
    if (held_->isMatch) {
      held_.StopTweens();
      held_.RotateTo(upright, 0.2s, Ease::OutBack);
      if (!wasMatch && !IsWhole()) PlaySound("turntable_complete");
    }
    held_ = nullptr;
  }
};
COMPONENT(PlateManager);

}  // namespace
}  // namespace Plate
