// Bottles lie on a table. The player flicks them into the air, until each has landed upright and stood for a second.
#include <cmath>

#include "engine/body.h"
#include "engine/line.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/touch/strokes.h"

namespace {

constexpr Seconds successDuration = 1s;
constexpr float tolerance = 2;                   // degrees from upright
constexpr float leastLift = 3, mostForce = 150;  // pixels of a swipe in one frame, which are its force
// So many units up a finger throws it well. Less flops back, more tumbles over.
constexpr float bestPull = 4.7, pullTolerance = 0.8, leastPull = 1.6;
constexpr Vec flick{0, bestPull};
constexpr float rights = 32;       // degrees aslant from which a bottle rights itself
constexpr float gravity = 14.7;    // that their bodies feel
constexpr float rotateSpeed = 50;  // degrees a second, at most, while the finger pushes

// It is drawn lying, so it stands at 90 degrees or at 270: on its foot or on its cap.
struct Bottle : Component {
  Node neck_ = Child("Neck"), asleep_ = Child("Asleep"), awake_ = Child("Awake"), shade_ = Child("Shade");
  Ref<Particles> stars_ = Child("Stars");
  const float tableTop_ = shade_.Position().y;
  const float halfLength_ = Place().width / 2, halfWidth_ = Place().height / 2;
  Ref<Puppet> onlooker_;
  Seconds checkTimer_ = 0s;
  bool isThrown_ = false;

  struct Flight {
    float landing, turn;  // where it comes down, and how far it still turns until then
  };
  std::optional<Flight> flight_;

  bool HasCounted() const { return checkTimer_ >= successDuration; }
  bool Stands() const { return awake_.IsShown(); }
  bool IsInTheAir() const { return !HasCounted() && (flight_ || !IsInGroundZone()); }
  Rect Place() const { return object.Get<Collider>()->Bounds(); }

  void Push(Vec step, Vec grip) {
    Ref<Body> body = object.Get<Body>();
    isThrown_ = true;
    flight_.reset();
    const float x = std::clamp(step.x, -mostForce, mostForce), y = std::min(step.y, mostForce);
    if (y >= leastLift) body->AddForce({x, y}, grip);
    else body->AddForce({x, 0});
    body->SetSpin(std::clamp(body->Spin(), -rotateSpeed, rotateSpeed));
  }

  // The wrist turns, too: it flips over once, and comes down so far from upright.
  void Flip(float tilt, float landing) {
    PlaySound("swish");
    Ref<Body> body = object.Get<Body>();
    const float seconds = 1.4f + 0.004f * tilt;
    body->SetVelocity({.y = gravity * seconds / 2 - Height() / seconds});
    flight_ = {landing, std::copysign(360 + tilt, body->Spin()) - Tilt()};
  }

  void AfterMoves(Seconds) override {
    shade_.SetAngles({0, 0, 0});
    shade_.SetPosition({object.Position().x, tableTop_});
    shade_.SetAlpha(std::clamp(1.3f - 0.15f * (object.Position().y - tableTop_), 0.f, 1.f));
  }

  void WhenMet(Ref<Collider> other) override {
    if (other.Tag() != "Ground" || other->IsTrigger()) return;
    PlaySound("bottle_click");
    if (isThrown_ && !RightsItself()) onlooker_->Play("winces");
  }

  // It may wobble meanwhile: the time adds up as long as it stays on the table.
  void EveryPhysicsStep(Seconds step) override {
    if (HasCounted()) return;
    if (flight_) Fly(step);
    else if (IsInGroundZone() && RightsItself()) Settle(step);
    if (!IsInGroundZone()) checkTimer_ = 0s;
    else if (IsUpright()) checkTimer_ += step;
    ShowAwake(IsUpright() && checkTimer_ > 0.2s);
    if (HasCounted()) Freeze();
  }

 private:
  float Tilt() const { return std::remainder(object.Angles().z - 90, 360.f); }
  bool IsUpright() const { return std::abs(std::remainder(Tilt(), 180.f)) <= tolerance; }
  bool RightsItself() const { return std::abs(Tilt()) < rights; }

  float Height() const { return object.Position().y - tableTop_ - halfLength_; }  // above where it stands

