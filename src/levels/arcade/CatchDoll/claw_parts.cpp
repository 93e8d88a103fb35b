// The five parts of a claw. Each sits on its sensor, within the body that it belongs to.
#include "engine/random.h"
#include "levels/arcade/CatchDoll/claw.h"

namespace {

using namespace Catch;
using enum EventType;
using Part = E_ClawCompositionType;

// How heavy a finger is, and how hard its motor presses.
struct Grip {
  float mass, torque;
};
constexpr Grip resting{80, 4000}, opening{80, 900}, closing{20, 300}, tight{40, 900}, tiring{1, 60}, slack{1, 30};
constexpr float openingSpeed = 100, closingSpeed = 150;
constexpr float slipsBelow = 70;  // of a roll from 1 to 100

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

  // While the claw comes in, while it carries a ball that is safe, and once it has given way, its body pushes nothing.
  void PassWhileEmerging() {
    On(ClawEmergeBegin, {this, [this] { body_.Get<Collider>()->SetEnabled(false); }});
    On(ClawEmergeEnd, {this, [this] { body_.Get<Collider>()->SetEnabled(true); }});
  }
};

// A part that feels its way down.
struct ClawFeeler : ClawComposition {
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

struct ClawFinger : ClawFeeler {
  Sequence slipping_;
  float restY_ = 0;

  ClawFinger() : ClawFeeler(Part::Right) {
    if (FromScene("isLeft", false)) kind_ = Part::Left;
    PassWhileEmerging();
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

  // It still lifts the ball a little, the longer the deeper that lay, and then gives way.
  Sequence Slip() {
    Close(tiring);
    co_await Seconds(0.7f + (restY_ - body_.Position().y) * Random::Real(0.05f, 0.09f));
    TurnInwards(-openingSpeed, slack);
    co_await 0.7s;
    EventCenter::BroadcastEvent(ClawEmergeBegin);  // beside a wall the ball may still be wedged
    Close(slack);
  }

  // A ball that has come up between the claw and a wall may fall past it.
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

// Beneath the head: when that comes to lie on something, the claw is down.
struct ClawTop : ClawFeeler {
  ClawTop() : ClawFeeler(Part::Top) {
    On(GrabMoveBegin, {this, &ClawTop::OpenTrigger});
    On(GrabMoveEnd, {this, &ClawTop::CloseTrigger});
    On(BackToInitState, {this, &ClawTop::CloseTrigger});
  }
};
COMPONENT(ClawTop);

// Above the head: it ends the way up.
struct ClawAnchor : ClawComposition {
  ClawAnchor() : ClawComposition(Part::Anchor) {
    PassWhileEmerging();
    On(GrabMoveEnd, {this, &ClawAnchor::OpenTrigger});
  }

  void WhenMet(Ref<Collider> other) override {
    if (other.ObjectLayer() != "BoxTop") return;
    EventCenter::BroadcastEvent(ClawCheck, kind_);
    CloseTrigger();
  }
};
COMPONENT(ClawAnchor);

// The circle between the fingers. What reaches into its inner half is in the claw, and it decides whether that stays.
struct ClawCenter : ClawComposition {
  bool isCheckRelease_ = false, isRelease_ = true, isHolding_ = false;
  Ref<Body> led_;  // into the closing claw

  ClawCenter() : ClawComposition(Part::Center) {
    On(GrabMoveBegin, {this, [this] { isCheckRelease_ = isHolding_ = false; }});
    On(GrabCheck, {this, &ClawCenter::CheckIsRelease});
    On(ClawClose, {this, &ClawCenter::ClawCloseCheck});
    On(CheckGrabProp, {this, &ClawCenter::TellCatch});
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
    isRelease_ = Random::Real(1, 100) < (claw_->isSuccess ? 0 : claw_->isFail ? 100 : slipsBelow);
    if (!isRelease_) Run(CloseRound(Nearest()));
    EventCenter::BroadcastEvent(isRelease_ ? ClawRelease : ClawClamp);
  }

  // However broad a doll is, and even if it lay half beside the claw. It pushes the others out.
  Sequence CloseRound(Node ball) {
    constexpr Seconds untilClosed = 0.6s;
    EventCenter::BroadcastEvent(ClawEmergeBegin);  // no finger comes between it and the claw
    led_ = ball.Get<Body>();
    led_->SetType(BodyType::Kinematic);
    co_await untilClosed;
    led_ = nullptr;
    if (ball) Hold({ball.Get<PropBubble>()});
  }

  void EveryPhysicsStep(Seconds step) override {
    if (led_) led_->SetVelocity((object.Position() - led_.Position()) * (0.1f / step.count()));
  }

  bool TellCatch() {
    const Bubbles balls = InCircle();
    if (balls.empty()) PlaySound("catch_fail");
    else PlaySound("catch_complete");
    EventCenter::BroadcastEvent(GetGrabProp, balls);
    return !balls.empty();
  }

  // It looks again before it holds: a ball that has rolled away meanwhile would hang in the air for ever.
  Sequence ClawCloseCheck() {
    if (claw_->IsClaimed || isRelease_ || !TellCatch()) co_return;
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
