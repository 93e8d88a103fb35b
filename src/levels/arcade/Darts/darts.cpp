// A marker sweeps across the dartboard: the first tap stops its horizontal movement, the second one its vertical
// movement, and throws the dart. A hundred points win, with any number of darts, and after a poor throw the marker
// slows down. A parrot looks on from behind the board.
#include "data/user_data.h"
#include "engine/toy.h"
#include "game/level.h"
#include "levels/arcade/Darts/dartboard.h"
#include "levels/toolkit/guide/guides.h"
#include "ui/InGameView/in_game_view.h"

namespace {

constexpr int targetScore = 100;
constexpr Seconds moveDuration = 1.2s, slowest = 1.8s;  // time from the middle to one end: at first, and at most
constexpr int goodScore = 20;
constexpr float markerReach = 4.5, knobReach = 3.5;
constexpr Vec aimOffset{0.07, -0.105};  // centre of the marker's ring, relative to the marker
constexpr Vec arc{0, 5, 3}, closeUp{0, 7, -17};

struct DartsController : BaseController {
  Node dart_ = Child("Dart"), trail_ = Child("Trail"), marker_ = Child("Marker");
  Node horizontalKnob_ = Child("Across/Knob"), verticalKnob_ = Child("Upright/Knob"), pupils_ = Child("Pupils");
  Ref<Toy> toy_ = Child("Dart/Body");
  Ref<Particles> hit_ = Child("Hit");
  Ref<Puppet> parrot_ = Child("Parrot");
  Ref<InGameView> view_;

  const Vec markerOrigin_ = marker_.LocalPosition(), pupilsOrigin_ = pupils_.LocalPosition();
  const Vec dartOrigin_ = dart_.LocalPosition(), dartOriginAngles_ = dart_.LocalAngles();
  Vec cameraOrigin_;
  Tween sweep_;
  Seconds sweepTime_ = moveDuration;
  int currentScore_ = 0;
  bool isTapped_ = false;

  Sequence Play() override {
    UserData::SetCategoryLevelHinted(GameController::CurrentCategoryId(), GameController::CurrentLevelId());
    view_ = ViewController::GetView<InGameView>("InGameView");
    if (view_) view_->ShowDartsScore(ScoreText());
    cameraOrigin_ = MainCamera().LocalPosition();

    while (true) {
      co_await TakeAim();
      co_await MoveToTarget();
      const int score = Dartboard::CalculateScore(Aim());
      Count(score);
      if (currentScore_ == targetScore) break;
      co_await (score > 0 ? 0.8s : 1s);
      Restart();
    }
    co_await FinishAfter(1s);
  }

  // ---- Aiming

  Sequence TakeAim() {
    EnableTouchInput();
    StartHorizontalMove();
    co_await StopMoveAtTap(horizontalKnob_);
    StartVerticalMove();
    co_await StopMoveAtTap(verticalKnob_);
    DismissTouchInput();
  }

  void StartHorizontalMove() { Sweep(&Axes::x, horizontalKnob_, {0, -4, 0}, {0, 4, 0}); }
  void StartVerticalMove() { Sweep(&Axes::y, verticalKnob_, {-2, 0, 0}, {4, 0, 0}); }

  // Moves the marker along one axis, from end to end in a loop. The dart leans with it, and the axis' gauge grows.
  void Sweep(std::optional<float> Axes::* axis, Node knob, Vec lowLean, Vec highLean) {
    for (Node one : {horizontalKnob_, verticalKnob_}) one.Parent().ScaleTo(one == knob ? 1.2f : 0.9f, 0.2s);
    const float middle = *(Axes(marker_.LocalPosition()).*axis);
    const Vec angles = dart_.LocalAngles();
    Timeline sweep(this);
    auto goTo = [&](float side, Vec lean, Seconds time) {
      Axes ofKnob, ofMarker;
      ofKnob.*axis = side * knobReach;
      ofMarker.*axis = middle + side * markerReach;
      sweep.Append(knob.LocalMoveTo(ofKnob, time, Ease::Linear));
      sweep.Join(marker_.LocalMoveTo(ofMarker, time, Ease::Linear));
      sweep.Join(dart_.LocalRotateTo(angles + lean, time, Ease::Linear));
    };
    goTo(-1, lowLean, sweepTime_);
    goTo(1, highLean, 2 * sweepTime_);
    goTo(0, {}, sweepTime_);
    sweep_ = sweep.Repeat(Looping);
  }

