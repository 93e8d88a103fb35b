// The two games of jigsaw. They differ in where the pieces wait.
#ifndef PUZZLES_JIGSAW_JIGSAW_GAMES_H
#define PUZZLES_JIGSAW_JIGSAW_GAMES_H

#include "puzzles/jigsaw/jigsaw_board.h"
#include "puzzles/jigsaw/jigsaw_view.h"

namespace Jigsaw {

// In the category they wait in a tray, and a single one may be put back there.
class JigsawGame : public JigsawBoard {
 public:
  void Init(const Puzzle&, Ref<JigsawView>);
  bool ShowPiece(Ref<PieceItem>, Vec point, std::optional<int> finger);  // from the tray. False: another is held
  void KeepAllInside();

 private:
  Rect PlayArea() const override;
  void WhenDragged(Ref<PieceItem>, const Finger&) override;

  Ref<JigsawView> view_;
};

// In the main collection they lie around the frame, small and askew until they are picked up.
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
