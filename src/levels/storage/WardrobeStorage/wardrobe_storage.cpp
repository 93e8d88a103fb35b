// Each tap on a hatbox throws out a piece of clothing, and the player puts it into the wardrobe. The jackets have to
// hang in the right order.
#include "levels/storage/item_box.h"
#include "levels/storage/row_board.h"

namespace {

struct WardrobeStorage : RowBoard {
  Ref<ItemBox> box_ = Child("Box");
  Node guide_ = Child("Box/Guide"), barBox_ = Child("BarBox"), socksBox_ = Child("SocksBox"), mask_ = Child("Mask");
  Ref<Puppet> moth_ = Child("Moth");

  WardrobeStorage() : RowBoard(Rows::Loose, "Single") {
    rightSound_ = "place_5";
    picker_->takesInPassing = picker_->avoidsButtons = false;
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
  }

  // The area in which a piece can be dropped into the basket. The piece may also lie on the rim.
  static Rect OnOrIn(Node basket, Node piece) {
    const Rect inside = basket.Bounds();
    return Rect::Around(inside.Centre(), Vec(inside.width, inside.height) + piece.SpriteSize());
  }

  void Touch(Node other, const Finger& finger) override {
    RowBoard::Touch(other, finger);
    if (other == box_) Run(box_->Tap());
  }

  Sequence MoveToTarget(Ref<Item> piece, Ref<Item> place) override {
    if (BasketFor(piece)) {
      co_await Sink(piece, BasketFor(piece).Bounds());
    } else {
      co_await RowBoard::MoveToTarget(piece, place);
      if (piece.NameContains("Long")) piece.MaskInside(mask_);
    }
  }

  Sequence Sink(Ref<Item> piece, Rect basket) {
    Occupy(piece, piece);
    piece->isFinish = true;
    piece.Get<Collider>()->SetEnabled(false);
    co_await piece.MoveTo(basket.Centre() + Vec(0, basket.height + 0.3), 0.3s);
    piece.SetLayer(Layer::Bottom);
    piece.MoveTo({.y = basket.Centre().y}, 0.6s);
    piece.ScaleTo(0, 0.6s);
  }

  Node BasketFor(Node piece) const {
    if (piece.NameContains("Bar")) return barBox_;
    return piece.NameContains("Socks") ? socksBox_ : Node();
  }
};
COMPONENT(WardrobeStorage);

}  // namespace
