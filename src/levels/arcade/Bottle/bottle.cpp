// Bottles lie on a table. The player flicks them into the air, until each has landed upright and stood for a second.
#include "engine/body.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/touch/strokes.h"

namespace {

constexpr Seconds successDuration = 1s;
constexpr float tolerance = 2;                  // degrees from upright
constexpr float leastLift = 3, maxForce = 150;  // pixels per frame: the finger's speed is used as the force
constexpr Vec flick{0, 3.8};                    // offset by which the guide's hand pulls a bottle up by its neck
constexpr Seconds upTime = 0.2s;                // duration of the hand's pull; a slow pull doesn't lift the bottle
constexpr float rotateSpeed = 50;               // degrees a second, at most, while the finger pushes

// A bottle is drawn lying. So it stands on its foot at 90 degrees, and on its cap at 270.
struct Bottle : Component {
  Node neck_ = Child("Neck"), asleep_ = Child("Asleep"), awake_ = Child("Awake"), shade_ = Child("Shade");
  Ref<Particles> stars_ = Child("Stars");
  const float tableTop_ = shade_.Position().y;
  Ref<Puppet> onlooker_;
  Seconds checkTimer_ = 0s, stuck_ = 0s;
  bool isThrown_ = false;

  bool HasCounted() const { return checkTimer_ >= successDuration; }

  void Push(Vec step, Vec grip) {
    Ref<Body> body = object.Get<Body>();
    isThrown_ = true;
    const float x = std::clamp(step.x, -maxForce, maxForce), y = std::min(step.y, maxForce);
    if (y >= leastLift) body->AddForce({x, y}, grip);
    else body->AddForce({x, 0});
    body->SetSpin(std::clamp(body->Spin(), -rotateSpeed, rotateSpeed));
  }

  void AfterMoves(Seconds) override {
    shade_.SetAngles({0, 0, 0});
    shade_.SetPosition({object.Position().x, tableTop_});
    shade_.SetAlpha(std::clamp(1.3f - 0.15f * (object.Position().y - tableTop_), 0.f, 1.f));
  }

  void WhenMet(Ref<Collider> other) override {
    if (other.Tag() != "Ground" || other->IsTrigger()) return;
    PlaySound("bottle_click");
    if (isThrown_) onlooker_->Play("winces");
  }

  // Adds up the time that the bottle stands upright. Wobbling only pauses the count; leaving the table restarts it.
  void EveryPhysicsStep(Seconds step) override {
    if (HasCounted()) return;
    if (!IsInGroundZone()) checkTimer_ = 0s;
    else if (IsUpright()) checkTimer_ += step;
    ShowAwake(IsUpright() && checkTimer_ > 0.2s);
    if (HasCounted()) Freeze();
    else FreeItself(step);
  }

  // A bottle that leans between a wall and its neighbour can hardly be grabbed. After a while, it hops out and falls.
  void FreeItself(Seconds step) {
    constexpr float steep = 30, slow = 0.3;
    const Ref<Body> body = object.Get<Body>();
    const bool leans = !IsUpright() && std::abs(std::remainder(object.Angles().z, 180.f)) > steep;
    stuck_ = leans && Length(body->Velocity()) < slow ? stuck_ + step : 0s;
    if (stuck_ < successDuration) return;
    stuck_ = 0s;
    const float inward = object.Position().x > 0 ? -1 : 1;
    body->SetVelocity({2 * inward, 9});
    body->SetSpin(-150 * inward);
  }

  bool IsUpright() const { return std::abs(std::remainder(object.Angles().z - 90, 180.f)) <= tolerance; }

  void ShowAwake(bool isAwake) {
    if (isAwake && !awake_.IsShown()) onlooker_->Play("cheers");
    awake_.Show(isAwake);
    asleep_.Show(!isAwake);
  }

  bool IsInGroundZone() const {
    return std::ranges::any_of(CollidersTouching(object.Get<Collider>()),
                               [](Ref<Collider> other) { return other->IsTrigger() && other.Tag() == "Ground"; });
  }

  void Freeze() {
    for (Ref<Collider> collider : object.All<Collider>()) collider->SetEnabled(false);
    neck_.Hide();
    Ref<Body> body = object.Get<Body>();
    body->SetVelocity({0, 0});
    body->SetSpin(0);
    body->SetType(BodyType::Kinematic);
    stars_->Play();
  }
};
COMPONENT(Bottle);

struct BottleManager : BaseController {
  Ref<Puppet> onlooker_ = Child("Onlooker");
  Ref<Bottle> nowBottle_;
  Vec preTouchPos_, grip_;  // grip_ is where the finger went down; the force always acts there
  int lifts_ = 0;           // number of pushes that lifted a bottle, and didn't just roll it
  Lasting guide_;

  Sequence Play() override {
    for (Ref<Bottle> bottle : object.All<Bottle>()) bottle->onlooker_ = onlooker_;
    EnableTouchInput();
    guide_ = ShowDragGuide(object, NextThrow().node.Position(), NextThrow().node.Position() + flick, upTime);
    Lasting reminder = Remind([this] { return NextThrow(); });
    co_await Until([this] { return !NextThrow().node; });
    reminder.Stop();
    co_await FinishAfter(0s);
  }

  NextMove NextThrow() const {
    for (Ref<Bottle> bottle : object.All<Bottle>())
      if (!bottle->HasCounted()) return {.node = bottle->neck_, .offset = flick, .done = float(lifts_), .time = upTime};
    return {};
  }

  void HandleFingerDown(const Finger& finger) override {
    const std::vector<Ref<Collider>> touched = CollidersAt(finger.position, {.objectLayer = "RaycastObj"});
    if (touched.empty()) return;
    nowBottle_ = touched.front().GetInParents<Bottle>();
    preTouchPos_ = finger.position;
    grip_ = finger.WorldPoint();
    guide_.Stop();
    PlaySound("roll_paper");
  }

  bool KeepsFinger() const override { return bool(nowBottle_); }

  void HandleFingerUpdate(const Finger& finger) override {
    if (!nowBottle_ || !finger.isSwiping || nowBottle_->HasCounted()) return;
    const Vec step = AsOnPhone(finger.position - std::exchange(preTouchPos_, finger.position));
    lifts_ += step.y >= leastLift;
    if (step != Vec()) nowBottle_->Push(step, grip_);
  }

  void HandleFingerUp(const Finger& finger) override {
    if (finger.isLifted) HandleFingerUpdate(finger);
    nowBottle_ = nullptr;
  }
};
COMPONENT(BottleManager);

}  // namespace
