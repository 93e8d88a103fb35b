// The tray: a row of pieces that is scrolled sideways. A piece is pulled out upwards and grows into the one on the
// board, and the row closes. Where one is brought back, it opens again.
#ifndef PUZZLES_JIGSAW_EXCHANGE_SCROLL_H
#define PUZZLES_JIGSAW_EXCHANGE_SCROLL_H

#include "engine/scroll.h"
#include "puzzles/jigsaw/piece_item.h"

namespace Jigsaw {

class JigsawGame;

Vec OnScreens(Vec screenPoint);   // in the world of the screens
Vec OnBoard(Vec pointOfScreens);  // what is seen behind it

// What stands for a piece while that is not on the board
class NormalViewPieceItem : public Component {
 public:
  void BindPiece(Ref<PieceItem>);
  Ref<PieceItem> GetBindItem() const { return item_; }
  float BoardScale() const;  // at which it is as large as its piece
  bool EaseScaleTo(float);   // for one frame. True: it is as good as there

 private:
  Ref<PieceItem> item_;
};

class ExchangeScroll : public ScrollView {
 public:
  void Fill(Ref<JigsawGame>, const Pieces&);
  bool ShowItem(Ref<PieceItem>, const Finger&);  // true: it is over the tray, and is the tray's from now on

 private:
  // Room in the row. An empty one keeps the place of a cell that is pulled out, or is the gap for one that returns.
  struct Slot : Component {
    float width = 0;
  };
  using Cell = Ref<NormalViewPieceItem>;

  bool HandleDragBegin(const Finger&) override;
  void HandleDrag(const Finger&) override;
  void HandleDragEnd(const Finger&) override;
  void Decide(const Finger&);
  void PullOut(Cell, const Finger&);
  Cell CellAt(Vec screenPoint) const;

  Sequence Carry(Cell, int finger, bool isFromBoard);
  bool IsAboveRow(Vec point) const;
  Sequence GrowOntoBoard(Cell, int finger);
  Sequence MoveBack(Cell);
  Sequence ClearOriRect();

  Cell MakeCell(Node parent, Ref<PieceItem>);
  Ref<Slot> MakeSlot(float width);
  Tween Resize(Ref<Slot>, float width);
  void RefreshLayout();
  float MeasureLength() override;
  bool CanDrag() const { return !ori_ && hideRect_.ChildCount() == 0; }  // one piece at a time

  Node hideRect_ = object.Parent().Child("HideRect");  // for a cell that is outside the row
  Ref<JigsawGame> game_;
  std::optional<int> finger_;  // that drags the tray or one of its cells
  Cell touched_;               // by that finger, as long as it may yet be pulled out
  Ref<Slot> ori_;
  float rowLength_ = 0;
};

}  // namespace Jigsaw
#endif
