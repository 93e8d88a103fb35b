// The five parts of a claw. Each component sits on a trigger collider, inside the physics body that it belongs to.
#include "engine/random.h"
#include "levels/arcade/CatchDoll/claw.h"

namespace {

using namespace Catch;
using enum EventType;
using Part = E_ClawCompositionType;

// Mass of a finger, and torque of its motor
struct Grip {
  float mass, torque;
};
constexpr Grip resting{80, 4000}, opening{80, 900}, closing{20, 300}, tight{40, 900}, tiring{1, 60}, slack{1, 30};
constexpr float openingSpeed = 100, closingSpeed = 150;
constexpr float slipsBelow = 70;  // the claw loses its catch if a random number from 1 to 100 is below this

struct ClawComposition : MachinePart {
  Part kind_;
  Ref<ClawController> claw_;
  Ref<Collider> trigger_;
  Ref<Body> body_;

  explicit ClawComposition(Part kind) : kind_(kind) {}

  void BeforeFirstFrame() override {
    claw_ = object.GetInParents<ClawController>();
    body_ = object.GetInParents<Body>();
    trigger_ = object.Get<Collider>();
    CloseTrigger();
  }

  void OpenTrigger() { trigger_->SetEnabled(true); }
  void CloseTrigger() { trigger_->SetEnabled(false); }

  // Disables the body's collider while the claw comes in, while balls are fixed to it, and once it has lost its catch.
  void DisableCollidersOnEmerge() {
    On(ClawEmergeBegin, {this, [this] { body_.Get<Collider>()->SetEnabled(false); }});
    On(ClawEmergeEnd, {this, [this] { body_.Get<Collider>()->SetEnabled(true); }});
  }
};

// A part that reports what it touches on the way down.
struct ClawSensor : ClawComposition {
  using ClawComposition::ClawComposition;

  bool& TouchedWall() { return kind_ == Part::Left ? claw_->leftTriggerBox : claw_->rightTriggerBox; }

  void WhenMet(Ref<Collider> other) override {
    if (other->IsTrigger()) return;
    if (other.Tag() == "Claw") {
      if (kind_ != Part::Right) EventCenter::BroadcastEvent(ClawClose);
      CloseTrigger();
    } else if (other.Tag() == "Box") {
      TouchedWall() = true;
      if (claw_->leftTriggerBox && claw_->rightTriggerBox) EventCenter::BroadcastEvent(MoveUpNow);
    }
    EventCenter::BroadcastEvent(ClawCheck, kind_);
  }
};

struct ClawFinger : ClawSensor {
  Sequence slipping_;
  float restY_ = 0;

  ClawFinger() : ClawSensor(Part::Right) {
    if (FromScene("isLeft", false)) kind_ = Part::Left;
    DisableCollidersOnEmerge();
    On(GrabBegin, {this, &ClawFinger::Open});
    On(GrabMoveBegin, {this, &ClawFinger::OpenTrigger});
    On(GrabMoveEnd, {this, [this] { Close(closing); }});
    On(ClawClamp, {this, [this] { Close(tight); }});
    On(ClawRelease, {this, [this] { slipping_ = Slip(); }});
    On(ClawHold, {this, [this] { body_->SetType(BodyType::Kinematic); }});
    On(BackToInitState, {this, &ClawFinger::Rest});
  }

  void Open() {
    TurnInwards(-openingSpeed, opening);
    TouchedWall() = false;
    restY_ = body_.Position().y;
  }

  void Close(Grip grip) { TurnInwards(closingSpeed, grip); }

  void TurnInwards(float speed, Grip grip) {
    body_->SetMass(grip.mass);
    body_.Get<Hinge>()->SetMotor(kind_ == Part::Left ? speed : -speed, grip.torque);
    body_->Wake();
  }

  // Loses the ball. The finger still lifts it a little, for longer if the ball lay deeper, and then opens.
  Sequence Slip() {
    Close(tiring);
    co_await Seconds(0.7f + (restY_ - body_.Position().y) * Random::Float(0.05f, 0.09f));
    TurnInwards(-openingSpeed, slack);
    co_await 0.7s;
    // Disables the claw's colliders: otherwise a ball beside a wall could stay wedged.
    EventCenter::BroadcastEvent(ClawEmergeBegin);
    Close(slack);
  }

