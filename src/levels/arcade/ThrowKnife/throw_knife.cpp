// A wooden wheel turns, and each tap throws a knife into it. Six have to stick, and each makes the wheel turn the
// other way. One that hits another bounces off, and the second time all come back; one that only grazes another slips
// in beside it. In the wood the woodpecker gets the apples that are hit. In the circus there are two rounds, each with
// a star that it lights, and some knives stick there already.
#include "engine/body.h"
#include "engine/geometry.h"
#include "engine/random.h"
#include "levels/toolkit/touch/touch_scripts.h"

namespace {

constexpr int knifeTotalCount = 6;
constexpr Seconds turnTime = 4s, flight = 0.1s, fade = 0.3s;
constexpr float sideBySide = 8;  // degrees between two that don't cover each other
constexpr float applesReach = 12;
constexpr Vec comesFrom{0, -5.39}, waitsAt{0, -4.98}, sticksAt{0, -0.67};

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
  Ref<Particles> stars_ = Child("Stars");
  Node muBan_ = Child("Wheel"), disc_ = Child("Disc"), stuck_ = Child("Stuck"), flying_ = Child("Flying"),
       knifePrefab_ = Child("feidao");
  Node knifeCount_ = Child("Count"), dot_ = Child("Dot"), circle_ = Child("Circle"), fixed_ = Child("Fixed"),
       turnSign_ = Child("TurnSign"), rounds_ = Child("Rounds"), apples_ = Child("Apples"), hearts_ = Child("Hearts");
  using Steps = std::vector<std::vector<float>>;  // at which angles knives stick when each begins
  Steps fixedKnives_ = FromScene("fixedKnives", Steps(1));

  Node waiting_;
  Tween turning_;
  Sequence turningBack_;
  float turnsBy_ = 360;
  int currentStep_ = 0, knifeRemainingCount_ = knifeTotalCount;
  int hits_ = 0, forgivenHits_ = 1;  // in each round, and one more whenever all has begun anew
  struct Pose {
    Vec place, angles;
  };
  std::vector<Pose> won_;  // how the knives stuck in the wheel of the first round
  bool isCollide_ = false, isTapKept_ = false;

  Sequence Play() override {
    for (const std::vector<float>& angles : fixedKnives_) FixKnives(angles);
    TurnOtherWay();
    taps_->DismissTouchAfterTap = false;
    taps_->Init({this, &ThrowKnifeController::FlyKnifeAction});
    Refill(knifeTotalCount);

    while (true) {
      co_await Until([this] { return stuck_.ChildCount() == knifeTotalCount; });
      SetColliders(muBan_, false);
      if (currentStep_ + 1 == fixed_.ChildCount()) break;
      co_await StartNextStep();
    }
    LightStar();
    co_await FinishAfter(Rejoice());
  }

  // So nobody wins by the same beat, without a look.
  void TurnOtherWay() {
    turning_.Stop();
    turnsBy_ = -turnsBy_;
    turning_ = muBan_.RotateTo({.z = turnsBy_}, turnTime, Ease::Linear).Relative().FullTurn().Repeat(Looping);
  }

  // In the circus a sign comes first.
  Sequence TurnBack() {
    constexpr Seconds notice = 0.5s;
    if (turnSign_.ChildCount() > 0) {
      const float way = turnsBy_ > 0 ? -1 : 1;
      turnSign_.Show();
      turnSign_.SetScale({way, 1, 1});
      turnSign_.FadeTo(1, 0.1s).From(0.f);
      turnSign_.RotateTo({.z = 60 * way}, notice, Ease::InQuad).From({.z = 0});
      co_await notice;
      turnSign_.Hide();
    }
    TurnOtherWay();
  }

  // The wheel has all its knives and is glad, too. It comes to rest, and whoever likes apples gets those that are left.
  Sequence Rejoice() {
    for (Node apple : apples_.Children()) Run(TreatOnlooker(apple));
    turningBack_.Stop();
    turnSign_.Hide();
    turning_.Stop();
    muBan_.RotateTo({.z = 0}, 0.9s, Ease::OutBack);
    co_await 0.3s;
    PlaySound("magic_effect");
    stars_->Play();
    muBan_.ScaleTo(1.1f * muBan_.Scale().x, 0.15s, Ease::OutQuad).ThereAndBack(4);
    co_await 0.7s;
    onlooker_->Play("rejoices", Looping);
    co_await 0.3s;
  }

