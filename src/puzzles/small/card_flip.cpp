// Cards are dealt face down. The player turns two at a time: a pair flies to the display, any others turn back. Who
// looks on throws something at a card when it is tapped, or when nothing fits, and the card shows itself for a moment.
#include <numbers>

#include "engine/random.h"
#include "levels/toolkit/touch/gestures.h"

namespace {

// Two cards of one name are a pair. Each listens for itself, so two thumbs can play.
struct FlipItem : TouchTool {
  static constexpr float lift = 0.2, growth = 0.2;

  Node back_ = Child("Back"), front_ = Child("Front"), shadow_ = Child("CardShadow");
  Ref<BoxCollider> collider_ = object.Add<BoxCollider>();
  const Vec initPos_ = object.LocalPosition();  // it is drawn where it will lie
  float initAngle_ = 0;
  bool isBack_ = true;
  float turned_ = 0;  // from face down, 0, to face up and straight, 1
  Sequence peeping_;

  bool IsMeantBy(const Finger& finger) const override { return IsOnMe(finger); }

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
    peeping_.Stop();
    Run(Hop(0.25s));
    object.ScaleTo(1 + growth, 0.25s);
    After(0.25s, [this] { object.ScaleTo(1, 0.1s); });
    co_await TurnTo(1, 0.5s);
  }

  Sequence Close() {
    Run(Hop(0.15s));
    co_await TurnTo(0, 0.3s);
    SetColliderState(true);
  }

  // A finger may turn it meanwhile.
  bool LiesFaceDown() const { return collider_->IsEnabled() && turned_ == 0; }
  void Peep() { peeping_ = ShowForAMoment(); }
  bool IsPeeping() const { return peeping_.IsRunning(); }
  Sequence ShowForAMoment() {
    Run(Hop(0.15s));
    co_await TurnTo(1, 0.25s);
    co_await 1.1s;
    co_await TurnTo(0, 0.25s);
  }

  Sequence Success(Vec endPos) {
    object.SetLayer(Layer::Top);
    co_await object.MoveTo(endPos, 0.2s, Ease::Linear);
    object.Hide();
  }

  // Small, and round the middle of the table
  Sequence Dance(Vec middle, float angle) {
    constexpr float ring = 4.9, ringHeight = 4.2, size = 0.45, way = 1;
    auto place = [=](float a) { return middle + Vec(ring * std::cos(a), ringHeight * std::sin(a)); };
    object.Show();
    object.ScaleTo(size, 0.35s);
    co_await object.LocalMoveTo(place(angle), 0.35s, Ease::OutCubic);
    co_await Change(this, 0.f, way, 3s, [=, this](float gone) { object.SetLocalPosition(place(angle - gone)); });
  }

  Sequence Hop(Seconds eachWay) {
    co_await object.LocalMoveTo({.y = initPos_.y + lift}, eachWay);
    co_await object.LocalMoveTo({.y = initPos_.y}, eachWay);
  }