  // Ends a try. With its colliders disabled for a moment, the claw lets a ball fall that is wedged beside a wall.
  Sequence Rest() {
    slipping_.Stop();
    body_->SetType(BodyType::Dynamic);
    Close(resting);
    EventCenter::BroadcastEvent(ClawEmergeBegin);
    co_await 1.2s;
    EventCenter::BroadcastEvent(ClawEmergeEnd);
  }
};
COMPONENT(ClawFinger);

// The sensor beneath the head. When it touches something, the claw can't go down any further.
struct ClawTop : ClawSensor {
  ClawTop() : ClawSensor(Part::Top) {
    On(GrabMoveBegin, {this, &ClawTop::OpenTrigger});
    On(GrabMoveEnd, {this, &ClawTop::CloseTrigger});
    On(BackToInitState, {this, &ClawTop::CloseTrigger});
  }
};
COMPONENT(ClawTop);

// The sensor above the head. When it touches the top of the machine, the way up is over.
struct ClawAnchor : ClawComposition {
  ClawAnchor() : ClawComposition(Part::Anchor) {
    DisableCollidersOnEmerge();
    On(GrabMoveEnd, {this, &ClawAnchor::OpenTrigger});
  }

  void WhenMet(Ref<Collider> other) override {
    if (other.ObjectLayer() != "BoxTop") return;
    EventCenter::BroadcastEvent(ClawCheck, kind_);
    CloseTrigger();
  }
};
COMPONENT(ClawAnchor);

// The circle between the fingers. Balls that reach into its inner half are in the claw. Decides if the claw holds them.
struct ClawCenter : ClawComposition {
  bool isCheckRelease_ = false, isRelease_ = true, isHolding_ = false;
  Ref<Body> led_;  // the ball that is being pulled into the closing claw

  ClawCenter() : ClawComposition(Part::Center) {
    On(GrabMoveBegin, {this, [this] { isCheckRelease_ = isHolding_ = false; }});
    On(GrabCheck, {this, &ClawCenter::CheckIsRelease});
    On(ClawClose, {this, &ClawCenter::ClawCloseCheck});
    On(CheckGrabProp, {this, &ClawCenter::ReportCatch});
  }

  Bubbles InCircle() const {
    Bubbles balls;
    for (Node ball : CollidersNear(object.Position(), trigger_->WorldShape().radius / 2, {.objectLayer = "ClawBubble"}))
      if (Ref<PropBubble> bubble = ball.Get<PropBubble>()) balls.push_back(bubble);
    return balls;
  }

  Node Nearest() const {
    return std::ranges::min(InCircle(), {}, [this](Node ball) { return Length(ball.Position() - object.Position()); });
  }

  void CheckIsRelease() {
    if (std::exchange(isCheckRelease_, true)) return;
    isRelease_ = true;
    if (InCircle().empty()) return;
    isRelease_ = Random::Float(1, 100) < (claw_->isSuccess ? 0 : claw_->isFail ? 100 : slipsBelow);
    if (!isRelease_) Run(CloseRound(Nearest()));
    EventCenter::BroadcastEvent(isRelease_ ? ClawRelease : ClawClamp);
  }

  // Pulls the ball into the middle of the claw, even if the ball is large or lay half outside. Other balls are pushed
  // out.
  Sequence CloseRound(Node ball) {
    constexpr Seconds untilClosed = 0.6s;
    // Disables the claw's colliders: its fingers could be in the ball's way.
    EventCenter::BroadcastEvent(ClawEmergeBegin);
    led_ = ball.Get<Body>();
    led_->SetType(BodyType::Kinematic);
    co_await untilClosed;
    led_ = nullptr;
    if (ball) Hold({ball.Get<PropBubble>()});
  }

  void EveryPhysicsStep(Seconds step) override {
    if (led_) led_->SetVelocity((object.Position() - led_.Position()) * (0.1f / step.count()));
  }

  bool ReportCatch() {
    const Bubbles balls = InCircle();
    if (balls.empty()) PlaySound("catch_fail");
    else PlaySound("catch_complete");
    EventCenter::BroadcastEvent(GetGrabProp, balls);
    return !balls.empty();
  }

  // Fixes the balls to the claw half a second after it has closed. A ball that rolls out during this time must not be
  // fixed: it would hang in the air.
  Sequence ClawCloseCheck() {
    if (claw_->IsClaimed || isRelease_ || !ReportCatch()) co_return;
    co_await 0.5s;
    Hold(InCircle());
  }

  void Hold(const Bubbles& balls) {
    if (claw_->IsClaimed || isHolding_ || balls.empty()) return;
    isHolding_ = true;
    PlaySound("catch_complete");
    EventCenter::BroadcastEvent(HoldGrabBubble, balls);
    EventCenter::BroadcastEvent(ClawEmergeBegin);
  }
};
COMPONENT(ClawCenter);

}  // namespace
