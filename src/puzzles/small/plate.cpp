// A plate is cut into rings, each turned away from the others. The player turns them until its picture is whole.
#include "engine/geometry.h"
#include "game/level.h"

namespace Plate {

struct PlateItem : Component {
  const float startAngle = FromScene("startAngle");
  bool isMatch = false;  // it is in its place

  void BeforeFirstFrame() override {
    object.Add<CircleCollider>();  // the smaller rings lie above it
    object.SetAngles({.z = startAngle});
  }
};
COMPONENT(PlateItem);

struct PlateManager : BaseController {
  static constexpr float MatchAngle = 15;  // from here a ring slips into its place
  static constexpr float minMove = 0.1;    // a finger that only trembles turns nothing

  Node plateCenter_ = Child("PlateCenter");
  Ref<Particles> sparkles_ = Child("Sparkles");
  std::vector<Ref<PlateItem>> plates_ = object.All<PlateItem>();
  Ref<PlateItem> holdPlate_;
  Vec pressPos_, dir2Pre_;           // where the finger turned it last, and its way to the centre at first
  float initAngle_ = 0, angle_ = 0;  // of the ring when it was taken, and where it is led to

  Sequence Play() override {
    plateCenter_.Add<CircleCollider>();
    EnableTouchInput();
    co_await Until([this] { return std::ranges::all_of(plates_, [](auto& plate) { return plate->isMatch; }); });
    DismissTouchInput();
    for (Node plate : plates_) plate.Child("Seam").FadeTo(0, 0.5s);
    sparkles_->Play();
    co_await FinishAfter(0.8s);
  }

  void HandleFingerDown(const Finger& finger) override {
    std::vector<Ref<Collider>> hits = Pick(finger.position);
    holdPlate_ = hits.empty() ? nullptr : hits.front().Get<PlateItem>();
    if (!holdPlate_) return;
    holdPlate_.StopMoving();
    pressPos_ = finger.WorldPoint();
    dir2Pre_ = plateCenter_.Position() - pressPos_;
    initAngle_ = angle_ = holdPlate_.Angles().z;
  }

  // It glides after the finger, so that small steps are not seen.
  void HandleFingerUpdate(const Finger& finger) override {
    Vec point = finger.WorldPoint();
    if (!holdPlate_ || Length(point - pressPos_) <= minMove) return;
    pressPos_ = point;
    angle_ = initAngle_ + SignedAngle(dir2Pre_, plateCenter_.Position() - point);
    PlaySound("turntable");
    holdPlate_.StopMoving();
    holdPlate_.RotateTo({.z = angle_}, 0.1s);
  }

  void HandleFingerUp(const Finger&) override {
    if (!holdPlate_) return;
    SoundMgr::StopSoundPlayer();
    Vec center = plateCenter_.Angles();
    bool wasMatch = std::exchange(holdPlate_->isMatch, AngleBetween({0, 0, angle_}, center) <= MatchAngle);
    if (holdPlate_->isMatch) {
      holdPlate_.StopMoving();
      holdPlate_.RotateTo(center, 0.2s, Ease::OutBack);
      if (!wasMatch) PlaySound("turntable_complete");
    }
    holdPlate_ = nullptr;
  }
};
COMPONENT(PlateManager);

}  // namespace Plate
