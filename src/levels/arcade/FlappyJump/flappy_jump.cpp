// A ball with wings flies along the beach: each tap kicks it up and forwards. It has to drop through a number of
// swimming rings; for each one that it misses, another one comes.
#include <cmath>
#include <set>

#include "data/global.h"
#include "data/remote_config.h"
#include "engine/body.h"
#include "engine/geometry.h"
#include "engine/random.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/touch/touch_scripts.h"
#include "ui/InGameView/in_game_view.h"

namespace {

constexpr float leftmost = -3, fastestSpin = -200;
constexpr float startCirclePosX = 7, circleSpacing = 10, firstHeight = 0.79;
constexpr float bgWidth = 22;
constexpr float landsAbove = 0.5;  // a rim is solid only while the ball is at least this far above the rim's centre

struct CircleCollisionDetectionScript : Component {
  Callback<> triggerExitCallback;
  void WhenParted(Ref<Collider> other) override {
    if (other.NameContains("ball")) triggerExitCallback();
  }
};
COMPONENT(CircleCollisionDetectionScript);

// A ring. It counts once: when the ball has left the trigger above the hole, and then the one below it. The rims are
// solid only for a ball above them; otherwise they would knock a ball that comes from below down again and again.
class FlappyJumpCircleScript : public Component {
 public:
  void Init(Node ball, Callback<> passThrough) {
    ball_ = ball;
    up_->triggerExitCallback = {this, [this] { upIsCollision_ = true; }};
    down_->triggerExitCallback = {this, [this, passThrough] {
                                    if (!upIsCollision_ || std::exchange(isPassThrough_, true)) return;
                                    passThrough();
                                    Run(Burst());
                                  }};
  }

 private:
  Sequence Burst() {
    PlaySound("special");
    object.Child(0).Hide();
    object.Child("yuan").Show();
    object.FadeTo(0, 0.5s, Ease::Linear);
    object.ScaleTo(1.3, 0.5s);
    co_await 0.55s;
    object.Destroy();
  }

  void EveryPhysicsStep(Seconds) override {
    for (Ref<CircleCollider> rim : rims_) rim->SetEnabled(ball_.Position().y > rim.Position().y + landsAbove);
  }

  Node ball_;
  Ref<CircleCollider> rims_[2] = {Child("Up"), Child("Down")};
  Ref<CircleCollisionDetectionScript> up_ = Child("Above"), down_ = Child("Below");
  bool upIsCollision_ = false, isPassThrough_ = false;
};
COMPONENT(FlappyJumpCircleScript);

struct BasketballCollisionDetectionScript : Component {
  void WhenMet(Ref<Collider> other) override {
    if (other.Name() != "Up" && other.Name() != "Down") return;
    PlaySound("basketball_0", 1, true);
    object.Get<Puppet>()->Play("bumps");
  }
};
COMPONENT(BasketballCollisionDetectionScript);

// Moves the wings, the camera and the beach along with the ball, and adds new rings ahead.
class BasketballScript : public Component {
 public:
  void Init(Callback<int> passedThrough) {
    passedThroughCallback_ = std::move(passedThrough);
    cameraOffsetX_ = MainCamera().Position().x - ball_.Position().x;
    tiles_[1].SetPosition({.x = bgWidth});
    Hang(0, firstHeight, 0);
    GenerateCircle(1);
  }

  void AddForceForBall() {
    flap_.Stop();
    Timeline flap(this);
    for (Node wing : wings_.Children()) {
      flap.Insert(0s, wing.LocalRotateTo({.z = 40}, 0.05s));
      flap.Insert(0.1s, wing.LocalRotateTo({.z = 0}, 0.3s));
    }
    flap_ = flap;
  }

 private:
  void AfterMoves(Seconds) override {
    if (ball_.Position().x < leftmost) ball_.SetPosition({.x = leftmost});
    const Vec ball = ball_.Position();
    wings_.SetPosition(ball + wingsOffset_);
    box_.SetPosition({.x = ball.x + boxOffsetX_});
    MainCamera().SetPosition({.x = ball.x + cameraOffsetX_});
    LayTiles(ball.x + cameraOffsetX_);
    GenerateCircle(int((ball.x - startCirclePosX) / circleSpacing) + 2);
  }

