// A wooden wheel turns, and each tap throws a knife into it. Six knives have to stick without touching another one; if
// a knife hits another, all six come back. In the circus there are two rounds, and some knives stick in the wheel from
// the start.
#include "engine/body.h"
#include "engine/geometry.h"
#include "engine/random.h"
#include "levels/toolkit/touch/touch_scripts.h"

namespace {

// Runs the knife level as a loop of rounds in Play, while each tap starts a flight of its own, so
// several knives can be in the air at once. A knife's parent tells its state: it moves from the
// level to flying_ when thrown, and to stuck_ when it lands. Play only watches the number of
// children of stuck_. A collision can interrupt at any time: KnifeCollide clears both groups,
// shows the first round again and refills the knives, while Play keeps waiting.
constexpr int knifeTotalCount = 6;
constexpr Seconds turnTime = 4s, flight = 0.1s, fade = 0.3s;
// A knife slides up from comesFrom to waitsAt, and a throw covers the 4.31 units from there to
// sticksAt in 0.1s.
constexpr Vec comesFrom{0, -5.39}, waitsAt{0, -4.98}, sticksAt{0, -0.67};

// Sits on each knife and reports contact with another one. Fly sets the callback for the flight
// and drops it once the knife sticks.
struct ThrowKnifeCollisionController : Component {
  Callback<> collisionCallback;

  void WhenMet(Ref<Collider> other) override {
    if (other.NameContains("feidao")) collisionCallback();
  }
};
COMPONENT(ThrowKnifeCollisionController);

void SetColliders(Node knives, bool areOn) {
  for (Ref<PolygonCollider> collider : knives.All<PolygonCollider>()) collider->SetEnabled(areOn);
}

struct ThrowKnifeController : BaseController {
  Ref<TapScript> taps_ = Child("Taps");
  Ref<Puppet> onlooker_ = Child("Onlooker");
  Node muBan_ = Child("Wheel"), disc_ = Child("Disc"), stuck_ = Child("Stuck"), flying_ = Child("Flying");
  Node knifePrefab_ = Child("feidao");
  Node knifeCount_ = Child("Count"), dot_ = Child("Dot"), circle_ = Child("Circle"), fixed_ = Child("Fixed");
  using Steps = std::vector<std::vector<float>>;  // for each round, the angles of the knives already in the wheel
  // Without a value in the scene there is one round with no knives in the wheel, so the level ends
  // after the first six.
  Steps fixedKnives_ = FromScene("fixedKnives", Steps(1));

  // Empty once the last knife is thrown; further taps then do nothing until Refill.
  Node waiting_;
  int currentStep_ = 0, knifeRemainingCount_ = knifeTotalCount;
  // Set from the first collision until Refill, so that one crash counts once, however many knives
  // report it.
  bool isCollide_ = false;

  Sequence Play() override {
    for (const std::vector<float>& angles : fixedKnives_) FixKnives(angles);
    muBan_.RotateTo({.z = -360}, turnTime, Ease::Linear).FullTurn().Repeat(Looping);
    taps_->DismissTouchAfterTap = false;
    taps_->Init({this, &ThrowKnifeController::FlyKnifeAction});
    Refill();

    while (true) {
      co_await Until([this] { return stuck_.ChildCount() == knifeTotalCount; });
      SetColliders(muBan_, false);
      // fixed_ has one set for each round, even an empty one. With two sets, round 0 goes on (1 is
      // not 2) and round 1 ends the loop.
      if (currentStep_ + 1 == fixed_.ChildCount()) break;
      co_await StartNextStep();
    }
    onlooker_->Play("cheers");
    co_await FinishAfter(0.3s);
  }

  void FixKnives(const std::vector<float>& angles) {
    Node set = fixed_.Create("Set");
    for (float angle : angles) {
      // An angle of 0 is the spot where thrown knives land. Other angles turn both the place and
      // the knife about the middle of the wheel, before the wheel starts to turn.
      Node knife = NewKnife(TurnedAbout(sticksAt, muBan_.Position(), {0, 0, 1}, angle));
      knife.SetAngles({.z = angle});
      knife.SetParent(set);
    }
    set.Show(set.Index() == 0);
  }

  Node NewKnife(Vec place) {
    Node knife = object.CreateCopy(knifePrefab_);
    knife.Show();
    knife.SetScale({1.3f, 1.3f, 1});
    knife.SetPosition(place);
    return knife;
  }

  void Refill() {
    // After a collision, a knife may still be waiting from before; a second one must not appear on
    // top of it.
    if (!waiting_) CreateKnife();
    UpdateKnifeCount(knifeTotalCount);
    isCollide_ = false;
    taps_->EnableTouchInput();
  }

  void CreateKnife() {
    waiting_ = NewKnife(comesFrom);
    // A waiting knife must not count as an obstacle. Fly switches its colliders on.
    SetColliders(waiting_, false);
    waiting_.FadeTo(1, 0.1s).From(0.f);
    waiting_.MoveTo(waitsAt, 0.1s);
  }

