// The player flicks balls of paper into a bin, which has a star for each of three. By day it stands, and the first hit
// wins: whoever likes goes on, and the others are lit anyway. In the evening it slides to and fro, and all three are
// needed. The ball that is left follows, and the lemur has one, too.
#include "engine/geometry.h"
#include "engine/messages.h"
#include "engine/space.h"
#include "engine/toy.h"
#include "levels/toolkit/touch/touch_scripts.h"

namespace {

constexpr float shortestSwipe = 0.05f;  // units
constexpr float forceOfSwipe = 17, spinOfForce = 10;
constexpr Vec leastForce{0, 5, 2}, mostForce{1.4f, 12, 4.8f};
constexpr float drift = 1.5;  // force aside of the softest throw that is to land at 45 degrees
constexpr Seconds ballLife = 5s;
constexpr float gravity = 19.1;  // for a ball
constexpr Vec lemursPaws{0.45f, 3.1f, -4};
constexpr float endOfDesk = -9.4f;  // it hides the floor up to this z

// The harder it is thrown, the heavier is the ball. So each flies as the softest does, and none is out of sight for
// long.
float WeightFor(float forceUp) { return forceUp / leastForce.y; }

// A hard swipe is a hard throw, even if it goes the wrong way. It comes down no further beside the way than the finger
// has pointed.
Vec ForceOf(Vec swipe) {
  Vec force = swipe * forceOfSwipe;
  auto forward = [](float is, float least, float most) { return std::abs(is) > most ? most : std::max(is, least); };
  const float up = forward(force.y, leastForce.y, mostForce.y);
  const float pointed = std::abs(force.x) / std::max(std::abs(force.y), 0.01f) * drift * WeightFor(up);
  const float aside = std::min(pointed, mostForce.x);
  return {std::clamp(force.x, -aside, aside), up, forward(force.z, leastForce.z, mostForce.z)};
}

// On each ball: it rustles when it lands, as long as the play is on, and goes when its time is over.
struct DelayDismissController : Component {
  bool isPlaying = false;
  Node bin;
  Callback<> missed;
  Lasting begin_ = Listen("Game_Begin", {this, [this] { isPlaying = true; }});
  Lasting win_ = Listen("Game_Win", {this, [this] { isPlaying = false; }});

  Sequence SetDelayDismiss(Seconds time, Callback<> dismissed = {}) {
    constexpr Seconds shrinking = 0.2s;
    co_await (time - shrinking);
    isPlaying = false;
    co_await object.ScaleTo(0, shrinking);
    object.Destroy();
    dismissed();
  }

  // Its shadow on the floor tells how far it has come. The bin keeps a bright face.
  void EveryFrame(Seconds) override {
    constexpr float besideBin = 1.7;
    const bool isAtBin = bin && std::abs(object.Position().x - bin.Position().x) < besideBin;
    object.Get<Toy>()->SetCastsShadow(object.Position().z > endOfDesk && !isAtBin);
  }

  void WhenMet(Ref<Collider> other) override {
    if (!isPlaying || other.Tag() != "Ground") return;
    PlaySound("paper_hit");
    std::exchange(missed, {})();
  }
};
COMPONENT(DelayDismissController);

// Deep in the bin, where a ball can't be seen any more.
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

  // It is hollow, so it is built like a barrel.
  void BeforeFirstFrame() override {
    for (float turn = 30; turn < 360; turn += 30) {
      Node stave = object.CreateCopy(stave_);
      stave.SetLocalPosition(TurnedAbout(stave_.LocalPosition(), {}, {0, 1, 0}, turn));
      stave.SetLocalAngles({.y = turn});
    }
  }

  void SlowDown() { moveSpeed_ *= std::abs(moveSpeed_) > 0.5f ? 0.85f : 1; }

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
  Ref<Puppet> face_ = Child("Face"), fallingStar_ = Child("FallingStar");
  Ref<Particles> stars_ = Child("Stars"), confetti_ = Child("Confetti");
  std::vector<Node> marks_ = Child("Lit").Children();  // of the hits
  Node ballObj_ = Child("zhituan"), tipBG_ = Child("TipBG"), wall_ = Child("Wall"), ballShadow_ = Child("BallShadow");
  int ballsNeeded_ = FromScene("successNeedBallNum", 1);
  bool doesBinMove_ = FromScene("StartBinMove", false), isEvening_ = FromScene("isEvening", false);

  Ref<SpaceBody> ball_;  // in hand, or thrown by the finger that is still down
  bool isPlaying_ = false, isThrown_ = false;
  std::size_t hits_ = 0;  // that are marked
  Seconds lastMove_{};

