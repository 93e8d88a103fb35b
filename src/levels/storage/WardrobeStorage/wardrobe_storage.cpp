// Clothes come out of a hatbox, a few at each tap or one right into the hand, and go into the wardrobe. What is like
// one that is put away follows it, but the jackets have to hang in their order.
#include "levels/storage/item_box.h"
#include "levels/storage/row_board.h"

namespace {

struct WardrobeStorage : RowBoard {
  Ref<ItemBox> box_ = Child("Box");
  Node guide_ = Child("Box/Guide"), barBox_ = Child("BarBox"), socksBox_ = Child("SocksBox"), mask_ = Child("Mask");
  Ref<Puppet> moth_ = Child("Moth");
  Ref<Item> fresh_;  // out of the box into the hand

  WardrobeStorage() : RowBoard(Rows::Loose, "Single") {
    rightSound_ = "place_5";
    picker_->takesInPassing = picker_->avoidsButtons = false;
    picker_->choose = [this, usual = picker_->choose](Node hit, const Finger& finger) {
      return usual(hit == box_ ? box_->Next() : hit, finger);
    };
  }

  Sequence Play() override {
    ScanItems();
    Pack();
    picker_->EnableTouchInput();
    co_await box_->ComeIn(1s, Ease::OutBack);
    guide_.Show();
    guide_.FadeTo(0, 0.6s, Ease::Linear).ThereAndBack(Looping);
    co_await Until([this] { return !box_.IsShown(); });
    moth_->Play("flutters");
    co_await AllInPlace();
    co_await FinishAfter(RealTime{0.5s});
  }

  void Pack() {
    for (Ref<Item> piece : items_) {
      piece.SetPosition(box_.Position() - piece->shift);
      piece.Hide();
      if (Node basket = BasketFor(piece)) piece->finalRect = OnOrIn(basket, piece);
    }
    box_->FillAtRandom(items_);
    box_->LetPeep();
  }

  // What sits on the rim will do.
  static Rect OnOrIn(Node basket, Node piece) {
    const Rect inside = basket.Bounds();
    return Rect::Around(inside.Centre(), Vec(inside.width, inside.height) + piece.SpriteSize());
  }

  void PickUp(Ref<Item> piece) override {
    if (box_->GiveOut(piece)) fresh_ = piece;
    RowBoard::PickUp(piece);
  }

  void Missed(Ref<Item> piece) override {
    const bool isFresh = std::exchange(fresh_, nullptr) == piece;
    if ((isFresh || !picker_->WasTapped()) && box_->HearOfDrop(piece)) {
      if (isFresh) Run(box_->Tap());  // more come after it
    } else if (isFresh && IsInTheWay(piece, PlacesFor(piece))) {
      Run(box_->Throw(piece));  // back at the box it would be in the way, too
    } else {
      RowBoard::Missed(piece);
      if (!piece->place) box_->Shrink(piece);
    }
  }

  Sequence MoveToTarget(Ref<Item> piece, Ref<Item> place) override {
    if (!piece->typeName.empty() && !IsInRow(piece)) Run(BringNextLike(piece));
    if (BasketFor(piece)) {
      co_await Sink(piece, place, BasketFor(piece).Bounds());
    } else {
      co_await RowBoard::MoveToTarget(piece, place);
      if (piece.NameContains("Long")) piece.ShowInside(mask_);
    }
  }

  // It peeps out over the rim, beside the other one.
  Sequence Sink(Ref<Item> piece, Ref<Item> place, Rect basket) {
    const float side = piece.NameContains("_1") ? -1 : 1, rim = basket.y + basket.height;
    Occupy(piece, place);
    place->isFinish = true;
    piece.Get<Collider>()->SetEnabled(false);
    co_await piece.MoveTo(Vec(basket.Centre().x + side * 0.5f, rim + 1.5f), 0.3s);
    piece.SetLayer(Layer::Bottom);
    piece.RotateTo({.z = -15 * side}, 0.4s);
    piece.ScaleTo(0.75, 0.4s);
    co_await piece.MoveTo({.y = rim}, 0.4s, Ease::OutBack);
  }

  Node BasketFor(Node piece) const {
    if (piece.NameContains("Bar")) return barBox_;
    return piece.NameContains("Socks") ? socksBox_ : Node();
  }
};
COMPONENT(WardrobeStorage);

}  // namespace
