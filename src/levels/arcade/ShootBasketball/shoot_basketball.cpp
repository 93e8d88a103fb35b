// A swipe upwards shoots a ball at a hoop that hangs on a giraffe's neck. After each basket, the neck leans another
// way, or the hoop slides along it. The remote config says how many baskets win; misses don't matter.
#include "data/global.h"
#include "engine/body.h"
#include "engine/messages.h"
#include "engine/random.h"
#include "levels/toolkit/touch/touch_scripts.h"

namespace {

constexpr float shortestSwipe = 1.5;  // in world units
constexpr Vec forceOfSwipe{16, 30}, leastForce{-6, 10}, mostForce{6, 18};
constexpr float distance = 3.79;  // longest distance from the foot of the pole (the giraffe's neck) to the board
constexpr Seconds hoopMove = 0.8s;

// A ball that seems to fly away from the player: it gets smaller, and lands on one of three lines of the court.
struct ShootBall : Component {
  float sidewaysDrag_ = FromScene("sidewaysDrag");
  Ref<Body> body_;
  Node shootPos_, groundChecks_;
  float initHeight_ = 0, flyMaxHeight_ = 0;
  // A ball below this height counts as falling. The height follows a rising ball, but only up to the hoop.
  float lastHeight_ = 0;
  bool isPlaying_ = false, higherThanShoot_ = false, beginFall_ = false;
  bool isFall_ = false;  // the ball has landed
  Lasting begin_ = Listen("Game_Begin", {this, [this] { isPlaying_ = true; }});
  Lasting win_ = Listen("Game_Win", {this, [this] { isPlaying_ = false; }});

  void GetReady(Node shootPos, Node groundChecks, bool isPlaying) {
    shootPos_ = shootPos, groundChecks_ = groundChecks, isPlaying_ = isPlaying;
    body_ = object.Get<Body>();
    initHeight_ = flyMaxHeight_ = object.Position().y;
    lastHeight_ = initHeight_ - 0.01f;
    SetGroundState(-1);
    object.Show();
  }

  void Move(Vec force) {
    PlaySound("basketball");
    body_->SetType(BodyType::Dynamic);
    body_->AddImpulse(force);
    body_->AddSpinImpulse(10);
  }

  void SetGroundState(int index) {
    for (Node ground : groundChecks_.Children()) ground.Get<BoxCollider>()->SetEnabled(ground.Index() == index);
  }

  // Slows the sideways movement of a rising ball, so that the ball comes down about where the swipe pointed.
  void EveryPhysicsStep(Seconds step) override {
    if (!beginFall_) body_->SetVelocity({.x = body_->Velocity().x * (1 - sidewaysDrag_ * step.count())});
  }

  void EveryFrame(Seconds) override {
    const float y = object.Position().y, hoop = shootPos_.Position().y;
    flyMaxHeight_ = std::max(flyMaxHeight_, y);
    if (!higherThanShoot_ && y > lastHeight_) {
      lastHeight_ = y;
      higherThanShoot_ = y > hoop;
      if (higherThanShoot_) object.SetLayer(Layer::Mid);
    }
    if (!beginFall_ && y < lastHeight_) BeginFall((flyMaxHeight_ - initHeight_) / (hoop - initHeight_));
    object.SetScale(1 - std::clamp(0.1f * (y - initHeight_), 0.f, 0.5f));
  }

  void BeginFall(float shareOfHeight) {
    beginFall_ = true;
    object.SetObjectLayer(shareOfHeight > 1 ? "Default" : "InnerCandy");
    SetGroundState(shareOfHeight > 1 ? 0 : shareOfHeight > 0.5f ? 1 : shareOfHeight > 0.25f ? 2 : -1);
  }

  void WhenMet(Ref<Collider> other) override {
    if (isFall_ || !isPlaying_) return;
    if (other.Tag() == "Ground" || (other.Tag() == "Wall" && beginFall_)) {
      Run(Land());
    } else if (other.Tag() == "HitObj") {
      PlaySound("basketball_jinqiu");
      Shake(other.Parent(), 0.1f, 0.2s);
    }
  }

  Sequence Land() {
    isFall_ = true;
    PlaySound("basketball");
    co_await object.FadeTo(0, 0.5s);
    Send("Item_Spawn");
    object.Hide();
    object.Destroy(0.1s);
  }
};
COMPONENT(ShootBall);

// A trigger in the net. It ignores balls that haven't been above the hoop.
struct BasketTrigger : Component {
  Callback<> EnterCallback, ExitCallback;

  static bool Counts(Node node) { return node && node.Get<ShootBall>() && node.ObjectLayer() == "Default"; }
  void WhenMet(Ref<Collider> other) override {
    if (Counts(other)) EnterCallback();
  }
  void WhenParted(Ref<Collider> other) override {
    if (Counts(other)) ExitCallback();
  }
};
COMPONENT(BasketTrigger);

struct ShootBasketball : BaseController {
  Ref<SpitballSwipeScript> swipeScript_ = Child("Swipe");
  Ref<BasketTrigger> triggerProxy_ = Child("Basket");
  Ref<Text> txtRetainCount_ = Child("TxtRetainCount");
  Ref<Puppet> giraffe_ = Child("Head"), net_ = Child("Net");
  Node ballObj_ = Child("Ball"), ballShadow_ = Child("BallShadow"), shootPos_ = Child("ShootPos");
  Node column_ = Child("Column"), board_ = Child("Board"), right_ = Child("Right"), grounds_ = Child("Grounds");
  Lasting spawn_ = Listen("Item_Spawn", {this, &ShootBasketball::TakeNextBall});

