// Pieces that are dropped beside their places, swept up in passing, or let fall.
#include "levels/toolkit/level_test.h"

namespace {

struct Aim {
  std::string level, piece;
  float beside;  // as a share of half the piece's width
  bool fits;
};

struct PieceDrop : InLevel, testing::WithParamInterface<Aim> {
  PieceDrop() : InLevel(GetParam().level) {}
};

TEST_P(PieceDrop, ItFitsFromNearEnough) {
  const Aim& aim = GetParam();
  Node piece = level.Child("Pieces").Child(aim.piece);
  const Vec grip = piece.Position(), place = level.Child(aim.piece + "_MatchPos").Position();
  Press(grip), Frames(20);
  Move(grip + place - piece.Position() + Vec(aim.beside * piece.Bounds().width / 2, 0)), Lift(), Frames(30);
  EXPECT_EQ(Length(piece.Position() - place) < 0.01f, aim.fits);
  EXPECT_EQ(bool(piece.Get<PolygonCollider>()), !aim.fits);
}
INSTANTIATE_TEST_SUITE_P(Pie, PieceDrop,
                         testing::Values(Aim{"TreasureMap", "Lagoon", 0.4, true},
                                         Aim{"TreasureMap", "Lagoon", 0.6, false},
                                         Aim{"SketchPuzzle", "Flipper", 0.9, true},
                                         Aim{"SketchPuzzle", "Flipper", 1.1, false}),
                         [](const auto& one) { return one.param.level + (one.param.fits ? "Near" : "Far"); });

struct PieCrab : InLevel {
  PieCrab() : InLevel("Crab") {}
};

TEST_F(PieCrab, AnEmptyFingerTakesWhatItSlidesOnto) {
  Node shell = level.Child("Shell");
  const Vec lies = shell.Position();
  Press({0, 0}), Move({0, -1}), Move(lies), Move(lies + Vec(1, 0));
  ExpectNear(shell.Position(), lies + Vec(1, 2.5));
}

struct PieWood : InLevel {
  PieWood() : InLevel("Wood") { Frames(120); }
};

TEST_F(PieWood, AMissedBlockFallsAndStaysInSight) {
  Node cab = level.Child("Cab");
  Press(cab.Position()), Frames(10), Move({20, 10}), Frames(40);
  EXPECT_GT(cab.Position().y, 9);
  Lift(), Frames(180);
  EXPECT_LT(cab.Position().y, -3);
  EXPECT_LT(cab.Position().x, MainCamera()->View().width / 2 - 1);
}

}  // namespace
