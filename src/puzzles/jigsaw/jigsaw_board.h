// Shared by both jigsaw games: pieces are dragged, snap into place, join their neighbours, and stay in reach. A piece
// in its place is fixed there only at the picture's border or beside a fixed piece; otherwise it can still be moved.
#ifndef PUZZLES_JIGSAW_JIGSAW_BOARD_H
#define PUZZLES_JIGSAW_JIGSAW_BOARD_H

#include "puzzles/jigsaw/piece_item.h"

namespace Jigsaw {

struct Puzzle {
  std::shared_ptr<WholePicture> picture;
  SizeData layout;
  int side = 0;
};

// The finger with this index, even if it went down on a widget, or was lifted in this frame.
std::optional<Finger> FingerNumbered(int index);

class JigsawBoard : public Component {
 public:
  const Pieces& GetPieces() const { return pieces_; }
  Sequence Solved();

 protected:
  void Cut(const Puzzle&);
  // Brings the piece and its group to the front; they follow the finger at this offset.
  void Hold(Ref<PieceItem>, int finger, Vec pointOffset);
  void DragEnd();
  bool IsHandFree();
  void CheckBounds(Ref<PieceItem>);
  // How far the piece must move vertically to be clear of the buttons, after it was moved by `way`. In world units;
  // never positive, as the piece can only move down.
  static float OffsetBelowButtons(Ref<PieceItem>, Vec way = {});
  bool IsLoose(Ref<PieceItem>) const;  // on the board, but neither fixed, nor moving, nor held

  virtual Rect PlayArea() const = 0;                           // in world space
  virtual bool CanJoin(Ref<PieceItem>) const { return true; }  // whether a single piece may join this neighbour
  virtual void WhenDragged(Ref<PieceItem>, const Finger&) {}
  virtual void WhenLeftLoose(Ref<PieceItem>) {}

  Ref<PieceItem> current_;
  int baseOrder_ = 10;  // draw order of the piece that was picked up last

 private:
  void HandleFingerDown(const Finger&) override;
  void EveryFrame(Seconds) override;
  std::vector<Node> Misplaced() const;
  Ref<PieceItem> PieceUnder(const Finger&) const;

  bool IsLetGoAtHome(Ref<PieceItem>) const;
  bool CanBeFixed(Ref<PieceItem>) const;
  bool CheckFinish(Ref<PieceItem>);
  bool CheckNearPieces(Ref<PieceItem>);
  Sequence GoHome(Pieces);
  Sequence MoveToPlace(Pieces);
  void LetOthersFollow();
  Sequence Join(Ref<PieceItem>, Ref<PieceItem> neighbour, Pieces touching);
  // Moves the pieces by `offset` in board units; without an offset, each piece to its place
  Sequence MoveAll(Pieces, std::optional<Vec> offset = {});

  Ref<PieceItem> PieceBeside(Ref<PieceItem>, int right, int down) const;  // empty if that piece isn't on the board
  Pieces GetNearPieces(Ref<PieceItem>) const;
  bool IsNearFinish(Ref<PieceItem>) const;
  void Flash(const Pieces&);

  Node board_ = Child("Board"), piecesRoot_ = Child("Pieces"), places_ = Child("Places");
  Pieces pieces_;
  int finger_ = 0;
  Vec pointOffset_;  // the finger's position relative to the piece, in world units
  bool isWin_ = false;
};

}  // namespace Jigsaw
#endif