  // It is on its way to where it will stand, and turns evenly.
  void Fly(Seconds step) {
    Ref<Body> body = object.Get<Body>();
    flight_->turn -= body->Spin() * step.count();
    const float rise = body->Velocity().y;
    const float left = (rise + std::sqrt(std::max(0.f, rise * rise + 2 * gravity * Height()))) / gravity;
    if (left < 2 * step.count()) return flight_.reset();
    body->SetVelocity({.x = (flight_->landing - object.Position().x) / left});
    body->SetSpin(flight_->turn / left);
  }

  // Like a roly-poly
  void Settle(Seconds step) {
    constexpr float stiffness = 150, damping = 10, grip = 0.9;
    Ref<Body> body = object.Get<Body>();
    body->SetVelocity({.x = body->Velocity().x * grip});
    body->SetSpin(body->Spin() - (Tilt() * stiffness + body->Spin() * damping) * step.count());
  }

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

// In the end it pops off, and the onlooker wears it.
struct BottleCap : Component {
  Ref<Particles> fizz_ = Child("Fizz");

  Sequence Pop(Ref<Puppet> onlooker) {
    constexpr Seconds flight = 0.9s;
    const Node hat = onlooker.Child("Hat");
    fizz_.SetParent(object.Parent());
    fizz_.SetAngles({.z = 0});
    fizz_->Play();
    PlaySound("open_cap");
    const Vec highest = (object.Position() + hat.Position()) / 2 + Vec(0, 4);
    object.SetParent(hat);
    object.RotateTo({.z = -276}, flight, Ease::OutQuad).FullTurn();
    co_await object.MoveTo(hat.Position(), flight, Ease::Linear).CurvedThrough({highest});
    PlaySound("put_right");
    onlooker->Play("cheers");
    co_await flight;
  }
};
COMPONENT(BottleCap);

// In the end they pour themselves over the one who bathes in it, and a fruit bat becomes a unicorn bat.
struct MagicBath : Component {
  Ref<Particles> shower_ = Child("Shower");

  Sequence Brew(std::vector<Ref<Bottle>> bottles, Ref<Puppet> bather) {
    constexpr SoundName pouring[] = {"pouring_water_1", "pouring_water_2", "pouring_water_3"};
    const Vec above = bather.Position() + Vec(-2.1, 3.1);
    for (size_t i = 0; i < bottles.size(); i++) {
      const Ref<Bottle> bottle = bottles[i];
      const Vec home = bottle.Position(), upright = bottle.Angles();
      bottle.SetLayer(Layer::Mid);
      bottle.RotateTo({.z = -30}, 0.45s, Ease::InQuad);
      co_await bottle.MoveTo(above, 0.45s);
      PlaySound(pouring[i % std::size(pouring)]);
      shower_->Play();
      bather->Play("winces");
      bottle.Child("Glass").FadeTo(0.75, 0.5s);
      co_await 0.5s;
      shower_->Stop();
      bottle.RotateTo(upright, 0.4s);
      bottle.MoveTo(home, 0.4s);
    }
    PlaySound("magic_effect");
    co_await bather->Play("is enchanted");
  }
};
COMPONENT(MagicBath);

// Dots from where the finger went down, and a ring that it should reach. Both stay for a moment after a throw.
struct PullGauge : Component {
  Ref<Line> dots_ = object.Create("Dots").Add<Line>(), ring_ = object.Create("Ring").Add<Line>();
  Vec from_;

  void BeforeFirstFrame() override {
    std::vector<Vec> circle;
    for (float angle = 0; angle < 6.2f; angle += 0.25f)
      circle.push_back(Vec(std::cos(angle), std::sin(angle)) * pullTolerance);
    ring_->SetPoints(circle);
    ring_->Close();
    ring_->SetWidth(0.14f);
    dots_->SetWidth(0.16f, 0.3f);
    dots_->SetDashes({.every = 0.5f, .speed = 0, .share = 0.02f});
    object.SetLayer(Layer::Top);
    object.Hide();
  }

  void Begin(Vec from) {
    from_ = from;
    SetColor("#FFFFFF");
    ring_.SetPosition(from + flick);
    object.StopMoving();
    object.SetAlpha(1);
    object.Show();
    dots_->SetWorldPoints({from, from});
  }

  // It is green wherever the bottle will stand.
  void Follow(Vec finger, bool isGood) {
    dots_->SetWorldPoints({from_, finger});
    SetColor(isGood ? "#57D07A" : finger.y < from_.y + bestPull ? "#FFFFFF" : "#FF7D6A");
  }

