// The two jigsaw games. They differ in where the unused pieces are.
#ifndef PUZZLES_JIGSAW_JIGSAW_GAMES_H
#define PUZZLES_JIGSAW_JIGSAW_GAMES_H

#include "puzzles/jigsaw/jigsaw_board.h"
#include "puzzles/jigsaw/jigsaw_view.h"

namespace Jigsaw {

// In the jigsaw category the pieces are in a tray. Single pieces can be put back there.
class JigsawGame : public JigsawBoard {
 public:
  void Init(const Puzzle&, Ref<JigsawView>);
  // Puts a piece from the tray on the board, held by the finger if there is one; returns false while another piece is
  // held.
  bool ShowPiece(Ref<PieceItem>, Vec point, std::optional<int> finger);
  void KeepAllInside();

 private:
  Rect PlayArea() const override;
  void WhenDragged(Ref<PieceItem>, const Finger&) override;

  Ref<JigsawView> view_;
};

// In the main collection the pieces lie around the frame. They are small and tilted until they are picked up.
class NewJigsawGame : public JigsawBoard {
 public:
  void Init(const Puzzle&, const InitTransformData&);

 private:
  Rect PlayArea() const override;
  bool CanJoin(Ref<PieceItem> neighbour) const override { return neighbour->IsUpright(); }
  void WhenLeftLoose(Ref<PieceItem>) override;
};

}  // namespace Jigsaw
#endif
