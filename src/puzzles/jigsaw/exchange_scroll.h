// The tray: a row of pieces that scrolls sideways. A piece that is pulled out upwards grows to its size on the board,
// and the row closes. A piece that is brought back opens a gap in the row.
#ifndef PUZZLES_JIGSAW_EXCHANGE_SCROLL_H
#define PUZZLES_JIGSAW_EXCHANGE_SCROLL_H

#include "engine/scroll.h"
#include "puzzles/jigsaw/piece_item.h"

namespace Jigsaw {

class JigsawGame;

Vec OnScreens(Vec screenPoint);   // screen pixels to UI world space
Vec OnBoard(Vec pointOfScreens);  // UI world space to the board's world space

// A cell of the tray: the small image of a piece that isn't on the board.
class NormalViewPieceItem : public Component {
 public:
  void BindPiece(Ref<PieceItem>);
  Ref<PieceItem> GetBindItem() const { return item_; }
  float BoardScale() const;  // scale at which this cell is as large as its piece on the board
  bool EaseScaleTo(float);   // call it in each frame: moves one step towards this scale; true: nearly reached

 private:
  Ref<PieceItem> item_;
};

class ExchangeScroll : public ScrollView {
 public:
  void Fill(Ref<JigsawGame>, const Pieces&);
  // Takes over a piece that is dragged over the tray; returns whether it did.
  bool ShowItem(Ref<PieceItem>, const Finger&);

 private:
  // A place in the row. It is empty while its cell is pulled out, or while a cell flies back into it.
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
  float MeasureMaxOffset() override;
  // Only one cell at a time may be outside the row.
  bool CanDrag() const { return !ori_ && hideRect_.ChildCount() == 0; }

  Node hideRect_ = object.Parent().Child("HideRect");  // parent of the cell that is outside the row
  Ref<JigsawGame> game_;
  std::optional<int> finger_;  // the finger that drags the tray or a cell
  Cell touched_;               // the cell that this finger may still pull out
  Ref<Slot> ori_;
  float rowLength_ = 0;
};

}  // namespace Jigsaw
#endif