  void SetColor(Color color) {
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
  int throws_ = 0;          // what only rolls about wasn't thrown
  Lasting guide_;

  Sequence Play() override {
    LetPass("RaycastObj", "RaycastObj");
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
    for (Ref<BottleCap> cap : object.All<BottleCap>()) co_await cap->Pop(onlooker_);
    for (Ref<MagicBath> bath : object.All<MagicBath>()) co_await bath->Brew(object.All<Bottle>(), onlooker_);
  }

  NextMove NextThrow() const {
    for (Ref<Bottle> bottle : object.All<Bottle>())
      if (!bottle->HasCounted()) return {.thing = bottle->neck_, .way = flick, .done = float(throws_)};
    return {};
  }

  // None if the pull has reached the ring. A hand learns: after some throws even a wild one is good enough.
  float TiltAfter(float pull) const {
    constexpr float perUnit = 40, most = 110;
    const float missed = pull - std::clamp(pull, bestPull - pullTolerance, bestPull + pullTolerance);
    return std::min(missed * perUnit, most) / float(throws_ + 1);
  }

  // Where it can stand beside the others, as near as may be
  float LandingFor(Ref<Bottle> thrown) const {
    constexpr float wall = 4.6, leeway = 0.5, step = 0.1;
    const float farthest = wall - thrown->halfLength_ - leeway;
    const float home = std::clamp(thrown.Position().x, -farthest, farthest);
    const auto isFree = [&](float x) {
      return std::ranges::none_of(object.All<Bottle>(), [&](Ref<Bottle> other) {
        const Rect place = other->Place();
        return other != thrown && std::abs(x - place.Centre().x) < thrown->halfWidth_ + place.width / 2 + step;
      });
    };
    for (float aside = 0; aside < 2 * farthest; aside += step)
      for (float x : {home - aside, home + aside})
        if (std::abs(x) <= farthest && isFree(x)) return x;
    return home;
  }

  static float WayOutOf(Rect taken, Rect place) {
    const float apart = place.Centre().x - taken.Centre().x;
    return std::copysign(std::max(0.f, (place.width + taken.width) / 2 - std::abs(apart)), apart);
  }

  // They pass each other. One that lies in another's place slides out of it.
  void EveryPhysicsStep(Seconds) override {
    constexpr float haste = 3;
    for (Ref<Bottle> bottle : object.All<Bottle>()) {
      if (bottle == nowBottle_ || bottle->Stands() || bottle->IsInTheAir()) continue;
      float way = 0;
      for (Ref<Bottle> other : object.All<Bottle>())
        if (other != bottle && !other->IsInTheAir()) way += WayOutOf(other->Place(), bottle->Place());
      if (way != 0) bottle.Get<Body>()->SetVelocity({.x = way * haste});
    }
  }

  bool HoldsOn() const override { return bool(nowBottle_); }

  void HandleFingerDown(const Finger& finger) override {
    const std::vector<Ref<Collider>> touched = Pick(finger.position, {.objectLayer = "RaycastObj"});
    if (touched.empty() || touched.front().Above<Bottle>()->Stands()) return;
    nowBottle_ = touched.front().Above<Bottle>();
    preTouchPos_ = finger.position;
    grip_ = finger.WorldPoint();
    gauge_->Begin(grip_);
    guide_.Stop();
    PlaySound("roll_paper");
  }

  void HandleFingerUpdate(const Finger& finger) override {
    if (!nowBottle_ || !finger.isSwiping || nowBottle_->HasCounted()) return;
    const float pull = finger.WorldPoint().y - grip_.y;
    gauge_->Follow(finger.WorldPoint(), pull > leastPull && std::abs(TiltAfter(pull)) < rights);
    const Vec step = AsOnPhone(finger.position - std::exchange(preTouchPos_, finger.position));
    if (step != Vec()) nowBottle_->Push(step, grip_);
  }

  void HandleFingerUp(const Finger& finger) override {
    if (!nowBottle_) return;
    if (finger.isLifted && !nowBottle_->Stands()) {
      HandleFingerUpdate(finger);
      const float pull = finger.WorldPoint().y - grip_.y;
      if (pull > leastPull) nowBottle_->Flip(TiltAfter(pull), LandingFor(nowBottle_)), throws_++;
    }
    gauge_->End();
    nowBottle_ = nullptr;
  }
};
COMPONENT(BottleManager);

}  // namespace
