// Putting things away where some stand in rows: they may take any place of their row, but are done only in their own.
#ifndef LEVELS_STORAGE_ROW_BOARD_H
#define LEVELS_STORAGE_ROW_BOARD_H

#include "levels/storage/put_away_board.h"

// A row is a type whose names have the row's word: "Can_PerPos_Single_1". What stands in it can be taken again, and
// changes places with the neighbours that it passes.
class RowBoard : public PutAwayBoard {
 protected:
  // Sliding: it stays in the row, passes others only when the row is full, and changes places with what it is let go
  // on. Loose: it can be carried anywhere, passes others at any time, goes to the nearest place when it is let go in
  // the row, and loses its place elsewhere. AnyOrder: it is carried like a loose one, changes places only with what it
  // is let go on, and is done in any place.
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
  std::vector<Ref<Item>> RowOf(Ref<Item> item) const;  // its places, from left to right
  void Swap(Ref<Item> held, Ref<Item> place, Seconds);
  Sequence MakeWay(Ref<Item> item, Seconds);

  Rows rows_;
  std::string rowWord_;
};

#endif
