// The player flicks paper balls into a bin: one by day, while the bin stands still; three in the evening, as it slides.
#include "engine/geometry.h"
#include "engine/messages.h"
#include "engine/space.h"
#include "engine/toy.h"
#include "levels/toolkit/touch/touch_scripts.h"

namespace {

constexpr float shortestSwipe = 0.05f;  // in world units
constexpr float forceOfSwipe = 17, spinOfForce = 10;
constexpr Vec leastForce{-1.4f, 5, 2}, mostForce{1.4f, 12, 4.8f};
constexpr Seconds ballLife = 5s;
constexpr float endOfDesk = -9.4f;  // the desk hides the floor up to this z

// The force of a throw. A swipe that is faster than the limit throws at full force, even if it goes backwards.
Vec ForceOf(Vec swipe) {
  Vec force = swipe * forceOfSwipe;
  auto forward = [](float is, float least, float most) { return std::abs(is) > most ? most : std::max(is, least); };
  return {std::clamp(force.x, leastForce.x, mostForce.x), forward(force.y, leastForce.y, mostForce.y),
          forward(force.z, leastForce.z, mostForce.z)};
}

// Attached to each ball. Rustles when the ball hits the ground, unless the level is won, and destroys the ball after a
// time.
struct DelayDismissController : Component {
  bool isPlaying = false;
  Lasting begin_ = Listen("Game_Begin", {this, [this] { isPlaying = true; }});
  Lasting win_ = Listen("Game_Win", {this, [this] { isPlaying = false; }});

  Sequence SetDelayDismiss(Seconds time, Callback<> dismissed = {}) {
    co_await time;
    object.Destroy();
    dismissed();
  }

  // The shadow on the floor shows how far the ball has come. In front of the floor is the desk, which gets no shadow.
  void EveryFrame(Seconds) override { object.Get<Toy>()->SetCastsShadow(object.Position().z > endOfDesk); }

  void WhenMet(Ref<Collider> other) override {
    if (isPlaying && other.Tag() == "Ground") PlaySound("paper_hit");
  }
};
COMPONENT(DelayDismissController);

// The trigger deep in the bin, where balls can't be seen any more. It hides and reports each ball that gets there.
struct SpitballCollisionController : Component {
  Callback<> collisionCallback;

  void WhenMet(Ref<Collider> other) override {
    if (!other.NameContains("zhituan")) return;
    other.Hide();
    collisionCallback();
  }
};
COMPONENT(SpitballCollisionController);

struct Bin : Component {
  Node stave_ = Child("Stave");
  float moveSpeed_ = FromScene("moveSpeed"), leftPosX_ = FromScene("leftPosX"), rightPosX_ = FromScene("rightPosX");
  bool canMove_ = false;
  Lasting win_;

  // The bin has to be hollow, so its collider consists of staves, like a barrel.
  void BeforeFirstFrame() override {
    for (float turn = 30; turn < 360; turn += 30) {
      Node stave = object.CreateCopy(stave_);
      stave.SetLocalPosition(TurnedAbout(stave_.LocalPosition(), {}, {0, 1, 0}, turn));
      stave.SetLocalAngles({.y = turn});
    }
  }

  void StartMove() {
    canMove_ = true;
    win_ = Listen("Game_Win", {this, [this] { canMove_ = false; }});
  }

  void EveryFrame(Seconds time) override {
    if (!canMove_) return;
    float x = object.Position().x;
    if (x >= rightPosX_) moveSpeed_ = -std::abs(moveSpeed_);
    else if (x <= leftPosX_) moveSpeed_ = std::abs(moveSpeed_);
    object.SetPosition({.x = x + moveSpeed_ * time.count()});
  }
};
COMPONENT(Bin);

struct SpitballController : BaseController {
  Ref<SpitballSwipeScript> swipe_ = Child("Swipe");
  Ref<SpitballCollisionController> inside_ = Child("Inside");
  Ref<Bin> bin_ = Child("Bin");
  Ref<Text> retainCount_ = Child("TxtRetainCount");
  Ref<Puppet> lemur_ = Child("Lemur");
  Ref<Particles> stars_ = Child("Stars");
  Node ballObj_ = Child("zhituan"), tipBG_ = Child("TipBG"), ballShadow_ = Child("BallShadow");
  int ballsNeeded_ = FromScene("successNeedBallNum", 1);
  bool doesBinMove_ = FromScene("StartBinMove", false), isEvening_ = FromScene("isEvening", false);

  Ref<Body3D> ball_;  // the ball in hand, or the one just thrown, until the finger is lifted
  bool isPlaying_ = false, isThrown_ = false;

  Sequence Play() override {
    // Balls don't collide with each other: the next ball appears before the last one is gone.
    IgnoreCollisions(ballObj_.ObjectLayer(), ballObj_.ObjectLayer());
    if (doesBinMove_) bin_->StartMove();
    for (const char* part : {"EveningWall", "EveningSky", "EveningFloor"}) object.Child(part).Show(isEvening_);
    tipBG_.Show(ballsNeeded_ > 1);
    SetSuccessNum(ballsNeeded_);
    CreateANewBall();
    StartSpitBall();

    co_await Until([this] { return ballsNeeded_ == 0; });
    co_await FinishAfter(0.5s);
  }

  void SetSuccessNum(int ballsNeeded) {
    ballsNeeded_ = ballsNeeded;
    retainCount_->SetNumber(ballsNeeded_);
  }

  void CreateANewBall() {
    ball_ = object.CreateCopy(ballObj_).Get<Body3D>();
    ball_.Get<DelayDismissController>()->isPlaying = isPlaying_;
    ball_.Show();
    ball_.Get<Toy>()->Squash(0.3f);
    ballShadow_.FadeTo(1, 0.1s);
  }

  void StartSpitBall() {
    inside_->collisionCallback = {this, &SpitballController::Score};
    swipe_->minCallbackDis = shortestSwipe;
    swipe_->Init({this, [this](std::int64_t, Vec way) { Throw(ForceOf(way)); }});
    swipe_->SetTouchDownAndTouchUpCallback({this, &SpitballController::Begin}, {this, &SpitballController::TakeNext});
  }

  void Begin() {
    if (!std::exchange(isPlaying_, true)) Send("Game_Begin");
  }

  void Throw(Vec force) {
    isThrown_ = true;
    ball_->SetType(BodyType::Dynamic);
    ball_->AddImpulse(force);
    ball_->AddOwnSpinImpulse(force * spinOfForce);
    ball_.SetName("thrown zhituan");
    Run(ball_.Get<DelayDismissController>()->SetDelayDismiss(ballLife));
    ballShadow_.FadeTo(0, 0.1s);
    lemur_->Play("peeks");
  }

  void TakeNext() {
    if (std::exchange(isThrown_, false)) CreateANewBall();
  }

  void Score() {
    if (!isPlaying_) return;  // a ball that was still in the air when the level was won
    PlaySound("put_right");
    Vibration::VibratePeek();
    bin_.Get<Toy>()->Squash(0.14f);
    stars_->Play();
    lemur_->Play("smiles");
    SetSuccessNum(ballsNeeded_ - 1);
    if (ballsNeeded_ > 0) return;
    swipe_->Unload();
    isPlaying_ = false;
    Send("Game_Win");
  }
};
COMPONENT(SpitballController);

}  // namespace