  // Two tiles show the beach. A tile that is out of sight behind the camera jumps ahead of the other.
  void LayTiles(float cameraX) {
    const float along = std::fmod(cameraX, 2 * bgWidth), base = cameraX - along;
    tiles_[0].SetPosition({.x = along > bgWidth - 2 ? base + 2 * bgWidth : base});
    if (along >= 2) tiles_[1].SetPosition({.x = base + bgWidth});
  }

  void GenerateCircle(int slot) {
    if (!filledSlots_.contains(slot)) Hang(slot, float(Random::Int(-2, 4)), Random::Int(0, 3));
  }

  void Hang(int slot, float height, int kind) {
    filledSlots_.insert(slot);
    Ref<FlappyJumpCircleScript> circle = circles_.CreateCopy(circlePrefabs_.Child(kind)).Add<FlappyJumpCircleScript>();
    circle.SetPosition({startCirclePosX + circleSpacing * float(slot), height});
    circle->Init(ball_, {this, [this] { passedThroughCallback_(++passThroughCircleCount_); }});
  }

  Node ball_ = Child("Basketball"), wings_ = Child("Wings"), box_ = Child("Box");
  Node circles_ = Child("Rings"), circlePrefabs_ = Child("Kinds");
  Node tiles_[2] = {Child("Beach"), object.CreateCopy(Child("Beach"))};
  const Vec wingsOffset_ = wings_.Position() - ball_.Position();
  const float boxOffsetX_ = box_.Position().x - ball_.Position().x;
  float cameraOffsetX_ = 0;
  std::set<int> filledSlots_;
  int passThroughCircleCount_ = 0;
  Callback<int> passedThroughCallback_;
  Tween flap_;
};
COMPONENT(BasketballScript);

struct FlappyJumpController : BaseController {
  Ref<Body> ball_ = Child("Basketball");
  Ref<BasketballScript> basketballScript_ = object.Add<BasketballScript>();
  Ref<TapScript> taps_ = object.Add<TapScript>();
  Vec forceDirection_ = FromScene("forceDirection", Vec(1, 8));
  float forceMagnitude_ = FromScene("forceMagnitude", 50), maxSpeed_ = FromScene("maxSpeed", 30);
  float torque_ = FromScene("torque", -1);
  Event<int> passed_;
  Lasting guide_ = ShowTapGuide(object, {1.4, -0.6});

  Sequence Play() override {
    const int targetCount = std::max(1, Global::RemoteConfig().FlappyJumpTargetNum);
    Ref<InGameView> view = ViewController::GetView<InGameView>("InGameView");
    view->ShowFlappyJumpUI(targetCount);
    taps_->DismissTouchAfterTap = false;
    taps_->Init({this, &FlappyJumpController::Kick});
    basketballScript_->Init({this, [this](int count) { passed_.Tell(count); }});

    for (int count = 0; count < targetCount;) {
      count = co_await passed_.Next();
      view->UpdateFlappyJumpProgress(count);
    }
    taps_->Unload();
    co_await FinishAfter(0.8s);
  }

  void Kick() {
    guide_.Stop();
    ball_->AddImpulse(Unit(forceDirection_) * forceMagnitude_);
    ball_->AddSpinImpulse(torque_);
    if (Length(ball_->Velocity()) > maxSpeed_) ball_->SetVelocity(Unit(ball_->Velocity()) * maxSpeed_);
    ball_->SetSpin(std::max(ball_->Spin(), fastestSpin));
    basketballScript_->AddForceForBall();
    PlaySound(Random::Int(0, 2) == 0 ? SoundName("transitions_1") : SoundName("transitions_2"), 1, true);
  }
};
COMPONENT(FlappyJumpController);

}  // namespace
