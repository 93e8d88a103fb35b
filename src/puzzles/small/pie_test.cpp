// Pieces that are dropped beside their places, picked up by a finger that slides onto them, or left to fall.
#include "levels/toolkit/carry/pic_puzzle.h"
#include "levels/toolkit/level_test.h"

namespace {

// Plays picture puzzles through simulated touches and checks where the pieces come to rest.
// Fixtures derived from InLevel load a level by name; the tests press, move and lift a finger, let
// some frames pass, then read the scene. A piece hangs above the finger that carries it, so tests
// that need an exact drop correct the finger's target by that height. A piece that has found its
// place loses its collider, which serves as the second sign of a match beside its position.
struct Aim {
  std::string level, piece;
  float beside;  // distance from its place, as a fraction of half the piece's longer side
  bool fits;
};

struct PieceDrop : InLevel, testing::WithParamInterface<Aim> {
  PieceDrop() : InLevel(GetParam().level) {}
};

TEST_P(PieceDrop, PieceSnapsWhenDroppedNearItsPlace) {
  const Aim& aim = GetParam();
  Node piece = level.Child("Pieces").Child(aim.piece);
  // Both are read before the press, because picking the piece up moves it.
  const Vec grip = piece.Position(), place = level.Child(aim.piece + "_MatchPos").Position();
  const Rect size = piece.Bounds();
  Press(grip), Frames(20);
  // The piece's position is read again here, after the lift. If it was gripped at (0, 0), now
  // hangs at (0, 2.5) and belongs at (3, 4), the finger goes to (3, 1.5). A piece 2 wide and 1
  // high with `beside` 0.4 then lands 0.4 to the right of its place.
  Move(grip + place - piece.Position() + Vec(aim.beside * std::max(size.width, size.height) / 2, 0)), Lift(),
      Frames(30);
  EXPECT_EQ(Length(piece.Position() - place) < 0.01f, aim.fits);
  EXPECT_EQ(bool(piece.Get<PolygonCollider>()), !aim.fits);
}
// Each level has one drop on either side of its limit. The generated names stay unique because a
// level has just one near and one far case.
INSTANTIATE_TEST_SUITE_P(Pie, PieceDrop,
                         testing::Values(Aim{"TreasureMap", "Lagoon", 0.4, true},
                                         Aim{"TreasureMap", "Lagoon", 0.6, false},
                                         Aim{"SketchPuzzle", "Flipper", 0.9, true},
                                         Aim{"SketchPuzzle", "Flipper", 1.1, false}),
                         [](const auto& one) { return one.param.level + (one.param.fits ? "Near" : "Far"); });

struct StrangePlace : InLevel, testing::WithParamInterface<const char*> {
  // GetParam() is evaluated only if no name is passed, so a fixture without a parameter can derive
  // from this one by naming its level.
  explicit StrangePlace(const char* name = GetParam()) : InLevel(name) {
    Frames(60);
    // `pieces` was filled before the constructor's body ran. Pieces without a collider are dropped
    // from it, as a touch can't hit them.
    std::erase_if(pieces, [](Node piece) { return !piece.Get<Collider>(); });
  }
  std::vector<Node> pieces = level.Child("Pieces").Children();

