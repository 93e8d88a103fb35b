// Cards are dealt face down. The player turns two at a time: a pair flies to the display, different cards turn back.
#include <numbers>

#include "levels/toolkit/touch/finger_follower.h"
#include "levels/toolkit/touch/waiting_taps.h"

namespace {

// A card. Two cards with the same name are a pair. Each card handles its own touches, so two thumbs can play.
struct FlipItem : FingerFollower {
  static constexpr float lift = 0.2, growth = 0.2;

  Node back_ = Child("Back"), front_ = Child("Front"), shadow_ = Child("CardShadow");
  Ref<BoxCollider> collider_ = object.Add<BoxCollider>();
  const Vec initPos_ = object.LocalPosition();  // the drawing shows the card at its place on the table
  float initAngle_ = 0;
  bool isBack_ = true;
  Sequence closing_;
  Rect place_;  // where the card lies; empty while it lies face down, and once it has left the table

  // An open card has no collider, and that of a turning card is narrow, but both get all touches on their place.
  bool IsMeantBy(const Finger& finger) const override {
    for (Ref<FlipItem> card : object.Parent().All<FlipItem>())
      if (card->place_.Contains(finger.WorldPoint())) return card == object && collider_->IsEnabled();
    return IsOnMe(finger);
  }

  Sequence Deal(float angle, Seconds time) {
    initAngle_ = angle;
    object.SetLayer(Layer::Mid);
    PlaySound("cardboard");
    object.LocalMoveTo(initPos_, time, Ease::InOutQuad);
    co_await object.RotateTo({.z = 360 + angle}, time, Ease::OutCubic).FullTurn();
  }

  void OpenShadow() { shadow_.Show(); }
  void SetColliderState(bool isOpen) { collider_->SetEnabled(isOpen); }

  Sequence Open() {
    SetColliderState(false);
    if (closing_.IsRunning()) co_await closing_;
    place_ = collider_->Bounds();
    Run(Hop(0.25s));
    object.ScaleTo(1 + growth, 0.25s);
    After(0.25s, [this] { object.ScaleTo(1, 0.1s); });
    co_await Change(this, 0.f, 1.f, 0.5s, [this](float fraction) {
      if (TurnBy(fraction) > 0.4f && isBack_) Flip();
    });
  }

  void Close() {
    SetColliderState(true);
    closing_ = TurnFaceDown();
  }

  Sequence TurnFaceDown() {
    Run(Hop(0.15s));
    co_await Change(this, 1.f, 0.f, 0.3s, [this](float fraction) {
      if (TurnBy(fraction) < 0.6f && !isBack_) Flip();
    });
    place_ = {};
  }

  Sequence Success(Vec endPos) {
    place_ = {};
    object.SetLayer(Layer::Top);
    co_await object.MoveTo(endPos, 0.2s, Ease::Linear);
    object.Hide();
  }

  Sequence Hop(Seconds eachWay) {
    co_await object.LocalMoveTo({.y = initPos_.y + lift}, eachWay);
    co_await object.LocalMoveTo({.y = initPos_.y}, eachWay);
  }

  // Turns the card, from face down (0) to face up and straight (1). Returns the sine of half the angle.
  float TurnBy(float fraction) {
    object.SetAngles({0, 180 * fraction, initAngle_ * (1 - fraction)});
    return std::sin(fraction * std::numbers::pi_v<float> / 2);
  }

  void Flip() {
    isBack_ = !isBack_;
    back_.Show(isBack_);
    front_.Show(!isBack_);
    shadow_.SetLocalPosition({.x = -shadow_.LocalPosition().x});
  }
};
COMPONENT(FlipItem);

struct FlipManager : BaseController {
  static constexpr Seconds generateInterval = 0.1s, cardAnimTime = 0.15s, timeToRemember = 0.8s;

  std::vector<Ref<FlipItem>> cards_ = object.All<FlipItem>();
  const std::vector<float> initAngles_ = FromScene("initAngles");  // angles of the dealt cards, repeated if needed
  Node deck_ = Child("Deck"), display_ = Child("Display"), emptyDisplay_ = Child("EmptyDisplay");
  Ref<FlipItem> preFlipItem_, nowFlipItem_;  // the first and the second card of the current turn
  WaitingTaps<Ref<FlipItem>> waiting_;       // taps that came while the second card was opening
  std::vector<Ref<FlipItem>> unlike_;        // two different cards, which stay open for a moment
  Awaitable turningBack_;
  Node shown_;
  size_t nowFlipSum_ = 0;  // cards that have left the table

  Sequence Play() override {
    co_await Deal();
    OpenTouchInput();
    co_await Until([this] { return nowFlipSum_ == cards_.size(); });
    co_await FinishAfter(0.1s);
  }

  Sequence Deal() {
    for (Node card : cards_) card.SetPosition(deck_.Position());
    for (size_t i = 0; i + 1 < cards_.size(); i++) {
      Run(DealCard(i));
      co_await generateInterval;
    }
    for (Ref<FlipItem> card : cards_) card->OpenShadow();
    co_await DealCard(cards_.size() - 1);
  }

  Sequence DealCard(size_t i) { return cards_[i]->Deal(initAngles_[i % initAngles_.size()], cardAnimTime); }

  void OpenTouchInput() {
    for (Ref<FlipItem> card : cards_) {
      card->touchDownCallback = {this, [this, card] { OnTouchStart(card); }};
      card->EnableTouchInput();
    }
  }

  void OnTouchStart(Ref<FlipItem> card) {
    if (nowFlipItem_) return waiting_.AddOnce(card);
    TurnBack();  // two different cards that are still open turn back immediately
    PlaySound("card_click", 1, true);
    if (preFlipItem_) return Run(OpenSecond(card));
    preFlipItem_ = card;
    Run(card->Open());
  }

  Sequence OpenSecond(Ref<FlipItem> card) {
    nowFlipItem_ = card;
    co_await card->Open();
    FlipCheck(std::exchange(preFlipItem_, nullptr), std::exchange(nowFlipItem_, nullptr));
  }

  void FlipCheck(Ref<FlipItem> first, Ref<FlipItem> second) {
    if (first.Name() != second.Name()) {
      waiting_.Forget();  // drops the waiting taps, so that the player can look at these two cards first
      unlike_ = {first, second};
      turningBack_ = After(timeToRemember, [this] { TurnBack(); });
      return;
    }
    PlaySound("catch_complete", 1, true);
    for (Ref<FlipItem> card : {first, second}) Run(FlipMatch(card));
    while (const auto next = waiting_.Next([this](Ref<FlipItem>) { return !nowFlipItem_; }))
      if ((*next)->isBack_) OnTouchStart(*next);
  }

  void TurnBack() {
    turningBack_.Stop();
    if (unlike_.empty()) return;
    PlaySound("card_flip", 1, true);
    for (Ref<FlipItem> card : std::exchange(unlike_, {})) card->Close();
  }

  Sequence FlipMatch(Ref<FlipItem> card) {
    co_await card->Success(display_.Position());
    nowFlipSum_++;
    emptyDisplay_.Hide();
    display_.Show();
    if (shown_) shown_.Destroy();
    shown_ = display_.CreateCopy(card->front_);
    shown_.SetLocalPosition(Vec());
    shown_.SetLocalAngles(Vec());
  }
};
COMPONENT(FlipManager);

}  // namespace
