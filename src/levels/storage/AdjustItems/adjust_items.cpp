// A hippo has danced on the sofa, and four pictures hang askew. The player rotates each one until it is upright.
#include "engine/geometry.h"
#include "levels/toolkit/guide/mistake_hint.h"
#include "levels/toolkit/touch/finger_follower.h"
#include "services/vibration.h"

namespace {

constexpr float itemsRotateList[] = {17.25, 47.627, -8.846, 12.89};
constexpr float snapAngle = 5, looksUpright = 20;

// Rotates the picture under the finger about its centre, as the finger moves around it.
class AdjustItemsDragScript : public FingerFollower {
 public:
  Callback<Node> onRelease;

 private:
  void HandleGrab(const Finger& finger) override {
    item_ = First<Collider>(CollidersAt(finger.position));
    FingerFollower::HandleGrab(finger);
    if (!item_) return Drop();
    item_.StopTweens();  // the picture still shakes if the last attempt has just failed
    centre_ = item_.Position();
    firstWay_ = finger.WorldPoint() - centre_;
    firstAngle_ = item_.Angles().z;
  }

  void HandleDrag(const Finger& finger) override {
    item_.SetAngles({.z = firstAngle_ + SignedAngle(firstWay_, finger.WorldPoint() - centre_)});
  }

  void HandleRelease(const Finger&) override { onRelease(item_); }
  bool KeepsFinger() const override { return bool(item_); }

  Node item_;
  Vec centre_, firstWay_;
  float firstAngle_ = 0;
};

struct AdjustItemsController : BaseController {
  Node frames_ = Child("Frames");
  Ref<Puppet> hippo_ = Child("Hippo");
  Ref<AdjustItemsDragScript> hand_ = object.Add<AdjustItemsDragScript>();
  size_t successCount_ = 0;

  Sequence Play() override {
    co_await StartShakeAnimation();
    hand_->touchDownCallback = {this, [] { PlaySound("roll_paper", 1, true); }};
    hand_->onRelease = {this, [this](Node frame) { Run(CheckItemRotate(frame)); }};
    hand_->EnableTouchInput();
    object.Add<MistakeHint>()->whatIsWrong = [this] { return NearlyUpright(); };
    co_await Until([this] { return successCount_ == std::size(itemsRotateList); });
    hand_->Unload();
    co_await FinishAfter(0s);
  }

  Sequence StartShakeAnimation() {
    hippo_->Play("lands");
    co_await 0.25s;
    PlaySound("frame_shaking");
    Shake(MainCamera(), 0.1, 1s, {.fades = false});
    for (int i = 0; float angle : itemsRotateList) frames_.Child(i++).LocalRotateTo({.z = angle}, 1.2s);
    co_await 1.2s;
  }

  static float Slant(Node frame) { return std::abs(std::remainder(frame.Angles().z, 360.f)); }

  // Returns the pictures that still hang askew, if all of them are nearly upright; else none.
  std::vector<Node> NearlyUpright() const {
    std::vector<Node> askew = frames_.Children();
    std::erase_if(askew, [](Node frame) { return !frame.Get<Collider>()->IsEnabled(); });
    const bool isNearlyDone = std::ranges::all_of(askew, [](Node frame) { return Slant(frame) < looksUpright; });
    return isNearlyDone ? askew : std::vector<Node>();
  }

  Sequence CheckItemRotate(Node frame) {
    if (Slant(frame) >= snapAngle) co_return ShakeSoftly(frame);
    frame.Get<Collider>()->SetEnabled(false);
    PlaySound("place_ding");
    co_await frame.RotateTo({0, 0, 0}, 0.1s);
    Vibration::VibratePeek();
    frame.Get<Puppet>()->Play("cheers");
    co_await RealTime{0.6s};
    successCount_++;
  }
};
COMPONENT(AdjustItemsController);

}  // namespace
