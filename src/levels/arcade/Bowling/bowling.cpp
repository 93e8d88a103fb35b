// The player slides the ball into place and swipes it at the pins, or pulls it back like a sling, until all pins are
// down. For each round the level is restarted, and three rounds win.
#include "engine/random.h"
#include "engine/space.h"
#include "engine/toy.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/props/judged_ball.h"
#include "ui/finger_guides.h"

namespace {

using GameController::BowlingFinishNumber;

constexpr int rounds = 3;
constexpr float mostTilt = 5;  // a pin that tilts by more degrees counts as fallen

// Distances of the finger from where it went down, in world units on the lane
constexpr float deadZone = 0.1414f, longestSlide = 2.2f, shortestPull = 0.2f, flick = 1;
constexpr float aimAhead = 0.55f;
constexpr Vec playroom{longestSlide, 0, 0.5f};  // how far slides can move the ball from its start

constexpr Seconds rollTime = 1s;

void Clatter() {
  if (Random::Int(0, 2) == 0) PlaySound("bowling_ball_1");
  else PlaySound("bowling_ball_2");
}

struct BowlingPin : Component {
  Callback<> whenKnocked;  // called when another pin hits this one

  // Whether the pin tilts by more than mostTilt, in any direction.
  bool IsFellDown() const {
    Vec up = object.DirectionToWorld({0, 1, 0});
    return up.y / Length(up) < std::cos(mostTilt * std::numbers::pi_v<float> / 180);
  }

  void WhenMet(Ref<Collider> other) override {
    if (!other.Get<BowlingPin>()) return;
    Clatter();
    whenKnocked();
  }
};
COMPONENT(BowlingPin);

class BowlingBall : public JudgedBall {
 public:
  Callback<> whenSettled;   // called when the throw is over: no pin has been hit for a while
  Callback<> whenInGutter;  // called when the ball hits a side wall before any pin of the round was hit

  void ResetState() {
    rolling_.Stop();
    object.SetPosition(start_);
    object.SetAngles(startAngles_);
    body_->SetVelocity(Vec());
    body_->SetSpin({});
    toy_->Squash(0.25f);
    number_.FadeTo(1, 0.2s);
    state_ = State::Init;
    checkTimer_ = laterCheckInterval;
  }

 private:
  enum class State { Init, WillMove, HasMoved };

  void BeforeFirstFrame() override {
    start_ = object.Position(), startAngles_ = object.Angles();
    number_.SetSprite("Bowling/Round" + std::to_string(BowlingFinishNumber + 1));
    EnableTouchInput();
    if (BowlingFinishNumber == 0) ShowFingerGuideView();
    Run(GuideWhoWonders());
  }

  Sequence GuideWhoWonders() {
    for (;; co_await NextFrame) {
      co_await Until(WatchForQuiet(5s));
      if (state_ == State::Init && !ViewController::FindView("FixFingerGuide")) ShowFingerGuideView();
    }
  }

  void ShowFingerGuideView() {
    Ref<FixFingerGuide> view = ViewController::ShowView("FixFingerGuide").Get<FixFingerGuide>();
    if (!view) return;
    Vec seen = CameraNamed("UICamera")->ToWorld(MainCamera()->ToScreen(object.Position()));
    Node holder = view->GuideOf(GuideStep::BowlingFingerGuide).Parent();
    view->UpdateFixFingerGuide(GuideStep::BowlingFingerGuide, holder.ToLocal(seen));
  }

  // ---- Sliding and throwing

  static Vec PointOf(const Finger& finger, float depth = 0) {
    return MainCamera()->ToWorld({finger.position.x, finger.position.y, depth});
  }

  void HandleFingerDown(const Finger& finger) override {
    if (!finger.isAlone || state_ == State::HasMoved) return;
    ViewController::CloseView("FixFingerGuide");
    isHeld_ = bool(First<BowlingBall>(CollidersAt(finger.position)));
    pressedAt_ = PointOf(finger);
    takenAt_ = object.Position();
  }

  bool KeepsFinger() const override { return isHeld_; }

  void HandleFingerUpdate(const Finger& finger) override {
    if (!isHeld_ || !finger.isAlone) return;
    Vec pulled = PointOf(finger) - pressedAt_;
    Vec way(std::clamp(pulled.x, -longestSlide, longestSlide), 0, pulled.z);
    state_ = std::abs(way.z) < shortestPull ? State::Init : State::WillMove;
    if (state_ == State::Init && Length(way) > deadZone) Slide(takenAt_ + way);
    isPulledBack_ = way.z < 0;
    if (state_ == State::WillMove && Length(way) > flick && !isPulledBack_) Throw(finger);
  }

