// The pieces of a picture lie beside its frame. The player drags each into its cell.
#include "engine/random.h"
#include "levels/toolkit/carry/pic_puzzle.h"

namespace {

struct NineGridPuzzleController : BaseController {
  Ref<PicPuzzleBoard> board_ = Child("Pieces");

  Sequence Play() override {
    for (Ref<PicPuzzle> piece : board_.All<PicPuzzle>())
      if (piece->IsLoose()) Jiggle(piece);
    co_await board_->PlaceAll();
    co_await FinishAfter(0.5s);
  }

  static void Jiggle(Node piece) {
    float tilt = piece.LocalAngles().z;
    piece.LocalRotateTo({.z = tilt}, 0.5s).From({.z = tilt + float(Random::Int(-30, 30))});
  }
};
COMPONENT(NineGridPuzzleController);

}  // namespace
