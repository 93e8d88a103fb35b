// Chessmen lie in the grass. The player puts each on a free square of its kind.
#include "levels/storage/put_away_board.h"

namespace {

struct ChessBoardCollection : PutAwayBoard {
  Vec square_ = FromScene("square", Vec(1, 1));

  ChessBoardCollection() {
    rightSound_ = "chess_bot";
    praisesAtDrop_ = false;
    RaiseFromTheSpot();
    picker_->takesInPassing = false;
    picker_->keepsGrip = true;
    picker_->area = Rect::Around({0, 0}, {10, 16});
  }

  Sequence Play() override {
    LayOut();
    for (Ref<Item> piece : items_) {
      piece->finalRect = Rect::Around(piece->finalPos, square_ + piece.SpriteSize() / 2);
      piece.SetLayer(Layer::Mid);  // in front of the pieces that are on their squares
    }
    co_await AllInPlace();
    co_await FinishAfter(0s);
  }

  void PickUp(Ref<Item> piece) override {
    piece.SetLayer(Layer::Top);
    piece.SetScale(1.1);
  }

  void PutDown(Ref<Item> piece) override {
    piece.SetLayer(Layer::Mid);
    piece.SetScale(1);
  }

  // Accepts no piece on a taken square. The base class would send such a piece to another free square.
  Ref<Item> PlaceFor(Ref<Item> piece) override {
    Ref<Item> square = PlaceBelow(piece);
    return square && !square->isTaken ? square : nullptr;
  }

  void Missed(Ref<Item> piece) override {
    PlaySound("chess_click");
    PutAwayBoard::Missed(piece);
  }

  Sequence MoveToTarget(Ref<Item> piece, Ref<Item> square) override {
    co_await PutAwayBoard::MoveToTarget(piece, square);
    Praise();
  }
};
COMPONENT(ChessBoardCollection);

}  // namespace
