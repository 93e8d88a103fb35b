// The player pulls one napkin after another out of the box. Each napkin stretches, tears off and is flung away.
#include "engine/body.h"
#include "engine/random.h"
#include "foundation/other_helper.h"
#include "levels/toolkit/touch/finger_follower.h"
#include "levels/toolkit/touch/strokes.h"

namespace {

constexpr float stretchesAt = -2.8f, tearsAt = -2;  // y of the napkin in world space

struct NapkinHand : FingerFollower {
  Callback<Finger> onPress, onPull, onLetGo;
  using FingerFollower::Drop;

  NapkinHand() { pauses = Pause::WithSecondFinger; }
  void HandleGrab(const Finger& finger) override { onPress(finger); }
  void HandleDrag(const Finger& finger) override { onPull(finger); }
  void HandleRelease(const Finger& finger) override { onLetGo(finger); }
  bool KeepsFinger() const override { return true; }
};
COMPONENT(NapkinHand);

struct TakeOutNapkinController : BaseController {
  Node opening_ = Child("Opening"), patterns_ = Child("Patterns"), tens_ = Child("Tens"), units_ = Child("Units");
  int left_ = FromScene("napkins", 50);

  enum class State { Attached, Stretching, TornOff } state_ = State::Attached;
  Node newest_, napkin_;  // the napkin that rose last, and the one that can be pulled
  Sequence rising_;
  Ref<NapkinHand> hand_ = object.Add<NapkinHand>();
  float stretch_ = 0;      // pixels by which this touch has stretched the napkin
  float stretchFrom_ = 0;  // the height to which a stretched napkin springs back
  PendingAnswer<bool> flung_;

  Sequence Play() override {
    tens_.All<Text>()[0]->SetNumber(left_ / 10);
    units_.All<Text>()[0]->SetNumber(left_ % 10);
    hand_->onPress = {this, &TakeOutNapkinController::Touch};
    hand_->onPull = {this, &TakeOutNapkinController::Pull};
    hand_->onLetGo = {this, &TakeOutNapkinController::LetGo};
    co_await CrateNapkin();
    hand_->EnableTouchInput();
    while (left_ > 0) {
      SetCurrentNapkinTouch();
      co_await flung_.Ask();
    }
    hand_->DismissTouchInput();
    co_await FinishAfter(0s);
  }

  // When the player leaves the level, a held napkin isn't dropped: the last one would be flung away, and win the level.
  void Release() override { hand_->DismissTouchInput(); }

  Sequence CrateNapkin() {
    Node napkin = newest_ = opening_.CreateCopy(patterns_.Child(Random::Int(0, patterns_.ChildCount())));
    napkin.SetIndex(0);
    napkin.SetLocalPosition({0, -1.5, 0});
    co_await napkin.LocalMoveTo({.y = 0.4}, 0.3s);
    co_await napkin.LocalMoveTo({.y = 0}, 0.3s);
  }

  void SetCurrentNapkinTouch() {
    napkin_ = newest_;
    state_ = State::Attached;
    napkin_.Add<BoxCollider>()->SetSize(napkin_.SpriteSize() * 1.4f);
  }

  // A napkin that is still rising stops where it is.
  void Touch(Finger finger) {
    if (rising_.IsRunning()) newest_.StopTweens();
    if (CollidersAt(finger.position).empty()) return hand_->Drop();
    napkin_.StopTweens();
    stretch_ = 0;
  }

  void Pull(Finger finger) {
    if (state_ == State::TornOff) return napkin_.SetPosition(PlaceAfter(finger.delta * 1.5f));
    if (state_ == State::Attached) {
      Lift(finger.delta.y);
      if (napkin_.Position().y < stretchesAt) return;
      BeginToStretch();
    }
    if (Lift(finger.delta.y * 0.3f)) stretch_ += AsOnPhone(finger.delta).y;
    napkin_.SetScale({1 - stretch_ / 3000, 1 + stretch_ / 500, 1});
    if (napkin_.Position().y >= tearsAt) Run(TearOff(napkin_));
  }

  // A tap tears off a napkin, too.
  void LetGo(Finger finger) {
    if (finger.isTap && state_ != State::TornOff) Run(TearOff(napkin_));
    if (state_ == State::Stretching) SpringBack();
    else if (state_ == State::TornOff) Fling(AsOnPhone(finger.delta).x);
  }

  Vec PlaceAfter(Vec pixels) const {
    Ref<Camera> camera = MainCamera();
    Vec place = camera->ToWorld(QZCommon::OtherHelper::CheckoutToolPos(camera->ToScreen(napkin_.Position()) + pixels));
    return {place.x, place.y};
  }

  // A napkin that is still attached only moves straight up.
  bool Lift(float pixels) {
    if (pixels > 0) napkin_.SetPosition({.y = PlaceAfter({0, pixels}).y});
    return pixels > 0;
  }

  void BeginToStretch() {
    state_ = State::Stretching;
    PlaySound("wipe_surface", 1, true);
    stretchFrom_ = napkin_.Position().y;
    napkin_.Child(0).Show();  // the napkin's tail
  }

  void SpringBack() {
    SoundMgr::StopSoundPlayer();
    napkin_.ScaleTo(1, 0.3s);
    napkin_.MoveTo({.y = stretchFrom_}, 0.3s);
  }

  Sequence TearOff(Node napkin) {
    state_ = State::TornOff;
    left_--;
    UpdateNumberSprite();
    if (left_ > 0) rising_ = CrateNapkin();
    PlaySound("wipe_surface");
    napkin.Get<BoxCollider>()->SetEnabled(false);
    Node tail = napkin.Child(0);
    napkin.SetLayer(Layer::Mid);
    tail.SetLayer(Layer::Default);  // the tail stays behind the front of the box until it has slipped out

    Vec size = napkin.Scale();
    Timeline relax(this);
    relax.Append(napkin.ScaleTo({1.3f * size.x, 0.7f * size.y, 1}, 0.25s));
    relax.Append(napkin.ScaleTo({1.25f * size.x, 0.75f * size.y, 1}, 0.25s));
    co_await 0.2s;
    tail.SetLayer(Layer::Mid);
  }

  void UpdateNumberSprite() {
    if (left_ % 10 == 9) Run(Flip(tens_, left_ / 10));
    Run(Flip(units_, left_ % 10));
  }

  Sequence Flip(Node card, int digit) {
    card.StopTweens();
    co_await card.ScaleTo({.y = 0}, 0.1s);
    card.All<Text>()[0]->SetNumber(digit);
    card.ScaleTo({.y = 1}, 0.1s);
  }

  void Fling(float sideways) {
    Ref<Body> body = napkin_.Add<Body>();
    body->SetMass(5);
    body->Freeze({.turn = true});
    body->SetGravityScale(8);
    body->AddImpulse({2 * sideways, 10});
    napkin_.Destroy(0.61s);
    flung_.Give(true);
  }
};
COMPONENT(TakeOutNapkinController);

}  // namespace