  Sequence Play() override {
    LetPass(ballObj_.ObjectLayer(), ballObj_.ObjectLayer());  // the next one comes before the last is out of its way
    if (doesBinMove_) bin_->StartMove();
    for (const char* part : {"EveningWall", "EveningSky", "EveningFloor"}) object.Child(part).Show(isEvening_);
    tipBG_.Show(ballsNeeded_ > 1);
    SetSuccessNum(ballsNeeded_);
    CreateANewBall();
    StartSpitBall();

    co_await Until([this] { return ballsNeeded_ == 0; });
    co_await FinishAfter(ThrowTheRest());
  }

  Sequence ThrowTheRest() {
    constexpr Seconds rest = 3.5s;
    Sequence asking = AskForMore();
    co_await Until([=, this] { return hits_ >= marks_.size() || GameTime() >= lastMove_ + rest; });
    asking.Stop();
    isPlaying_ = false;
    Send("Game_Win");
    swipe_->Unload();
    wall_.Hide();  // the lemur is behind it
    co_await 0.5s;
    if (!isThrown_) {
      ballShadow_.FadeTo(0, 0.1s);
      TossIn(ball_, 1.35s);
    }
    co_await 0.8s;
    Ref<SpaceBody> lemursBall = object.CreateCopy(ballObj_).Get<SpaceBody>();
    lemursBall.SetPosition(lemursPaws);
    lemursBall.Show();
    TossIn(lemursBall, 0.95s);
    co_await 1.7s;
  }

  // The next ball wobbles in the hand.
  Sequence AskForMore() {
    while (true) {
      co_await 1.2s;
      if (!isThrown_) ball_.Get<Toy>()->Squash(0.3f, 0.6s);
    }
  }

  void TossIn(Ref<SpaceBody> ball, Seconds flight) {
    const float time = flight.count();
    ball->SetType(BodyType::Dynamic);
    ball->SetVelocity((inside_.Position() - ball.Position()) / time + Vec(0, gravity * time / 2));
    PlaySound("throwing");
  }

  void SetSuccessNum(int ballsNeeded) {
    ballsNeeded_ = ballsNeeded;
    retainCount_->SetNumber(ballsNeeded_);
  }

  void CreateANewBall() {
    ball_ = object.CreateCopy(ballObj_).Get<SpaceBody>();
    Ref<DelayDismissController> landing = ball_.Get<DelayDismissController>();
    landing->isPlaying = isPlaying_;
    landing->bin = bin_;
    landing->missed = {this, [this, ball = Node(ball_)] { Run(LeanTowards(ball)); }};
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
    lastMove_ = GameTime();
    if (!std::exchange(isPlaying_, true)) Send("Game_Begin");
  }

  void Throw(Vec force) {
    lastMove_ = GameTime();
    isThrown_ = true;
    ball_->SetType(BodyType::Dynamic);
    ball_->SetMass(ball_->Mass() * WeightFor(force.y));
    ball_->AddImpulse(force);
    ball_->AddOwnSpinImpulse(force * spinOfForce);
    ball_.SetName("thrown zhituan");
    Run(ball_.Get<DelayDismissController>()->SetDelayDismiss(ballLife));
    ballShadow_.FadeTo(0, 0.1s);
    lemur_->Play("peeks");
  }

  void TakeNext() {
    if (isPlaying_ && std::exchange(isThrown_, false)) CreateANewBall();
  }

  // The bin would have liked to catch it, and goes more slowly for the next one.
  Sequence LeanTowards(Node ball) {
    const float lean = ball.Position().x > bin_.Position().x ? -9 : 9;
    bin_->SlowDown();
    face_->Play("looks");
    co_await bin_.RotateTo({.z = lean}, 0.2s);
    co_await 0.6s;
    co_await bin_.RotateTo({.z = 0}, 0.3s);
  }

  // Each one is a greater joy than the one before.
  void Score() {
    constexpr SoundName chimes[] = {"tripleMatch_item_merge_01", "tripleMatch_item_merge_02", "Star_1"};
    lastMove_ = GameTime();
    PlaySound("put_right");
    if (hits_ < marks_.size()) {
      PlaySound(chimes[hits_]);
      marks_[hits_].Show();
      marks_[hits_++].ScaleTo(1, 0.5s, Ease::OutBack).From(2.5f);
    }
    const bool areAllLit = hits_ == marks_.size();
    bin_.Get<Toy>()->Squash(0.08f + 0.06f * static_cast<float>(hits_));
    face_->Play("laughs");
    stars_->Play();
    fallingStar_->Play("falls");
    if (areAllLit) confetti_->Play();
    lemur_->Play(areAllLit ? "rejoices" : "smiles");
    if (!isPlaying_) return;  // it was still in the air when all was over
    Vibration::VibratePeek();
    SetSuccessNum(std::max(ballsNeeded_ - 1, 0));
  }
};
COMPONENT(SpitballController);

}  // namespace
