// The player steers a gardener over an overgrown lawn until the last tuft is mown. The joystick is wherever the finger
// goes down.
#include "engine/geometry.h"
#include "engine/random.h"
#include "engine/space.h"
#include "levels/toolkit/touch/finger_follower.h"
#include "levels/toolkit/touch/strokes.h"
#include "ui/finger_guides.h"

namespace {

constexpr Vec leastPlace(-2.76, 0, -6.26), mostPlace(2.99, 0, 9.99);  // where the gardener can go
constexpr char bladeName[] = "对象";

// The gardener walks in the direction in which the finger has moved since it went down. The longer that distance, the
// faster he walks.
class MowingManDragScript : public FingerFollower {
 public:
  MowingManDragScript() { pauses = Pause::WithSecondFinger; }
  // Called in every frame of a drag, with a speed from 0 to 1.
  void SetMovingAndCallbackSpeed(Callback<float> callback) { speedCallback_ = std::move(callback); }

  void Init() {
    object.Show();
    EnableTouchInput();
    dragGuideView_ = ViewController::ShowView("DragGuideView").Get<DragGuideView>();
  }
  void Unload() override {
    object.StopTweens();
    DismissTouchInput();
    ViewController::CloseView(dragGuideView_);
  }

 private:
  static constexpr float moveMaxSpeed = 0.1f;  // units per frame
  static constexpr float fullSpeedFrom = 300;  // distance in pixels that the finger has to move for full speed
  static constexpr float rotateSpeed = 7;

  void HandleGrab(const Finger& finger) override {
    if (dragGuideView_) dragGuideView_->SetCicleGameAction(true);
    LeanFrom(finger.position, finger);
    FingerFollower::HandleGrab(finger);
  }

  void LeanFrom(Vec start, const Finger& finger) {
    fingerIndex_ = finger.index;
    startScreenPos_ = start;
    if (dragGuideView_) dragGuideView_->SetCiclePos(AsOnPhone(start));
  }

  // When another finger takes over, the gardener is steered relative to the point where that finger went down.
  void HandleStandstill(const Finger& finger) override {
    if (finger.index != fingerIndex_) LeanFrom(finger.position - finger.swipe, finger);
  }

  void HandleDrag(const Finger& finger) override {
    const Vec delta = AsOnPhone(finger.position - startScreenPos_);
    const float far = Length(delta), speed = std::min(far / fullSpeedFrom, 1.f);
    if (dragGuideView_) dragGuideView_->setCicleWhitePos(delta);
    speedCallback_(speed);
    if (far <= 1e-5f) return;

    targetRotate_ = {0, SignedAngle(delta, {0, 1}), 0};
    // The camera looks from +z: right is -x, and up is -z.
    const Vec goal = object.Position() - Vec(delta.x, 0, delta.y) * (speed * moveMaxSpeed / far);
    object.SetPosition(
        {.x = std::clamp(goal.x, leastPlace.x, mostPlace.x), .z = std::clamp(goal.z, leastPlace.z, mostPlace.z)});
  }

  void HandleRelease(const Finger& finger) override {
    if (dragGuideView_) dragGuideView_->SetCicleGameAction(false);
    FingerFollower::HandleRelease(finger);
  }

  bool KeepsFinger() const override { return true; }  // the gardener also walks while the finger stands still

  void EveryFrame(Seconds step) override {
    if (IsHeld()) object.SetAngles(BlendAngles(object.Angles(), targetRotate_, step.count() * rotateSpeed));
  }
  void WhenDestroyed() override { ViewController::CloseView(dragGuideView_); }