  Sequence TurnTo(float end, Seconds time) {
    const bool opens = end > turned_;
    co_await Change(this, turned_, end, time, [=, this](float share) {
      turned_ = share;
      object.SetAngles({0, 180 * share, initAngle_ * (1 - share)});
      const float sine = std::sin(share * std::numbers::pi_v<float> / 2);
      if (opens ? isBack_ && sine > 0.4f : !isBack_ && sine < 0.6f) Flip();
    });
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
  static constexpr float juggledSize = 0.3;
  static constexpr int missesUntilHint = 3;
  static constexpr Vec onCard{0.75, -1.15};  // its lower right corner

  std::vector<Ref<FlipItem>> cards_ = object.All<FlipItem>();
  const std::vector<float> initAngles_ = FromScene("initAngles");  // at which the cards come to rest, in turn
  Node deck_ = Child("Deck"), display_ = Child("Display"), emptyDisplay_ = Child("EmptyDisplay");
  Ref<Puppet> onlooker_ = Child("Onlooker"), below_ = Child("Below");
  Node hint_ = Child("Hint");        // what it throws
  Node juggled_ = Child("Juggled");  // places for small cards, with which the onlooker plays
  Ref<Particles> stars_ = Child("Stars");
  Ref<FlipItem> preFlipItem_, nowFlipItem_;  // the first card of the turn, and the second
  std::vector<Ref<FlipItem>> unlike_;        // two that lie open for a moment
  Awaitable turningBack_;
  Node shown_;
  size_t nowFlipSum_ = 0;  // cards that have left the table
  int misses_ = 0;         // since the last pair, or the last hint

  Sequence Play() override {
    co_await Deal();
    OpenTouchInput();
    co_await Until([this] { return nowFlipSum_ == cards_.size(); });
    co_await FinishAfter(ShowAll());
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
    Ref<SingleToolTapScript> taps = onlooker_.Add<SingleToolTapScript>();
    taps->SetTouchDown({this, [this](Vec) { Run(GiveHint()); }});
    taps->Init();
  }

  void OnTouchStart(Ref<FlipItem> card) {
    if (nowFlipItem_) return;
    TurnBack();  // who has seen enough need not wait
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
      unlike_ = {first, second};
      turningBack_ = After(timeToRemember, [this] { TurnBack(); });
      misses_++;
      return;
    }
    misses_ = 0;
    PlaySound("catch_complete", 1, true);
    for (Ref<FlipItem> card : {first, second}) Run(FlipMatch(card));
  }

  void TurnBack() {
    turningBack_.Stop();
    if (unlike_.empty()) return;
    PlaySound("card_flip", 1, true);
    for (Ref<FlipItem> card : std::exchange(unlike_, {})) Run(card->Close());
    constexpr Seconds choosing = 0.1s;  // a quick hand turns the next one right now
    if (misses_ >= missesUntilHint) After(choosing, [this] { Run(GiveHint()); });
  }

  // What is thrown lies on the card that it has turned, as long as that is open.
  Sequence GiveHint() {
    Ref<FlipItem> card = CardToShow();
    if (!card || hint_.IsShown()) co_return;
    misses_ = 0;
    onlooker_->Play("cheers");
    PlaySound("toss");
    const Vec from = hint_.Position();
    hint_.Show();
    hint_.RotateTo({.z = 360}, 0.45s).From({.z = 0}).FullTurn();
    hint_.ScaleTo(hint_.Scale() * 1.6, 0.225s, Ease::OutQuad).ThereAndBack();
    co_await hint_.MoveTo(card.Position() + onCard, 0.45s, Ease::InQuad);
    if (card->LiesFaceDown()) {
      PlaySound("card_flip", 1, true);
      card->Peep();
      co_await Until([card] { return !card->IsPeeping(); });
    }
    hint_.Hide();
    hint_.SetPosition(from);
  }

  // The like of the one that lies open, else any
  Ref<FlipItem> CardToShow() const {
    std::vector<Ref<FlipItem>> closed;
    for (Ref<FlipItem> card : cards_)
      if (card->LiesFaceDown() && (!preFlipItem_ || card.Name() == preFlipItem_.Name())) closed.push_back(card);
    return nowFlipItem_ || closed.empty() ? nullptr : closed[Random::Whole(0, int(closed.size()))];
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
    stars_->Play();
    onlooker_->Play("cheers");
    if (nowFlipSum_ % 2 == 0) Juggle(card->front_);
  }

  void Juggle(Node picture) {
    const Node place = juggled_.Child(nowFlipSum_ / 2 - 1), small = place.CreateCopy(picture);
    small.SetLocalPosition(Vec());
    small.SetLocalAngles(Vec());
    small.ScaleTo(juggledSize, 0.4s, Ease::OutBack).From(0.f);
  }

  // Who lies below the cards wakes. Then all who were found dance around it.
  Sequence ShowAll() {
    co_await below_->Play("wakes");
    const Vec middle = (cards_.front()->initPos_ + cards_.back()->initPos_) / 2;
    for (size_t i = 0; i < cards_.size(); i++) {
      Run(cards_[i]->Dance(middle, 2 * std::numbers::pi_v<float> * i / cards_.size()));
      co_await 0.03s;
    }
    onlooker_->Play("rejoices");
    below_->Play("wakes");
    co_await 1.7s;
  }
};
COMPONENT(FlipManager);

}  // namespace
