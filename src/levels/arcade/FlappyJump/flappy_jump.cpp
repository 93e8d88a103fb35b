// A ball with wings flutters along the beach: each tap kicks it up and on. It has to drop through swimming rings, and
// for each that it misses another one comes. Between two rings a cloud blows it on.
#include <cmath>
#include <map>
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
constexpr float calm = 2.6;        // around the middle of a ring no wind blows
constexpr float landsAbove = 0.5;  // the middle of a rim

struct CircleCollisionDetectionScript : Component {
  Callback<> triggerExitCallback;
  void WhenLeft(Ref<Collider> other) override {
    if (other.NameContains("ball")) triggerExitCallback();
  }
};
COMPONENT(CircleCollisionDetectionScript);

// A ring. It counts once, when the ball has been above its hole and then leaves below it. A ball that comes from below
// slips past its rims, and bounces only off their upper side: knocked down again and again, it would never get over.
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

// Takes the wings, the view and the beach along with the ball, and hangs rings in its way.
class BasketballScript : public Component {
 public:
  void Init(Callback<int> passedThrough) {
    passedThroughCallback_ = std::move(passedThrough);
    cameraOffsetX_ = MainCamera().Position().x - ball_.Position().x;
    tiles_[1].SetPosition({.x = bgWidth});
    HangCloud(-1);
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

  // The two leap over each other, out of sight.
  void LayTiles(float cameraX) {
    const float along = std::fmod(cameraX, 2 * bgWidth), base = cameraX - along;
    tiles_[0].SetPosition({.x = along > bgWidth - 2 ? base + 2 * bgWidth : base});
    if (along >= 2) tiles_[1].SetPosition({.x = base + bgWidth});
  }

  void GenerateCircle(int slot) {
    if (!filledSlots_.contains(slot)) Hang(slot, float(Random::Whole(-2, 4)), Random::Whole(0, 3));
  }

  void Hang(int slot, float height, int kind) {
    filledSlots_.insert(slot);
    const float x = startCirclePosX + circleSpacing * float(slot);
    const Node judge = judges_.CreateCopy(Child("Judge"));
    judge.SetPosition({.x = x + 1.5f});
    HangCloud(slot);
    Ref<FlappyJumpCircleScript> circle = circles_.CreateCopy(circlePrefabs_.Child(kind)).Add<FlappyJumpCircleScript>();
    circle.SetPosition({x, height});
    circle->Init(ball_, {this, [=, this] {
                           Judge(judge, ++passThroughCircleCount_);
                           passedThroughCallback_(passThroughCircleCount_);
                         }});
  }

  void HangCloud(int slot) {
    clouds_[slot] = object.Child("Clouds").CreateCopy(Child("Puff"));
    clouds_[slot].SetPosition({.x = startCirclePosX + circleSpacing * (float(slot) + 0.5f)});
  }

  // With as many stars as it has passed rings
  static void Judge(Node judge, int stars) {
    const Node card = judge.Child("Card");
    card.Show();
    card.Child("Odd").Show(stars % 2 == 1);
    card.Child("Two").Show(stars >= 2);
    card.Child("Four").Show(stars >= 4);
    judge.Get<Puppet>()->Play("judges");
  }

  // It comes along, carried a little, and is let go before the next ring.
  void EveryPhysicsStep(Seconds) override {
    constexpr float wind = 6, breeze = 2.2, weight = 1.25, weightInWind = 0.6;
    constexpr float first = -0.7;  // it has to set off by itself
    const float way = (ball_.Position().x - startCirclePosX) / circleSpacing, along = way - std::floor(way);
    const bool isBlown = way > first && std::abs(along - 0.5f) < 0.5f - calm / circleSpacing;
    const float speed = ball_->Velocity().x;
    if (isBlown) ball_->SetVelocity({.x = std::max(speed, wind)});
    if (isBlown == std::exchange(isBlown_, isBlown)) return;
    ball_->SetGravityScale(isBlown ? weightInWind : weight);
    if (!isBlown) return ball_->SetVelocity({.x = std::min(speed, breeze)});
    const Node cloud = clouds_[int(std::floor(way))];
    cloud.MoveTo(ball_.Position() + Vec(0.5, 0.3), 0.2s);
    cloud.Get<Puppet>()->Play("blows");
    PlaySound("swish");
  }

  Ref<Body> ball_ = Child("Basketball");
  Node wings_ = Child("Wings"), box_ = Child("Box");
  Node judges_ = Child("Judges"), circles_ = Child("Rings"), circlePrefabs_ = Child("Kinds");
  Node tiles_[2] = {Child("Beach"), object.CreateCopy(Child("Beach"))};
  const Vec wingsOffset_ = wings_.Position() - ball_.Position();
  const float boxOffsetX_ = box_.Position().x - ball_.Position().x;
  float cameraOffsetX_ = 0;
  bool isBlown_ = false;
  std::set<int> filledSlots_;
  std::map<int, Node> clouds_;  // behind the ring of that slot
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
  Happening<int> passed_;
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
    ball_->SetVelocity({ball_->Velocity().x, std::max(ball_->Velocity().y, 0.f)});  // however fast it falls
    ball_->AddImpulse(Unit(forceDirection_) * forceMagnitude_);
    ball_->AddSpinImpulse(torque_);
    if (Length(ball_->Velocity()) > maxSpeed_) ball_->SetVelocity(Unit(ball_->Velocity()) * maxSpeed_);
    ball_->SetSpin(std::max(ball_->Spin(), fastestSpin));
    basketballScript_->AddForceForBall();
    PlaySound(Random::Whole(0, 2) == 0 ? SoundName("transitions_1") : SoundName("transitions_2"), 1, true);
  }
};
COMPONENT(FlappyJumpController);

}  // namespace