  Callback<float> speedCallback_;
  Ref<DragGuideView> dragGuideView_;
  int fingerIndex_ = 0;
  Vec startScreenPos_, targetRotate_ = object.Angles();
};

struct CropperCollisionController : Component {
  Callback<Node> collisionCallback;
  void WhenMet(Ref<Collider> other) override {
    if (other.NameContains(bladeName)) collisionCallback(other);
  }
};

struct MowingController : BaseController {
  bool isCropYellowGrass_ = FromScene("isCropYellowGrass", true);
  Node garden_ = object.CreateFrom(isCropYellowGrass_ ? "Grass_yellow" : "Grass_green");
  Ref<MowingManDragScript> man_ = Child("Man");
  Ref<Puppet> manAnimator_ = Child("Walk");
  Ref<CropperCollisionController> cropper_ = Child("Cropper");
  Ref<SphereCollider> cutter_ = Child("Cropper");
  Ref<Particles> clippings_ = Child(isCropYellowGrass_ ? "Straw" : "Clippings"), sparks_ = Child("Sparks");
  Node star_ = Child("Star");
  int grassTotalCount_ = 0, dismissGrassCount_ = 0;
  Lasting humming_;

  Sequence Play() override {
    Sow();
    StartMowing();
    co_await Until([this] { return dismissGrassCount_ == grassTotalCount_; });
    SoundMgr::StopSound();
    co_await FinishAfter(ShowStar());
  }
  void Release() override { man_->Unload(); }

  // Plants tufts in staggered rows, with random offsets, rotations and sizes.
  void Sow() {
    constexpr int rows = 26, columns = 8, oneFlowerIn = 10;
    const Node grass = Child("Grass"), tuft = Child("Tuft"), flower = Child("Flower");
    const Vec first(-2.85, 0.45, -5.5), step(5.7 / (columns - 1), 0, 15.8 / (rows - 1));
    for (int row = 0; row < rows; row++)
      for (int column = 0; column < columns - row % 2; column++) {
        const Vec place = first + Vec((column + row % 2 * 0.5f) * step.x, 0, row * step.z);
        if (IsUnderMower(place)) continue;
        Node blade = grass.CreateCopy(tuft);
        blade.SetName(bladeName);
        blade.SetPosition(place + Vec(Random::Float(-0.1f, 0.1f), 0, Random::Float(-0.1f, 0.1f)));
        blade.SetAngles({-12, Random::Float(-35, 35), Random::Float(-8, 8)});
        blade.SetScale(Random::Float(1.2f, 1.45f));
        blade.Add<BoxCollider3D>()->SetSize({0.4f, 0.8f, 0.4f});
        if (Random::Int(0, oneFlowerIn) == 0) blade.CreateCopy(flower);
        grassTotalCount_++;
      }
  }

  bool IsUnderMower(Vec place) const {
    const Vec way = cropper_.Position() - place;
    return std::hypot(way.x, way.z * 0.55f) < 1.25f;
  }

  void StartMowing() {
    cutter_->SetEnabled(false);
    cropper_->collisionCallback = {this, &MowingController::Cut};
    man_->SetTouchDownAndTouchUpCallback({this, &MowingController::StartEngine}, {this, &MowingController::StopEngine});
    man_->SetMovingAndCallbackSpeed({this, [this](float speed) { manAnimator_->SetSpeed(speed); }});
    man_->Init();
    Run(ShowHowToSteer());
  }

  // Shows a guide if the gardener hasn't moved within five seconds, and hides it when he does. A finger that only rests
  // doesn't move him.
  Sequence ShowHowToSteer() {
    const Vec start = man_.Position();
    co_await 5s;
    if (man_.Position() != start) co_return;
    Lasting guide = ShowFingerGuideView();
    co_await Until([=, this] { return man_.Position() != start; });
  }

  void StartEngine() {
    manAnimator_->Play("Mow_01@move", Looping);
    humming_ = PlaySound("mower", Looping);
    cutter_->SetEnabled(true);
  }

  void StopEngine() {
    manAnimator_->SetSpeed(1);
    manAnimator_->Play("Stop");
    humming_.Stop();
    cutter_->SetEnabled(false);
  }

  void Cut(Node blade) {
    blade.Get<Collider>()->SetEnabled(false);
    blade.Hide();
    dismissGrassCount_++;
    clippings_->Play();
  }

  Sequence ShowStar() {
    co_await 0.01s;
    star_.Show();
    star_.ScaleTo(star_.Scale(), 0.6s, Ease::OutBack).From(0.f);
    sparks_->Play();
    co_await 1.3s;
  }
};
COMPONENT(MowingController);

}  // namespace
