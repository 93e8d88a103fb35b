// What both games of jigsaw share: pieces are dragged, go home or join their neighbours, and stay within reach. The
// picture grows from its border, since a piece goes home only there or beside one that is home already.
#ifndef PUZZLES_JIGSAW_JIGSAW_BOARD_H
#define PUZZLES_JIGSAW_JIGSAW_BOARD_H

#include "puzzles/jigsaw/piece_item.h"

namespace Jigsaw {

struct Puzzle {
  std::shared_ptr<WholePicture> picture;
  SizeData layout;
  int side = 0;
};

std::optional<Finger> FingerNumbered(int index);  // also one that went down on a screen, or is lifted in this frame

class JigsawBoard : public Component {
 public:
  const Pieces& GetPieces() const { return pieces_; }
  Sequence Solved();

 protected:
  void Cut(const Puzzle&);
  void Hold(Ref<PieceItem>, int finger, Vec pointOffset);  // it comes to the front, and follows that finger
  void DragEnd();
  bool IsHandFree();
  void CheckBounds(Ref<PieceItem>);
  static float WayBelowButtons(Ref<PieceItem>, Vec way = {});  // that it still has to go, after this one
  bool IsLoose(Ref<PieceItem>) const;                          // on the board, at rest, and not home

  virtual Rect PlayArea() const = 0;                           // in the world
  virtual bool CanJoin(Ref<PieceItem>) const { return true; }  // a single piece, to that neighbour
  virtual void WhenDragged(Ref<PieceItem>, const Finger&) {}
  virtual void WhenLeftLoose(Ref<PieceItem>) {}

  Ref<PieceItem> current_;
  int baseOrder_ = 10;  // of the one that was picked up last

 private:
  void HandleFingerDown(const Finger&) override;
  void EveryFrame(Seconds) override;
  std::vector<Node> Misplaced() const;
  Ref<PieceItem> PieceUnder(const Finger&) const;

  bool IsLetGoAtHome(Ref<PieceItem>) const;
  bool HasFooting(Ref<PieceItem>) const;
  bool CheckFinish(Ref<PieceItem>);
  bool CheckNearPieces(Ref<PieceItem>);
  Sequence GoHome(Pieces);
  Sequence LieWell(Pieces);
  void LetOthersFollow();
  Sequence Join(Ref<PieceItem>, Ref<PieceItem> neighbour, Pieces touching);
  Sequence MoveAll(Pieces, std::optional<Vec> offset = {});  // without one, home

  Ref<PieceItem> PieceBeside(Ref<PieceItem>, int right, int down) const;  // if it is on the board
  Pieces GetNearPieces(Ref<PieceItem>) const;
  bool IsNearFinish(Ref<PieceItem>) const;
  void Flash(const Pieces&);

  Node board_ = Child("Board"), piecesRoot_ = Child("Pieces"), places_ = Child("Places");
  Pieces pieces_;
  int finger_ = 0;
  Vec pointOffset_;  // from the piece to the finger
  bool isWin_ = false;
};

}  // namespace Jigsaw
#endif