  void UpdateKnifeCount(int remaining) {
    knifeRemainingCount_ = remaining;
    // With 4 knives remaining, 6 - 4 = 2, so icons 0 and 1 show as thrown.
    for (Node icon : knifeCount_.Children())
      icon.SetSprite(icon.Index() < knifeTotalCount - remaining ? "ThrowKnife/Thrown" : "ThrowKnife/ToThrow");
  }

  // ---- A throw

  void FlyKnifeAction() {
    if (!waiting_) return;
    PlaySound("dao");
    UpdateKnifeCount(knifeRemainingCount_ - 1);
    // Takes the knife out of waiting_ before CreateKnife fills it again, and doesn't wait for the
    // flight to end.
    Run(Fly(std::exchange(waiting_, {})));
    if (knifeRemainingCount_ > 0) CreateKnife();
  }

  Sequence Fly(Node knife) {
    Ref<ThrowKnifeCollisionController> contact = knife.Get<ThrowKnifeCollisionController>();
    contact->collisionCallback = {this, [=, this] { Run(KnifeCollide(knife)); }};
    // A quick tap can come while the knife is still sliding in. Its old tweens would work against
    // the flight, and a stopped fade would leave it half transparent.
    knife.StopTweens();
    knife.SetAlpha(1);
    knife.SetParent(flying_);
    SetColliders(knife, true);
    co_await knife.MoveTo(sticksAt, flight);  // never returns if the knife collides: BounceOff stops the tween
    const bool isInAnother = !CollidersTouching(knife.Get<Collider>(), {.nameContains = "feidao"}).empty();
    if (isInAnother) co_return Run(KnifeCollide(knife));  // WhenMet misses knives that meet between two steps

    contact->collisionCallback = nullptr;
    // From here on the knife counts towards the six that Play waits for.
    knife.SetParent(stuck_);
    PlaySound("daoban");
    Shake(muBan_, 0.5f, 0.1s, {.vibrato = 5});
    Flash(dot_, knife.Position() + Vec(0, 0.4));
    onlooker_->Play("nods");
  }

  void Flash(Node effect, Vec place) {
    Node flash = object.CreateCopy(effect);
    flash.SetPosition(place);
    flash.Show();
    flash.ScaleTo(1.3f, fade).From(0.4f);
    flash.FadeTo(0, fade, Ease::InCubic);
    flash.Destroy(fade);
  }

  // ---- A knife hits another one: back to the first round

  Sequence KnifeCollide(Node knife) {
    if (std::exchange(isCollide_, true)) co_return;
    PlaySound("put_wrong");
    taps_->Unload();
    onlooker_->Play("starts");
    Flash(circle_, knife.Position() + Vec(0, 0.6));
    ClearWheel();
    Run(ShowStep(0));
    for (Node other : flying_.Children()) BounceOff(other);
    // Slightly longer than the 0.3s in which the wheel's old knives fade, so these are gone before
    // new ones can be thrown.
    co_await 0.31s;
    Refill();
  }

  void BounceOff(Node knife) {
    knife.StopTweens();
    // The knife now falls as a physics body and must not hit anything else on its way out.
    SetColliders(knife, false);
    Ref<Body> body = knife.Add<Body>();
    body->SetMass(0.4f);
    body->SetGravityScale(0.3f);
    body->AddImpulse({Random::Int(-3, 3), -4});
    body->AddTorque(float(Random::Int(-8, 8)));
    knife.FadeTo(0, 0.31s, Ease::InQuad);
    knife.Destroy(0.31s);
  }

  void ClearWheel() {
    for (Node knife : stuck_.Children()) {
      knife.FadeTo(0, fade);
      knife.Destroy(fade);
    }
  }

  Sequence ShowStep(int step) {
    const Node before = fixed_.Child(std::exchange(currentStep_, step)), next = fixed_.Child(step);
    // In the first round, a collision shows the same set again. Hiding it at the end of the fade
    // would then remove the knives that have just appeared.
    if (before != next) before.FadeTo(0, fade).OnEnd({this, [before] { before.Hide(); }});
    for (Node face : disc_.Children()) face.Show(face.Index() == step);
    // Knives that are still fading in can't be hit yet.
    SetColliders(next, false);
    next.Show();
    co_await next.FadeTo(1, fade).From(0.f);
    SetColliders(next, true);
  }

  Sequence StartNextStep() {
    taps_->Unload();
    onlooker_->Play("cheers");
    co_await muBan_.ScaleTo({0.4f, 0.4f, 1}, 0.5s);
    // The old knives are destroyed after 0.3s, within the 0.5s in which the wheel grows back.
    // Otherwise Play would still count six and end the next round at once.
    ClearWheel();
    Run(ShowStep(currentStep_ + 1));
    co_await muBan_.ScaleTo({0.85f, 0.85f, 1}, 0.5s);
    Refill();
  }
};
COMPONENT(ThrowKnifeController);

}  // namespace
