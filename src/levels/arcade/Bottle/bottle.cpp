// Bottles lie on a table. The player flicks them into the air, until each has landed upright and stood for a second.
#include <cmath>

#include "engine/body.h"
#include "engine/line.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/touch/strokes.h"

namespace {

constexpr Seconds successDuration = 1s;
constexpr float tolerance = 2;  // degrees from upright
// Pixels of a swipe in one frame, which are its force. With more lift a quick flick would fly higher than a calm one.
constexpr float leastLift = 3, mostLift = 72, mostAside = 150;
// So many units up a finger throws it well. Less flops back, more tumbles over.
constexpr float bestPullAtNeck = 2.85, bestPullInMiddle = 4.7, pullTolerance = 0.6;
constexpr Vec flick{0, bestPullAtNeck};
constexpr float rotateSpeed = 50;  // degrees a second, at most, while the finger pushes

// It is drawn lying, so it stands at 90 degrees or at 270: on its foot or on its cap.
struct Bottle : Component {
  Node neck_ = Child("Neck"), asleep_ = Child("Asleep"), awake_ = Child("Awake"), shade_ = Child("Shade");
  Ref<Particles> stars_ = Child("Stars");
  const float tableTop_ = shade_.Position().y;
  Ref<Puppet> onlooker_;
  Seconds checkTimer_ = 0s, stuck_ = 0s;
  bool isThrown_ = false;

  bool HasCounted() const { return checkTimer_ >= successDuration; }

  Vec Neck() const { return neck_.Position() - object.Position(); }
  float ShareOfNeck(Vec grip) const { return Dot(grip - object.Position(), Neck()) / Dot(Neck(), Neck()); }

  // Thrown by its foot it would never stand up.
  Vec GripFor(Vec finger) const {
    constexpr float least = 0.3;
    return finger + Neck() * std::max(0.f, least - ShareOfNeck(finger));
  }

  float BestPull(Vec grip) const {
    return std::lerp(bestPullInMiddle, bestPullAtNeck, std::min(ShareOfNeck(grip), 1.f));
  }

  void Push(Vec step, Vec grip) {
    Ref<Body> body = object.Get<Body>();
    isThrown_ = true;
    const float x = std::clamp(step.x, -mostAside, mostAside), y = std::min(step.y, mostLift);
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

  // It may wobble meanwhile: the time adds up as long as it stays on the table.
  void EveryPhysicsStep(Seconds step) override {
    if (HasCounted()) return;
    if (!IsInGroundZone()) checkTimer_ = 0s;
    else if (IsUpright()) checkTimer_ += step;
    ShowAwake(IsUpright() && checkTimer_ > 0.2s);
    if (HasCounted()) Freeze();
    else FreeItself(step);
  }

  // Between a wall and its neighbour it may lean for ever, and hardly be taken. Then it hops out and tumbles over.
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

// Dots from where the finger went down, and a ring that it should reach. Both stay for a moment after a throw.
struct PullGauge : Component {
  Ref<Line> dots_ = object.Create("Dots").Add<Line>(), ring_ = object.Create("Ring").Add<Line>();
  Vec from_;
  float best_ = 0;

  void BeforeFirstFrame() override {
    std::vector<Vec> circle;
    for (float angle = 0; angle < 6.2f; angle += 0.25f) circle.push_back(Vec(std::cos(angle), std::sin(angle)) * 0.5f);
    ring_->SetPoints(circle);
    ring_->Close();
    ring_->SetWidth(0.14f);
    dots_->SetWidth(0.16f, 0.3f);
    dots_->SetDashes({.every = 0.5f, .speed = 0, .share = 0.02f});
    object.SetLayer(Layer::Top);
    object.Hide();
  }

  void Begin(Vec from, float best) {
    from_ = from, best_ = best;
    ring_.SetPosition(from + Vec(0, best));
    object.StopMoving();
    object.SetAlpha(1);
    object.Show();
    Follow(from);
  }

  void Follow(Vec finger) {
    const float beyond = finger.y - from_.y - best_;
    const Color color = beyond < -pullTolerance ? "#FFFFFF" : beyond < pullTolerance ? "#57D07A" : "#FF7D6A";
    dots_->SetWorldPoints({from_, finger});
    dots_->SetColor(color);
    ring_->SetColor(color);
  }

  void End() { object.FadeTo(0, 0.4s).Delay(0.8s); }
};
COMPONENT(PullGauge);

struct BottleManager : BaseController {
  Ref<Puppet> onlooker_ = Child("Onlooker");
  Ref<PullGauge> gauge_ = object.Create("Gauge").Add<PullGauge>();
  Ref<Bottle> nowBottle_;
  Vec preTouchPos_, grip_;  // the grip stays where the bottle was taken, however far the bottle flies
  int lifts_ = 0;           // what only rolls about wasn't thrown
  Lasting guide_;

  Sequence Play() override {
    for (Ref<Bottle> bottle : object.All<Bottle>()) bottle->onlooker_ = onlooker_;
    EnableTouchInput();
    guide_ = ShowDragGuide(object, NextThrow().thing.Position(), NextThrow().thing.Position() + flick, 0.5s);
    Lasting reminder = Remind([this] { return NextThrow(); });
    co_await Until([this] { return !NextThrow().thing; });
    reminder.Stop();
    co_await FinishAfter(Rejoice());
  }

  // They stand, and hop one after the other.
  Sequence Rejoice() {
    onlooker_->Play("cheers");
    for (Ref<Bottle> bottle : object.All<Bottle>()) {
      PlaySound("bottle_click", 1, true);
      bottle.MoveTo({.y = bottle.Position().y + 1.2f}, 0.2s).ThereAndBack();
      co_await 0.25s;
    }
    co_await 0.4s;
  }

  NextMove NextThrow() const {
    for (Ref<Bottle> bottle : object.All<Bottle>())
      if (!bottle->HasCounted()) return {.thing = bottle->neck_, .way = flick, .done = float(lifts_)};
    return {};
  }

  void HandleFingerDown(const Finger& finger) override {
    const std::vector<Ref<Collider>> touched = Pick(finger.position, {.objectLayer = "RaycastObj"});
    if (touched.empty()) return;
    nowBottle_ = touched.front().Above<Bottle>();
    preTouchPos_ = finger.position;
    grip_ = nowBottle_->GripFor(finger.WorldPoint());
    gauge_->Begin(finger.WorldPoint(), nowBottle_->BestPull(grip_));
    guide_.Stop();
    PlaySound("roll_paper");
  }

  bool HoldsOn() const override { return bool(nowBottle_); }

  void HandleFingerUpdate(const Finger& finger) override {
    if (!nowBottle_ || !finger.isSwiping || nowBottle_->HasCounted()) return;
    gauge_->Follow(finger.WorldPoint());
    const Vec step = AsOnPhone(finger.position - std::exchange(preTouchPos_, finger.position));
    lifts_ += step.y >= leastLift;
    if (step != Vec()) nowBottle_->Push(step, grip_);
  }

  void HandleFingerUp(const Finger& finger) override {
    if (finger.isLifted) HandleFingerUpdate(finger);
    if (nowBottle_) gauge_->End();
    nowBottle_ = nullptr;
  }
};
COMPONENT(BottleManager);

}  // namespace