  Sequence StopMoveAtTap(Node knob) {
    Lasting hand;
    if (currentScore_ == 0) hand = ShowTapGuide(object, knob.Parent().Position(), 0.5f);
    co_await Until([this] { return std::exchange(isTapped_, false); });
    sweep_.Stop();
  }

  // Counts only touches that begin in this frame. If two fingers go down together, this is called for the second one
  // when the first is lifted, and that must not count as another tap.
  void HandleFingerDown(const Finger&) override { isTapped_ |= std::ranges::any_of(Fingers(), &Finger::isNew); }

  Vec Aim() const { return marker_.LocalPosition() + aimOffset; }

  void AfterMoves(Seconds) override {
    pupils_.SetLocalPosition(pupilsOrigin_ + pupils_.DirectionToLocal(Aim()) * 0.025f);
  }

  // ---- The throw

  // The dart flies up in an arc and down to the marker. The camera follows it.
  Sequence MoveToTarget() {
    const Vec aim = Aim(), goal = marker_.Position();
    const Vec stuck(-100 - aim.y / markerReach * (aim.y < 0 ? 35 : 20), aim.x / markerReach * 20, 0);
    trail_.Show();
    PlaySound("swish");
    parrot_->Play("ducks");
    for (Node help : Helps()) help.FadeTo(0, 0.5s);

    co_await Fly(goal + arc, dart_.LocalAngles() - Vec(20, 0, 0), MainCamera().Position() + arc, 0.2s);
    toy_->SetCastsShadow(true);
    co_await Fly(goal + Vec(0, 0, 0.1), stuck, closeUp, 0.5s);

    PlaySound("arrow_hit");
    trail_.Hide();
    hit_->Play();
    ShakeAngles(dart_, {7, 4, 0}, 0.6s, {.vibrato = 22, .randomness = 15});
  }

  Tween Fly(Vec to, Vec angles, Vec camera, Seconds time) {
    MainCamera().MoveTo(camera, time).EndWith(object);
    dart_.LocalRotateTo(angles, time);
    return dart_.MoveTo(to, time);
  }

  void Count(int score) {
    currentScore_ = std::min(currentScore_ + score, targetScore);
    if (!IsBeforeParrot())
      parrot_->Play(score == 0 ? "peeks" : score >= 25 || currentScore_ == targetScore ? "cheers" : "nods");
    if (score < goodScore) sweepTime_ = std::min(1.4f * sweepTime_, slowest);
    if (score == 0 || !view_) return;
    Run(view_->PlayCurrentScoreAnimation("+" + std::to_string(score)));
    view_->UpdateDartsScore(ScoreText());
  }

  // Whether the dart sticks in front of the parrot. Then the parrot stays down until the dart is gone.
  bool IsBeforeParrot() const { return Length(Aim() - Vec(-2.3, 4.2)) < 2.6f; }

  std::string ScoreText() const {
    return "<color=#24E460>" + std::to_string(currentScore_) + "</color>/" + std::to_string(targetScore);
  }

  void Restart() {
    if (IsBeforeParrot()) parrot_->Play("peeks");
    marker_.SetLocalPosition(markerOrigin_);
    horizontalKnob_.SetLocalPosition({.x = 0});
    verticalKnob_.SetLocalPosition({.y = 0});
    MainCamera().SetLocalPosition(cameraOrigin_);
    dart_.SetLocalPosition(dartOrigin_);
    dart_.SetLocalAngles(dartOriginAngles_);
    toy_->SetCastsShadow(false);
    hit_->Clear();
    for (Node help : Helps()) help.SetAlpha(1);
  }

  std::array<Node, 3> Helps() const { return {marker_, horizontalKnob_.Parent(), verticalKnob_.Parent()}; }
};
COMPONENT(DartsController);

}  // namespace