  void FixKnives(const std::vector<float>& angles) {
    Node set = fixed_.Create("Set");
    for (float angle : angles) {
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

  void Refill(int knives) {
    if (!waiting_) CreateKnife();
    UpdateKnifeCount(knives);
    ShowHearts();
    isCollide_ = false;
    taps_->EnableTouchInput();
    if (std::exchange(isTapKept_, false)) Run(ThrowIntoGap());
  }

  // Whoever has tapped while the last knives still bounced off has waited long enough, and can't have aimed.
  Sequence ThrowIntoGap() {
    constexpr float gap = 18;  // degrees
    const Node knife = waiting_;
    auto isInTheWay = [this](Node other) { return AngleBetween({}, other.Angles()) < gap; };
    co_await Until([&] { return waiting_ != knife || std::ranges::none_of(KnivesInWheel(), isInTheWay); });
    if (waiting_ == knife) FlyKnifeAction();
  }

  void CreateKnife() {
    waiting_ = NewKnife(comesFrom);
    SetColliders(waiting_, false);
    waiting_.FadeTo(1, 0.1s).From(0.f);
    waiting_.MoveTo(waitsAt, 0.1s);
  }

  void UpdateKnifeCount(int remaining) {
    knifeRemainingCount_ = remaining;
    for (Node icon : knifeCount_.Children())
      icon.SetSprite(icon.Index() < knifeTotalCount - remaining ? "ThrowKnife/Thrown" : "ThrowKnife/ToThrow");
  }

  // One for each hit that may still come. With the last heart the knives go, too.
  void ShowHearts() {
    for (Node heart : hearts_.Children())
      heart.ScaleTo(heart.Index() <= forgivenHits_ - hits_ ? 1 : 0, fade, Ease::OutBack);
  }

  // ---- A throw

  void FlyKnifeAction() {
    if (isCollide_) isTapKept_ = true;
    if (isCollide_ || !waiting_) return;
    PlaySound("dao");
    UpdateKnifeCount(knifeRemainingCount_ - 1);
    Run(Fly(std::exchange(waiting_, {})));
    if (knifeRemainingCount_ > 0) CreateKnife();
  }

  Sequence Fly(Node knife) {
    Ref<ThrowKnifeCollisionController> contact = knife.Get<ThrowKnifeCollisionController>();
    contact->collisionCallback = {this, [=, this] { Run(KnifeCollide(knife)); }};
    knife.StopMoving();
    knife.SetAlpha(1);
    knife.SetParent(flying_);
    SetColliders(knife, true);
    co_await knife.MoveTo(sticksAt, flight);  // a hit stops it

    contact->collisionCallback = nullptr;
    SlipBesideOthers(knife);
    knife.SetParent(stuck_);
    PlaySound("daoban");
    Shake(muBan_, 0.5f, 0.1s, {.vibrato = 5});
    Flash(dot_, knife.Position() + Vec(0, 0.4));
    onlooker_->Play("nods");
    turningBack_.Stop();
    turningBack_ = TurnBack();
    for (Node apple : apples_.Children())
      if (std::abs(AngleFrom(knife, apple)) < applesReach) Run(TreatOnlooker(apple));
  }

  Sequence TreatOnlooker(Node apple) {
    apple.SetParent(object);
    apple.SetLayer(Layer::Top);
    apple.ScaleTo(0.5f * apple.Scale().x, 0.6s, Ease::InQuad);
    co_await apple.MoveTo(onlooker_.Child("Face").Position(), 0.6s, Ease::InOutSine);
    apple.Destroy();
    PlaySound("eatfood");
    onlooker_->Play("nods");
  }

  float AngleFrom(Node one, Node other) const {
    const Vec middle = muBan_.Position();
    return SignedAngle(other.Position() - middle, one.Position() - middle);
  }

  void SlipBesideOthers(Node knife) {
    for (Node other : KnivesInWheel()) {
      const float apart = AngleFrom(knife, other), turn = std::copysign(sideBySide, apart) - apart;
      if (std::abs(apart) >= sideBySide) continue;
      knife.SetPosition(TurnedAbout(knife.Position(), muBan_.Position(), {0, 0, 1}, turn));
      knife.SetAngles({.z = knife.Angles().z + turn});
    }
  }

  std::vector<Node> KnivesInWheel() const {
    std::vector<Node> knives = stuck_.Children();
    for (Node knife : fixed_.Child(currentStep_).Children()) knives.push_back(knife);
    return knives;
  }

  void Flash(Node effect, Vec place) {
    Node flash = object.CreateCopy(effect);
    flash.SetPosition(place);
    flash.Show();
    flash.ScaleTo(1.3f, fade).From(0.4f);
    flash.FadeTo(0, fade, Ease::InCubic);
    flash.Destroy(fade);
  }

  // ---- A hit

  Sequence KnifeCollide(Node knife) {
    if (std::exchange(isCollide_, true)) co_return;
    PlaySound("put_wrong");
    onlooker_->Play("starts");
    Flash(circle_, knife.Position() + Vec(0, 0.6));
    const bool isForgiven = ++hits_ <= forgivenHits_;
    ShowHearts();
    co_await ShowWhatWasHit(knife);

    const int lost = flying_.ChildCount();
    for (Node other : flying_.Children()) BounceOff(other);
    co_await 0.31s;
    if (!isForgiven) co_await BeginAnew();
    if (!isForgiven && !won_.empty()) co_return PutWonKnivesBack();
    Refill(isForgiven ? knifeRemainingCount_ + lost : knifeTotalCount);
  }

  // All that fly recoil and hang there for a moment, while the one that was in the way trembles.
  Sequence ShowWhatWasHit(Node knife) {
    constexpr Seconds recoil = 0.4s;
    for (Node other : flying_.Children()) {
      other.StopMoving();
      SetColliders(other, false);
      other.MoveTo(other.Position() - Vec(0, 0.7), recoil, Ease::OutBack);
      other.RotateTo({.z = 24}, recoil, Ease::OutBack);
    }
    auto distance = [knife](Node other) { return Length(other.Position() - knife.Position()); };
    if (const std::vector<Node> others = KnivesInWheel(); !others.empty())
      Shake(std::ranges::min(others, {}, distance), 0.25f, recoil, {.vibrato = 12});
    co_await recoil;
  }

  // A star that is lit stays.
  Sequence BeginAnew() {
    hits_ = 0;
    forgivenHits_++;
    Run(ShowStep(0));
    co_await TakeKnivesBack();
  }

  // A round that was won is won again at once, and the next one comes.
  void PutWonKnivesBack() {
    for (const Pose& pose : won_) {
      const Node knife = NewKnife({});
      SetColliders(knife, false);
      knife.SetParent(stuck_);
      knife.SetLocalPosition(pose.place);
      knife.SetLocalAngles(pose.angles);
      knife.FadeTo(1, fade).From(0.f);
    }
    PlaySound("daoban");
  }

  // They leave the wheel one after the other, and are counted anew.
  Sequence TakeKnivesBack() {
    constexpr Seconds apart = 0.08s, way = 0.35s;
    for (Node knife : stuck_.Children()) {
      Run(TakeBack(knife, knifeCount_.Child(stuck_.ChildCount() - 1), way));
      co_await apart;
    }
    co_await way;
  }

  Sequence TakeBack(Node knife, Node icon, Seconds way) {
    knife.SetParent(object);
    knife.SetLayer(Layer::Top);
    knife.RotateTo({.z = 0}, way);
    knife.ScaleTo(0.4f, way);
    co_await knife.MoveTo(icon.Position(), way, Ease::InOutSine);
    knife.Destroy();
    icon.SetSprite("ThrowKnife/ToThrow");
    icon.ScaleTo(1.4f, 0.1s).ThereAndBack();
    PlaySound("put_down", 1, true);
  }

  void BounceOff(Node knife) {
    Ref<Body> body = knife.Add<Body>();
    body->SetMass(0.4f);
    body->SetGravityScale(0.3f);
    body->AddImpulse({Random::Whole(-3, 3), -4});
    body->AddTorque(float(Random::Whole(-8, 8)));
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
    if (before != next) before.FadeTo(0, fade).OnEnd({this, [before] { before.Hide(); }});
    for (Node face : disc_.Children()) face.Show(face.Index() == step);
    SetColliders(next, false);
    next.Show();
    co_await next.FadeTo(1, fade).From(0.f);
    SetColliders(next, true);
  }

  void LightStar() {
    if (rounds_.ChildCount() == 0) return;
    const Node lit = rounds_.Child(currentStep_).Child("Lit");
    lit.Show();
    lit.ScaleTo(1, 0.4s, Ease::OutBack).From(0.f);
  }

  Sequence StartNextStep() {
    taps_->Unload();
    onlooker_->Play("cheers");
    LightStar();
    hits_ = 0;
    won_.clear();
    for (Node knife : stuck_.Children()) won_.push_back({knife.LocalPosition(), knife.LocalAngles()});
    co_await muBan_.ScaleTo({0.4f, 0.4f, 1}, 0.5s);
    ClearWheel();
    Run(ShowStep(currentStep_ + 1));
    co_await muBan_.ScaleTo({0.85f, 0.85f, 1}, 0.5s);
    Refill(knifeTotalCount);
  }
};
COMPONENT(ThrowKnifeController);

}  // namespace