  void HandleFingerUp(const Finger& finger) override {
    if (isHeld_ && finger.isLifted && finger.isAlone && state_ == State::WillMove) Throw(finger);
    isHeld_ = hasVibrated_ = false;
  }

  void Slide(Vec to) {
    Vec least = start_ - playroom, most = start_ + playroom;
    object.SetPosition({.x = std::clamp(to.x, least.x, most.x), .z = std::clamp(to.z, least.z, most.z)});
    if (!std::exchange(hasVibrated_, true)) Vibration::VibratePeek();
  }

  void Throw(const Finger& finger) {
    isHeld_ = false;
    state_ = State::HasMoved;
    Vec way = PointOf(finger, -MainCamera().Position().z) - object.Position();
    if (isPulledBack_) way = -way;  // after a pull back, the ball flies the opposite way, as from a sling
    way.z += aimAhead;
    way.y = 0;
    body_->SetVelocity(Length(way) > 1e-5f ? way * (rushSpeed_ / Length(way)) : Vec());
    rolling_ = PlaySound("bowling_roll", Looping);
    number_.FadeTo(0, 0.1s);
    rollLeft_ = rollTime;
  }

  void DrawDebug() override {
    if (state_ != State::HasMoved) DrawWay({0, 0, 1});
  }

  // ---- On the lane

  void WhenMet(Ref<Collider> other) override {
    if (state_ != State::HasMoved) return;
    rolling_.Stop();
    if (other.Get<BowlingPin>()) {
      Clatter();
      hasHitPin_ = true;
      RefreshCheckTimer();
    } else if (other.Tag() == "Wall" && !hasHitPin_) {
      whenInGutter();
    }
  }

  void EveryFrame(Seconds time) override {
    if (state_ != State::HasMoved) return;
    if (rollLeft_ > 0s) rollLeft_ -= time;
    else if (checkTimer_ > 0s) checkTimer_ -= time;
    else whenSettled();
  }

  Ref<Body3D> body_ = object.Add<Body3D>();
  Ref<Toy> toy_ = object.Add<Toy>();
  Node number_ = Child("Number");
  float rushSpeed_ = FromScene("rushSpeed", 10);

  State state_ = State::Init;
  Vec start_, startAngles_, pressedAt_, takenAt_;
  bool isHeld_ = false, isPulledBack_ = false, hasVibrated_ = false, hasHitPin_ = false;
  Lasting rolling_;
  Seconds rollLeft_{};  // time until checkTimer_ begins to count down
};
COMPONENT(BowlingBall);

struct BowlingController : BaseController {
  Ref<BowlingBall> ball_ = Child("Ball");
  Node pins_ = Child("Pins"), lamps_ = Child("Lamps");

  Sequence Play() override {
    for (int round = 0; round < BowlingFinishNumber; round++) lamps_.Child(round).Show();
    ball_->whenSettled = {this, &BowlingController::Judge};
    ball_->whenInGutter = {this, &BowlingController::EndInGutter};
    for (Ref<BowlingPin> pin : pins_.All<BowlingPin>()) {
      pin->whenKnocked = {this, [this] { ball_->RefreshCheckTimer(); }};
      pin.Get<Toy>()->Squash(0.3f, 0.6s);
    }
    co_await AtEndOfFrame;
    for (Ref<Body3D> pin : pins_.All<Body3D>()) pin->SetType(BodyType::Dynamic);
  }

  bool CheckAllFellDown() const {
    return std::ranges::all_of(pins_.All<BowlingPin>(), [](auto pin) { return !pin.IsShown() || pin->IsFellDown(); });
  }

  void EndInGutter() {
    if (CheckAllFellDown()) Win();
    else GameController::DoReplayCurrentGame();
  }

  void Judge() {
    if (!CheckAllFellDown()) return OfferNextThrow();
    lamps_.Child(BowlingFinishNumber).Show();
    if (++BowlingFinishNumber < rounds) return GameController::DoReplayCurrentGame();
    Win();
  }

  // Brings the ball back, and tints the fallen pins: from the player's end they look much like standing ones.
  void OfferNextThrow() {
    ball_->ResetState();
    for (Ref<BowlingPin> pin : pins_.All<BowlingPin>()) {
      const bool isDown = pin->IsFellDown();
      pin.ColorTo(isDown ? Color("#cdbdee") : Color(), 0.3s);
      if (!isDown) pin.Get<Toy>()->Squash(0.3f, 0.6s);
    }
  }

  void Win() {
    BowlingFinishNumber = 0;
    ball_->SetEnabled(false);
    GameController::FinishGame();
  }
};
COMPONENT(BowlingController);

}  // namespace
