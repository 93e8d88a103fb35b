// Base class of put-away levels in which some items stand in rows. An item can take any place of its row, but usually
// has to end in its own.
#ifndef LEVELS_STORAGE_ROW_BOARD_H
#define LEVELS_STORAGE_ROW_BOARD_H

#include "levels/storage/put_away_board.h"

// A row consists of the items of one type that have `rowWord` in their names, such as "Single" in
// "Can_PerPos_Single_1". Items in a row can be picked up again, and swap places with others.
class RowBoard : public PutAwayBoard {
 protected:
  // How an item behaves that is dragged out of its place in a row.
  // Sliding: it stays in the row, and swaps with the item that it is dropped on. If the row is full, it also swaps with
  // those that it passes, except items that stand in their own place.
  // Loose: it can be dragged anywhere, and always swaps with those that it passes. Dropped in the row, it goes to the
  // nearest place; elsewhere it loses its place.
  // AnyOrder: like Loose, but it only swaps with the item that it is dropped on, and any place of the row is right.
  enum class Rows { Sliding, Loose, AnyOrder };
  RowBoard(Rows rows, std::string rowWord) : rows_(rows), rowWord_(std::move(rowWord)) {}

  bool Slides(Ref<Item> item) const override { return rows_ == Rows::Sliding && item->place; }
  void Carried(Ref<Item> item) override;
  Ref<Item> PlaceFor(Ref<Item> item) override;
  void Missed(Ref<Item> item) override;
  Sequence MoveToTarget(Ref<Item> item, Ref<Item> place) override;
  bool IsDone(Ref<Item> place) const override;

  bool IsInRow(Ref<Item> item) const { return item.NameContains(rowWord_); }

 private:
  std::vector<Ref<Item>> RowOf(Ref<Item> item) const;  // the places of the item's row, from left to right
  void Swap(Ref<Item> held, Ref<Item> place, Seconds);
  Sequence MakeWay(Ref<Item> item, Seconds);

  Rows rows_;
  std::string rowWord_;
};

#endif
