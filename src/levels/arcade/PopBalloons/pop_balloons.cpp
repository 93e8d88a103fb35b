// Balloons drift through a booth at the fair, and each tap throws a dart. Eight red ones win. A pufferfish on the
// counter reacts to hits and misses.
#include "engine/random.h"
#include "game/level.h"
#include "levels/toolkit/guide/guides.h"
#include "ui/InGameView/in_game_view.h"

namespace {

constexpr int targetRedCount = 8;
constexpr Vec dartTip{0.025, 0.45};   // the dart's tip, relative to its position
constexpr float reachSquared = 1.3f;  // squared distance from a balloon's middle at which the dart or a tap hits it
constexpr float space = 3.5;          // distance between the balloons of a row
constexpr Seconds driftTime = 1.5s;   // time in which a balloon drifts by `space`
constexpr Seconds flight = 0.3s;      // duration of the dart's flight
constexpr Seconds patience = 6s;      // time without a popped red balloon after which a hand shows one

enum Hue { Red, Yellow, Blue, Green, HueCount };
constexpr struct {
  const char *name, *scraps;
} hues[] = {{"Red", "#f4574a"}, {"Yellow", "#ffc844"}, {"Blue", "#58aef0"}, {"Green", "#7fd06a"}};

constexpr struct {
  const char* name;
  bool scrollRight;
  Hue first[7];  // colours at the start, from left to right
} rows[] = {{"Upper", true, {Blue, Red, Yellow, Red, Green, Blue, Yellow}},
            {"Middle", false, {Yellow, Green, Red, Blue, Yellow, Red, Green}},
            {"Lower", true, {Red, Yellow, Blue, Green, Red, Yellow, Blue}}};

struct Balloon : Component {
  Node popParObj_;
  Hue color_ = Red;
  float step_ = 0;

  Hue CurrentColor() const { return color_; }
  bool IsBroken() const { return !object.IsShown(); }

  void Start(Hue color, bool scrollRight, Node burst) {
    popParObj_ = burst;
    step_ = scrollRight ? space : -space;
    RefreshBalloonColor(color);
    Run(DoScrollAnimation(step_));
  }

  // Distance beyond the booth's middle, in the direction of the drift; negative before the middle
  float Way() const { return object.Position().x * (step_ > 0 ? 1 : -1); }
  Vec WayIn(Seconds time) const { return {step_ * (time / driftTime), 0}; }

  void RefreshBalloonColor(Hue color) {
    color_ = color;
    object.SetName(hues[color].name + std::string("Balloon"));
    object.SetSprite(std::string("PopBalloons/") + hues[color].name);
    object.Show();
  }

  // Lets the balloon drift across the booth, also after it has popped. Beyond the edge it jumps back to the other side,
  // whole again and with a random colour. So the red ones never run out.
  Sequence DoScrollAnimation(float step) {
    while (true) {
      const float x = object.LocalPosition().x + step;
      co_await object.LocalMoveTo({.x = x}, driftTime, Ease::Linear);
      if (x / step < 4) continue;
      object.SetLocalPosition({.x = -3 * step});
      RefreshBalloonColor(Hue(Random::Int(0, HueCount)));
    }
  }

  void Broken() {
    Ref<Particles> burst = object.Parent().CreateCopy(popParObj_).Get<Particles>();
    burst.SetPosition(object.Position());
    burst->SetColor(hues[color_].scraps);
    burst->Play();
    burst.Destroy(1s);
    object.Hide();
    PlaySound("balloon_pop_v1");
  }
};
COMPONENT(Balloon);

struct PopBalloonsController : BaseController {
  Node dart_ = Child("Dart"), rows_ = Child("Rows"), blank_ = Child("Blank"), burst_ = Child("Burst");
  Ref<Puppet> fish_ = Child("Pufferfish");
  Ref<InGameView> inGameView_;
  int brokenRedCount_ = 0;
  bool isFlying_ = false;
  Seconds sinceHit_ = patience;
  Ref<Balloon> shown_;  // the balloon that the hand points at
  Lasting hand_;

