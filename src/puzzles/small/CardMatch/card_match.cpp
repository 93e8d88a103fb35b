// Halves of pictures are mixed up in an album. The player swaps them until each left half has its right half beside it.
#include "levels/toolkit/carry/picker.h"
#include "services/vibration.h"

namespace {

// The halves of picture 3 are called "Card3_1" and "Card3_2".
struct CardMatchController : BaseController {
  static constexpr float farthest = 2.7;    // largest distance between two halves that are neighbours
  static constexpr float halfWidth = 1.15;  // half the width of a card

  Ref<Picker> picker_ = object.Add<Picker>();
  Node cards_ = Child("Cards"), matchVFX_ = Child("MatchVFX");
  const std::vector<std::string> matchShowSpriteList_ = FromScene("matchShowSpriteList");
  size_t matchOverNum_ = 0;
  int maxOrder_ = int(matchShowSpriteList_.size());
  Vec clickPos_;  // start position of the held card

  Sequence Play() override {
    picker_->choose = [this](Node card, const Finger&) { return TouchObj(card); };
    while (matchOverNum_ < matchShowSpriteList_.size()) {
      picker_->EnableTouchInput();
      Node card = co_await picker_->Dropped();
      picker_->DismissTouchInput();
      co_await PutDown(card);
    }
    co_await FinishAfter(0.5s);
  }

  Node TouchObj(Node card) {
    clickPos_ = card.Position();
    card.SetOrder(maxOrder_++);
    card.StopTweens();
    card.ScaleTo(1.05, 0.2s);
    return card;
  }

  Sequence PutDown(Node card) {
    card.StopTweens();
    card.ScaleTo(1, 0.31s);
    // A tap must not swap two cards, although it lifts the card over its neighbour.
    Node target = picker_->HasHardlyMoved() ? Node() : NearestUnder(card);
    if (!target) {
      co_await card.MoveTo(clickPos_, 0.1s);
      co_return;
    }
    card.SetPosition(target.Position());
    if (IsMatch(IndexOf(card))) Merge(IndexOf(card));
    target.SetOrder(-50);
    co_await target.MoveTo(clickPos_, 0.1s);
    if (IsMatch(IndexOf(target))) Merge(IndexOf(target));
    else PlaySound("roll_paper");
  }

  static Node NearestUnder(Node card) {
    std::vector<Ref<Collider>> others = CollidersTouching(card.Get<Collider>(), {.except = card});
    if (others.empty()) return {};
    return std::ranges::min(others, {}, [=](Node other) { return Length(other.Position() - card.Position()); });
  }

  static int IndexOf(Node card) { return card.Name()[4] - '0'; }
  Node Half(int index, int side) const {
    return cards_.Child("Card" + std::to_string(index) + "_" + std::to_string(side));
  }

  bool IsMatch(int index) const {
    Vec way = Half(index, 2).Position() - Half(index, 1).Position();
    return way.x > 0 && way.x <= farthest && std::abs(way.y) <= 0.00001f;
  }

  void Merge(int index) {
    matchOverNum_++;
    Vibration::VibratePeek();
    PlaySound("win_game");
    Node left = Half(index, 1);
    Vec middle = left.Position() + Vec(halfWidth, 0);
    Node effect = object.CreateCopy(matchVFX_);
    effect.SetPosition(middle);
    effect.Get<Particles>()->Play();
    Half(index, 2).Hide();
    left.SetPosition(middle);
    left.SetSprite(matchShowSpriteList_[index - 1]);
    left.Get<Collider>()->SetEnabled(false);
  }
};
COMPONENT(CardMatchController);

}  // namespace