  Ref<ShootBall> currentBall_;  // empty while a ball is flying
  int ballsNeeded_ = std::max(1, Global::RemoteConfig().ShootBasketballTargetNum);
  int angleCombo_ = 0, heightCombo_ = 0;
  float lastDistance_ = distance;
  bool isPlaying_ = false, hasScored_ = false;
  Tween pulse_;
  Sequence hoopMove_;

  Sequence Play() override {
    IgnoreCollisions("InnerCandy", "Hoop");  // a ball on its way up flies in front of the hoop
    CreateANewBall();
    StartSpitBall();
    txtRetainCount_->SetNumber(ballsNeeded_);
    triggerProxy_->EnterCallback = {this, &ShootBasketball::Score};
    triggerProxy_->ExitCallback = {this, [this] {
                                     // Moves the hoop only once, although a ball that rattles in the net may leave it
                                     // several times.
                                     if (!hoopMove_.IsRunning()) hoopMove_ = MoveHoop();
                                   }};

    co_await Until([this] { return ballsNeeded_ == 0; });
    co_await FinishAfter(0.5s);
  }

  // ---- Shooting

  void CreateANewBall() {
    currentBall_ = object.CreateCopy(ballObj_).Get<ShootBall>();
    currentBall_->GetReady(shootPos_, grounds_, isPlaying_);
    ballShadow_.FadeTo(1, 0.1s);
  }

  void StartSpitBall() {
    swipeScript_->minCallbackDis = shortestSwipe;
    swipeScript_->Init({this, [this](std::int64_t, Vec way) { Shoot(way); }});
    swipeScript_->SetTouchDownAndTouchUpCallback({this, &ShootBasketball::Begin}, {});
  }

  void Begin() {
    if (!std::exchange(isPlaying_, true)) Send("Game_Begin");
  }

  void Shoot(Vec swipe) {
    if (!currentBall_) return;
    std::exchange(currentBall_, nullptr)
        ->Move({std::clamp(swipe.x * forceOfSwipe.x, leastForce.x, mostForce.x),
                std::clamp(swipe.y * forceOfSwipe.y, leastForce.y, mostForce.y)});
    ballShadow_.FadeTo(0, 0.1s);
  }

  void TakeNextBall() {
    if (!std::exchange(hasScored_, false)) giraffe_->Play("teases");
    CreateANewBall();
  }

  // ---- A basket

  void Score() {
    if (!isPlaying_ || std::exchange(hasScored_, true)) return;  // a ball that rattles in the net counts once
    PlayRightAnimation();
    PlaySound("jigsaw_place");
    giraffe_->Play("cheers");
    net_->Play("swishes");
    txtRetainCount_->SetNumber(--ballsNeeded_);
    if (ballsNeeded_ > 0) return;
    swipeScript_->Unload();
    isPlaying_ = false;
    txtRetainCount_.Hide();
    Send("Game_Win");
  }

  void PlayRightAnimation() {
    constexpr Vec tall{0.95, 1.05, 1}, wide{1.05, 0.95, 1};
    pulse_.Stop();
    right_.Show();
    right_.SetScale({0, 0, 1});
    Timeline pulse(this);
    pulse.Append(right_.ScaleTo(tall, 0.1s));
    for (Vec size : {wide, tall, wide}) pulse.Append(right_.ScaleTo(size, 0.5s));
    pulse_ = pulse.OnEnd({this, [this] { right_.Hide(); }});
  }

  // Tilts the pole or slides the board along it, at random, but never does the same three times in a row.
  Sequence MoveHoop() {
    co_await RealTime{0.2s};
    const bool wantsTilt = Random::Int(0, 2) == 0 && angleCombo_ != 2;
    co_await (wantsTilt || heightCombo_ == 2 ? Tilt() : Slide());
  }

  Tween Tilt() {
    angleCombo_++, heightCombo_ = 0;
    const float angle = std::remainder(column_.LocalAngles().z, 360.f), step = Random::Float(15, 30);
    return column_.LocalRotateTo({.z = angle < 0 ? angle + step : angle - step}, hoopMove, Ease::Linear)
        .OnStep({this, [this] { board_.SetLocalPosition(TipOfPole()); }});
  }

  Tween Slide() {
    heightCombo_++, angleCombo_ = 0;
    float next = Random::Float(0.75f * distance, distance);
    while (std::abs(next - lastDistance_) <= 0.01f) next = Random::Float(0.71f * distance, distance);
    lastDistance_ = next;
    return board_.LocalMoveTo(TipOfPole(), hoopMove, Ease::Linear);
  }

  Vec TipOfPole() const { return column_.LocalPosition() + column_.DirectionToWorld({0, lastDistance_}); }
};
COMPONENT(ShootBasketball);

}  // namespace
