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

  Node _plateCenter = Child("PlateCenter");
  Ref<Particles> _sparkles = Child("Sparkles");
  std::vector<Ref<PlateItem>> _plates = object.All<PlateItem>();
  Ref<PlateItem> _holdPlate;
  Vec _pressPos, _dir2Pre;                 // where the finger turned it last, and its way to the centre at first
  float _initAngle = 0, _angle = 0;        // of the ring when it was taken, and where it is led to

  Sequence Play() override {
    _plateCenter.Add<CircleCollider>();
    EnableTouchInput();
    co_await Until([this] { return std::ranges::all_of(_plates, [](auto& plate) { return plate->isMatch; }); });
    DismissTouchInput();
    for (Node plate : _plates) plate.Child("Seam").FadeTo(0, 0.5s);
    _sparkles->Play();
    co_await FinishAfter(0.8s);
  }

  void HandleFingerDown(const Finger& finger) override {
    std::vector<Ref<Collider>> hits = Pick(finger.position);
    _holdPlate = hits.empty() ? nullptr : hits.front().Get<PlateItem>();
    if (!_holdPlate) return;
    _holdPlate.StopMoving();
    _pressPos = finger.WorldPoint();
    _dir2Pre = _plateCenter.Position() - _pressPos;
    _initAngle = _angle = _holdPlate.Angles().z;
  }

  // It glides after the finger, so that small steps are not seen.
  void HandleFingerUpdate(const Finger& finger) override {
    Vec point = finger.WorldPoint();
    if (!_holdPlate || Length(point - _pressPos) <= minMove) return;
    _pressPos = point;
    _angle = _initAngle + SignedAngle(_dir2Pre, _plateCenter.Position() - point);
    PlaySound("turntable");
    _holdPlate.StopMoving();
    _holdPlate.RotateTo({.z = _angle}, 0.1s);
  }

  void HandleFingerUp(const Finger&) override {
    if (!_holdPlate) return;
    SoundMgr::StopSoundPlayer();
    Vec center = _plateCenter.Angles();
    bool wasMatch = std::exchange(_holdPlate->isMatch, AngleBetween({0, 0, _angle}, center) <= MatchAngle);
    if (_holdPlate->isMatch) {
      _holdPlate.StopMoving();
      _holdPlate.RotateTo(center, 0.2s, Ease::OutBack);
      if (!wasMatch) PlaySound("turntable_complete");
    }
    _holdPlate = nullptr;
  }
};
COMPONENT(PlateManager);

}  // namespace Plate