  // A piece with its own PicPuzzle keeps its target in its parent's coordinates; for the others, a
  // marker node shows the place.
  Vec PlaceOf(Node piece) const {
    if (Ref<PicPuzzle> own = piece.Get<PicPuzzle>()) return piece.Parent().ToWorld(own->targetPos);
    return level.Child(piece.Name() + "_MatchPos").Position();
  }
  void Lay(Node piece, Vec place) {
    const Vec grip = piece.Position();
    Press(grip), Frames(20);
    // The 70 frames leave time for a snap or for the flight back.
    Move(grip + place - piece.Position()), Lift(), Frames(70);
  }
};

TEST_P(StrangePlace, PieceReturnsFromWrongPlaceButStaysOnFreeGround) {
  const Node first = pieces[0], second = pieces[1];
  const Vec heap = first.Position(), aside = heap + Vec(0, 0.4);
  Lay(first, PlaceOf(second) + Vec(0.3, 0.3));
  ExpectNear(first.Position(), heap);
  Lay(second, PlaceOf(second));
  ExpectNear(second.Position(), PlaceOf(second));
  Lay(first, aside);
  ExpectNear(first.Position(), aside);
  // The piece now returns to `aside`, not to the heap: a drop on free ground becomes the new place
  // to return to.
  Lay(first, PlaceOf(second));
  ExpectNear(first.Position(), aside);
}
INSTANTIATE_TEST_SUITE_P(Pie, StrangePlace,
                         testing::Values("TreasureMap", "RoomPuzzle", "NineGridPuzzle", "SketchPuzzle"),
                         [](const auto& level) { return level.param; });

struct PieMap : StrangePlace {
  PieMap() : StrangePlace("TreasureMap") {}
};

TEST_F(PieMap, LastPieceShakesWhenSlightlyMisplaced) {
  for (Node piece : pieces)
    if (piece != pieces[0]) Lay(piece, PlaceOf(piece));
  // 0.3 of the width is 0.6 of half the width, too far to snap but close enough to look right.
  const Vec near = PlaceOf(pieces[0]) + Vec(0.3 * pieces[0].Bounds().width, 0);
  Lay(pieces[0], near);
  // The piece must first lie still where it was dropped. Otherwise a late snap would pass for the
  // shaking.
  ExpectNear(pieces[0].Position(), near);
  EXPECT_TRUE(Soon([&] { return pieces[0].Position() != near; }));
}

struct PieceByFinger : InLevel, testing::WithParamInterface<const char*> {
  PieceByFinger() : InLevel(GetParam()) { Frames(120); }
};

TEST_P(PieceByFinger, PieceSnapsWhenFingerIsAtItsPlace) {
  for (Node piece : level.Child("Pieces").Children()) {
    if (!piece.Get<PolygonCollider>()) continue;
    // The target is the place itself, without the correction for the lift that the drops above
    // make.
    LayByFinger(piece, level.Child(piece.Name() + "_MatchPos").Position());
    EXPECT_FALSE(piece.Get<PolygonCollider>()) << piece.Name();
  }
}
INSTANTIATE_TEST_SUITE_P(Pie, PieceByFinger, testing::Values("TreasureMap", "Crab", "Lollipop"),
                         [](const auto& level) { return level.param; });

struct LiftedPiece : InLevel, testing::WithParamInterface<std::pair<const char*, float>> {
  LiftedPiece() : InLevel(GetParam().first) {}
};

TEST_P(LiftedPiece, HangsAboveTheFinger) {
  const Node piece = level.Child("Pieces").Child(0);
  const Vec lies = piece.Position();
  Press(lies), Frames(20);
  ExpectNear(piece.Position(), lies + Vec(0, GetParam().second));
}
INSTANTIATE_TEST_SUITE_P(Pie, LiftedPiece, testing::Values(std::pair("Crab", 2.5f), std::pair("Waffles", 1.5f)),
                         [](const auto& one) { return one.param.first; });

struct PieCrab : InLevel {
  PieCrab() : InLevel("Crab") {}
};

TEST_F(PieCrab, EmptyFingerPicksUpPieceItSlidesOnto) {
  Node shell = level.Child("Shell");
  const Vec lies = shell.Position();
  // The press hits no piece. The last step to the right shows that the shell is carried along, at
  // the same 2.5 above the finger as in LiftedPiece.
  Press({0, 0}), Move({0, -1}), Move(lies), Move(lies + Vec(1, 0));
  ExpectNear(shell.Position(), lies + Vec(1, 2.5));
}

struct PieWood : InLevel {
  PieWood() : InLevel("Wood") { Frames(120); }
};

TEST_F(PieWood, BlockDroppedElsewhereFallsAndStaysOnScreen) {
  Node cab = level.Child("Cab");
  Press(cab.Position()), Frames(10), Move({20, 10}), Frames(40);
  EXPECT_GT(cab.Position().y, 9);
  Lift(), Frames(180);
  EXPECT_LT(cab.Position().y, -3);
  // The finger went to x = 20, yet the block must end at least 1 inside the right edge.
  EXPECT_LT(cab.Position().x, MainCamera()->View().width / 2 - 1);
}

TEST_F(PieWood, ADroppedBlockTipsOffItsCorner) {
  constexpr float tilt = 14;  // angle at which the player drops the piece
  Node funnel = level.Child("Funnel");
  Press(funnel.Position()), Frames(10), Move({0, 0}), Frames(10), Lift(), Frames(180);
  // A difference near 0 would mean that the block still balances as it was dropped. The remainder
  // makes full turns harmless: at 359 degrees the difference is 345, which becomes -15 and passes.
  EXPECT_GT(std::abs(std::remainder(funnel.Angles().z - tilt, 360.f)), 5);
}

}  // namespace