  Sequence Play() override {
    for (const auto& row : rows)
      for (int i = 0; i < std::ssize(row.first); i++) {
        Node balloon = rows_.Child(row.name).CreateCopy(blank_);
        balloon.SetLocalPosition({float(i - 3) * space, 0});
        balloon.Add<Balloon>()->Start(row.first[i], row.scrollRight, burst_);
      }
    inGameView_ = ViewController::GetView<InGameView>("InGameView");
    if (inGameView_) inGameView_->ShowPopBalloonUI(0);
    EnableTouchInput();

    co_await Until([this] { return IsDone(); });
    co_await FinishAfter(0.25s);
  }

  // Keeps red balloons coming. At the start, and after some time without a popped red balloon, shows a hand that drifts
  // along with one.
  void EveryFrame(Seconds step) override {
    sinceHit_ += step;
    if (!IsDone()) KeepRedInSight();
    if (sinceHit_ < patience || IsDone()) return hand_.Stop(), void(shown_ = nullptr);
    if (shown_ && IsGoodToShow(shown_)) return;
    hand_.Stop();
    const std::vector<Ref<Balloon>> balloons = rows_.All<Balloon>();
    const auto found = std::ranges::find_if(balloons, IsGoodToShow);
    shown_ = found == balloons.end() ? nullptr : *found;
    if (shown_) hand_ = ShowTapGuide(shown_, {});
  }

  // If random colours leave no red balloon in sight, the next one that comes into sight turns red.
  void KeepRedInSight() {
    const float edge = MainCamera()->View().width / 2 + 1.2f;
    Ref<Balloon> next;
    for (Ref<Balloon> balloon : rows_.All<Balloon>()) {
      const float way = balloon->Way();
      if (way < -edge && (!next || way > next->Way())) next = balloon;
      if (way > -edge && way < edge - 2.2f && balloon->CurrentColor() == Red && !balloon->IsBroken()) return;
    }
    if (next) next->RefreshBalloonColor(Red);
  }

  static bool IsGoodToShow(Ref<Balloon> balloon) {
    const Rect view = MainCamera()->View();
    return balloon->CurrentColor() == Red && !balloon->IsBroken() &&
           std::abs(balloon.Position().x - view.Centre().x) < view.width / 2 - 1;
  }

  bool IsDone() const { return brokenRedCount_ == targetRedCount; }

  // Ignores taps while the dart flies. The dart waits below the screen, because players would try to flick a visible
  // one.
  void HandleFingerDown(const Finger& finger) override {
    if (!isFlying_ && !IsDone()) Run(ThrowAt(finger.WorldPoint()));
  }

  // A tapped balloon is always hit: the dart aims at where the balloon will have drifted.
  Sequence ThrowAt(Vec point) {
    isFlying_ = true;
    const Vec home = dart_.LocalPosition(), size = dart_.Scale();
    const Ref<Balloon> tapped = BalloonAt(point);
    if (tapped) point += tapped->WayIn(flight);
    PlaySound("swish");
    dart_.ScaleTo(0.5f, flight, Ease::InOutCubic);
    co_await dart_.MoveTo(point, flight, Ease::InOutCubic);
    Pop(tapped ? tapped : BalloonAt(point + dartTip));
    co_await Shake(dart_, 0.1f, 0.2s);
    co_await dart_.FadeTo(0, 0.1s);

    dart_.SetAlpha(1);
    dart_.SetScale(size);
    dart_.SetLocalPosition(home);
    isFlying_ = false;
  }

  void Pop(Ref<Balloon> balloon) {
    if (!balloon) return Run(fish_->Play("puffs"));
    balloon->Broken();
    if (balloon->CurrentColor() != Red) return;
    brokenRedCount_++;
    sinceHit_ = 0s;
    fish_->Play("cheers");
    if (inGameView_ && !IsDone()) inGameView_->UpdatePopBalloonProgress(float(brokenRedCount_) / targetRedCount);
  }

  Ref<Balloon> BalloonAt(Vec point) const {
    for (Ref<Balloon> balloon : rows_.All<Balloon>())
      if (Vec way = balloon.Position() - point; !balloon->IsBroken() && Dot(way, way) < reachSquared) return balloon;
    return nullptr;
  }
};
COMPONENT(PopBalloonsController);

}  // namespace
