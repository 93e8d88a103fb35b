// An octopus thinks of one treasure after another. The player recognises each by its outline, and taps it, or drags it
// into the thought bubble or onto the octopus.
#include "engine/random.h"
#include "levels/storage/put_away_board.h"

namespace {

struct BubbleMatch : PutAwayBoard {
  Node hint_ = Child("Static/Hint"), queryRoot_ = Child("Static/Query");
  Node head_ = Child("Octopus/Mantle");
  Rect matchRect_ = object.Child("Static/Bubble").Bounds();
  std::vector<std::string> hintSprites_ =
      FromScene("hintSprites", std::vector<std::string>());  // images in the thought bubble; "Key_Hint" asks for "Key"
  Seconds duration_ = FromScene("duration", 1.5s);           // duration of one pulse of the bubble
  std::string wanted_;  // name of the treasure that the octopus wants; empty while a treasure flies to the bubble
  Event<Node> vanished_;

  BubbleMatch() { picker_->avoidsButtons = false; }

  Sequence Play() override {
    ScanItems();
    picker_->EnableTouchInput();
    for (Ref<Item> item : items_) {
      item.Child(0).SetLayer(Layer::Bottom);
      item.Child(0).SetOrder(item.Order() - 1);
      item->initEulerAngles.z = Random::Float(-45, 45);
      item.LocalRotateTo(item->initEulerAngles, 0.5s);
    }
    Run(Pulse());
    for (const std::string& sprite : hintSprites_) {
      hint_.SetSprite("BubbleMatch/" + sprite);
      wanted_ = sprite.substr(0, sprite.find('_'));
      co_await vanished_.Next();
    }
    picker_->DismissTouchInput();
    hint_.SetSprite("BubbleMatch/Thanks");
    co_await FinishAfter(0s);
  }

  Sequence Pulse() {
    for (int big = 0;; big = (big + 1) % 3) {
      queryRoot_.Child((big + 2) % 3).ScaleTo(0.8, duration_);
      queryRoot_.Child(big).ScaleTo(1, duration_);
      co_await duration_;
    }
  }

  // Hides the item's shadow on the sand, which is its first child.
  void PickUp(Ref<Item> item) override {
    PutAwayBoard::PickUp(item);
    item.Child(0).Hide();
  }

  Ref<Item> PlaceFor(Ref<Item> item) override {
    return item.Name() == wanted_ && (picker_->WasTapped() || IsOffered(item)) ? item : nullptr;
  }

  // Whether the item was dropped on the bubble or on the octopus, even if only partly
  bool IsOffered(Ref<Item> item) const {
    return matchRect_.Contains(item.Position()) || head_.Bounds().Contains(item.Position()) ||
           IsInTheWay(item, PlacesFor(item));
  }

  void Missed(Ref<Item> item) override {
    item.Child(0).Show();
    item.LocalRotateTo(item->initEulerAngles, 0.3s);
    KeepPlacesFree(item);
  }

  // Items that the octopus doesn't want can't stay in front of him or the bubble.
  OwnPlaces PlacesFor(Ref<Item>) const override { return {{.area = matchRect_}, {.area = head_.Bounds()}}; }

  Sequence MoveToTarget(Ref<Item> item, Ref<Item> place) override {
    wanted_.clear();
    place->finalPos = hint_.Position() + Vec(0.05, -0.04);
    co_await PutAwayBoard::MoveToTarget(item, place);
    co_await RealTime{0.1s};
    item.Hide();
    vanished_.Tell(item);
  }

  void DrawDebug() override { DrawOutline(matchRect_, "#00FFFF"); }
};
COMPONENT(BubbleMatch);

}  // namespace
