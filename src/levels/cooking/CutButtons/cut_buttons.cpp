// The player leads snipping scissors over a tree of buttons, or swipes over it or taps one, and they come. Each one
// that they touch hops off into a jar, and the blossom under it opens.
#include <deque>

#include "engine/body.h"
#include "engine/geometry.h"
#include "engine/random.h"
#include "levels/toolkit/carry/picker_preset.h"
#include "levels/toolkit/props/contacts.h"

namespace {

constexpr float opened = 30;       // each blade, in degrees
constexpr Seconds snip = 0.15s;    // from open to closed
constexpr float leastWay = 0.1;    // of the finger, that tells where it is going
constexpr float turningSpeed = 5;  // the share of the turn that is left, in a second
constexpr float gravity = 9.81;
constexpr float inJar = 0.6;  // as large as before

// It knows where the finger is heading, also while the edge of the screen holds the scissors back. A swipe that begins
// beside them brings their edge to the finger.
struct CutButtonsToolDragScript : PickerPreset {
  float heading = 0;  // in degrees from straight up

  void ReleaseObjs() { LetGo(); }
  void Unload() override { ReleaseObjs(), Drop(), DismissTouchInput(); }

  void HandlePress(const Finger& finger) override {
    last_ = finger.WorldPoint(0);
    Picker::HandlePress(finger);
    isBeside_ = !held_;
  }

  Node Find(const Finger& finger) const override {
    const Node hit = Picker::Find(finger);
    return hit || !finger.isSwiping ? hit : scissors_;
  }

  void HandleDrag(const Finger& finger) override {
    Picker::HandleDrag(finger);
    Vec point = finger.WorldPoint(0);
    if (Length(point - last_) > leastWay) heading = SignedAngle({0, 1}, point - std::exchange(last_, point));
    if (held_ && isBeside_) held_.SetPosition(held_.Position() + point - edge_.Position());
  }

  Node scissors_ = Child("Scissors"), edge_ = Child("Edge");
  bool isBeside_ = false;
  Vec last_;
};
COMPONENT(CutButtonsToolDragScript);

struct CutButtonsController : BaseController {
  Node scissors_ = Child("Scissors"), blades_ = Child("Blades"), left_ = Child("Left"), right_ = Child("Right");
  Ref<Scissors> edge_ = Child("Edge");
  Ref<CutButtonsToolDragScript> hand_ = object.Add<CutButtonsToolDragScript>();
  const std::vector<Ref<Body>> buttons_ = object.Child("Buttons").All<Body>();
  Node blossoms_ = Child("Blossoms"), mouth_ = Child("Mouth");
  Lasting snipping_;
  std::deque<Ref<Body>> tapped_;
  Sequence coming_;

  Sequence Play() override {
    for (Ref<Body> button : buttons_) button->SetType(BodyType::Static);
    edge_->onCut = {this, &CutButtonsController::Tumble};
    hand_->SetTouchDownAndTouchUpCallback({this, [this](Node) { BeTaken(); }},
                                          {this, [this](Node) { StopScissorAnimation(); }});
    hand_->Init();
    co_await Until([this] { return CheckFinished(); });
    co_await FinishAfter(PutScissorsAway());
  }

  void BeTaken() {
    coming_.Stop();
    tapped_.clear();
    scissors_.StopMoving();
    edge_.Get<Collider>()->SetEnabled(true);
    StartScissorAnimation();
  }

  void StartScissorAnimation() {
    snipping_ = PlaySound("Scissors", Looping);
    for (auto [blade, angle] : OpenBlades()) {
      blade.StopMoving();
      blade.LocalRotateTo({.z = 0}, snip, Ease::Linear).From({.z = angle}).ThereAndBack(Looping);
    }
  }

  void StopScissorAnimation() {
    snipping_.Stop();
    for (auto [blade, angle] : OpenBlades()) {
      blade.StopMoving();
      blade.LocalRotateTo({.z = angle}, snip, Ease::Linear);
    }
  }

  std::vector<std::pair<Node, float>> OpenBlades() const { return {{left_, -opened}, {right_, opened}}; }

  void EveryFrame(Seconds step) override {
    float share = std::min(1.f, float(step.count()) * turningSpeed);
    scissors_.SetAngles(BlendAngles(scissors_.Angles(), {0, 0, hand_->heading}, share));
    for (const Finger& finger : Fingers())
      if (Ref<Body> button = finger.isTap ? First<Body>(Pick(finger.position)) : nullptr; button && IsSewnOn(button))
        tapped_.push_back(button);
    if (!tapped_.empty() && !coming_.IsRunning()) coming_ = ComeToTapped();
  }

  // On their way they cut nothing.
  Sequence ComeToTapped() {
    const Ref<Collider> edge = edge_.Get<Collider>();
    for (; !tapped_.empty(); tapped_.pop_front()) {
      const Ref<Body> button = tapped_.front();
      if (!IsSewnOn(button)) continue;
      const Vec way = button.Position() - scissors_.Position();
      const float reach = Length(edge_.Position() - scissors_.Position());
      hand_->heading = SignedAngle({0, 1}, way);
      edge->SetEnabled(false);
      co_await scissors_.MoveTo(button.Position() - way * (reach / Length(way)), 0.4s);
      edge->SetEnabled(true);
      StartScissorAnimation();
      co_await Until([=] { return !IsSewnOn(button); });
      co_await snip;
      StopScissorAnimation();
    }
  }

  static bool IsSewnOn(Ref<Body> button) { return button->Type() == BodyType::Static; }

  bool CheckFinished() const { return std::ranges::none_of(buttons_, IsSewnOn); }

  // In an arc, so that it comes down in the jar
  Sequence Tumble(Node button) {
    const Node blossom = blossoms_.Child(button.Index());
    PlaySound("flower_click");
    blossom.ScaleTo(1.2, 0.6s, Ease::OutBack);
    blossom.LocalRotateTo({.z = 30}, 0.6s, Ease::OutBack);

    Ref<Body> body = button.Get<Body>();
    const Vec way = mouth_.Position() + Vec(Random::Real(-1.6, 1.6), 0) - button.Position();
    const float rise = body->Velocity().y;
    button.SetLayer(Layer::Mid);
    button.ScaleTo(inJar, 1s);
    body->SetSpin(Random::Real(-240, 240));
    body->SetVelocity({.x = way.x * gravity / (rise + std::sqrt(rise * rise - 2 * gravity * way.y))});
    co_await Until([=, rim = button.Position().y + way.y] { return button.Position().y < rim; });
    button.Get<Collider>()->SetTrigger(false);
    PlaySound("glass_1");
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
