// The player moves snipping scissors over a tree of buttons. Each button they touch drops off and leaves a blossom.
#include "engine/body.h"
#include "engine/geometry.h"
#include "engine/random.h"
#include "levels/toolkit/carry/picker_preset.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/props/contacts.h"

namespace {

constexpr float opened = 30;       // angle of each open blade, in degrees
constexpr Seconds snip = 0.15s;    // time from open to closed
constexpr float leastWay = 0.1;    // the finger must move this far before its direction is measured again
constexpr float turningSpeed = 5;  // degrees per second, for each degree that the scissors still have to turn

// Measures the finger's direction, also while the edge of the screen holds the scissors back.
struct CutButtonsToolDragScript : PickerPreset {
  float heading = 0;  // direction of the finger, in degrees from straight up

  void ReleaseObjs() { LetGo(); }
  void Unload() override { ReleaseObjs(), Drop(), DismissTouchInput(); }

  void HandleGrab(const Finger& finger) override {
    last_ = finger.WorldPoint(0);
    Picker::HandleGrab(finger);
  }

  void HandleDrag(const Finger& finger) override {
    Picker::HandleDrag(finger);
    Vec point = finger.WorldPoint(0);
    if (Length(point - last_) > leastWay) heading = SignedAngle({0, 1}, point - std::exchange(last_, point));
  }

  Vec last_;
};
COMPONENT(CutButtonsToolDragScript);

struct CutButtonsController : BaseController {
  Node scissors_ = Child("Scissors"), blades_ = Child("Blades"), left_ = Child("Left"), right_ = Child("Right");
  Ref<Scissors> edge_ = Child("Edge");
  Ref<CutButtonsToolDragScript> hand_ = object.Add<CutButtonsToolDragScript>();
  const std::vector<Ref<Body>> buttons_ = object.Child("Buttons").All<Body>();
  Lasting snipping_;

  Sequence Play() override {
    for (Ref<Body> button : buttons_) button->SetType(BodyType::Static);
    edge_->onCut = {this, &CutButtonsController::Tumble};
    hand_->SetTouchDownAndTouchUpCallback({this, [this](Node) { StartScissorAnimation(); }},
                                          {this, [this](Node) { StopScissorAnimation(); }});
    hand_->Init();
    Lasting reminder = Remind([this] { return NextCut(); });
    co_await Until([this] { return CheckFinished(); });
    reminder.Stop();
    co_await FinishAfter(PutScissorsAway());
  }

  void StartScissorAnimation() {
    snipping_ = PlaySound("Scissors", Looping);
    for (auto [blade, angle] : OpenBlades()) {
      blade.StopTweens();
      blade.LocalRotateTo({.z = 0}, snip, Ease::Linear).From({.z = angle}).ThereAndBack(Looping);
    }
  }

  void StopScissorAnimation() {
    snipping_.Stop();
    for (auto [blade, angle] : OpenBlades()) {
      blade.StopTweens();
      blade.LocalRotateTo({.z = angle}, snip, Ease::Linear);
    }
  }

  std::vector<std::pair<Node, float>> OpenBlades() const { return {{left_, -opened}, {right_, opened}}; }

  void EveryFrame(Seconds step) override {
    float fraction = std::min(1.f, float(step.count()) * turningSpeed);
    scissors_.SetAngles(BlendAngles(scissors_.Angles(), {0, 0, hand_->heading}, fraction));
  }

  static bool IsSewnOn(Ref<Body> button) { return button->Type() == BodyType::Static; }

  bool CheckFinished() const { return std::ranges::none_of(buttons_, IsSewnOn); }

  NextMove NextCut() const {
    const auto next = std::ranges::find_if(buttons_, IsSewnOn);
    return next == buttons_.end() ? NextMove() : NextMove{scissors_, next->Position() - edge_.Position()};
  }

  Sequence Tumble(Node button) {
    button.SetLayer(Layer::Mid);
    button.Get<Body>()->SetSpin(Random::Float(-240, 240));
    co_await 3s;
    button.Hide();
  }

  Sequence PutScissorsAway() {
    co_await 1s;
    hand_->Unload();
    StopScissorAnimation();
    blades_.Hide();
  }
};
COMPONENT(CutButtonsController);

}  // namespace
