// Tests what play scripts can't check about the rotating tiles and the cover: quick taps, and the tolerance of the
// final angle.
#include "engine/geometry.h"
#include "levels/toolkit/level_test.h"

namespace {

struct TurningTiles : InLevel {
  TurningTiles() : InLevel("RotateJigsaw_Paris") {}
  Node Tile(int index) const { return level.Child("Root").Child(index); }
};

TEST_F(TurningTiles, TilesAreCentredEvenWithAnEvenNumberOfRows) {
  EXPECT_LT(Length(Tile(0).Position() + Tile(15).Position()), 0.01);
}

TEST_F(TurningTiles, QuickTapsRotateTilesOneAfterAnother) {
  for (int index : {0, 1, 1}) Press(Tile(index).Position()), Lift();
  Frames(5);
  EXPECT_NEAR(Tile(1).Angles().z, 180, 0.01);
  Frames(60);
  EXPECT_NEAR(Tile(0).Angles().z, 180, 0.01);
  EXPECT_NEAR(AngleBetween(Tile(1).Angles(), {}), 0, 0.01);
}

struct TurningHexagons : InLevel {
  TurningHexagons() : InLevel("MermaidHexPuzzle") {}
};

TEST_F(TurningHexagons, QuickTapsRotateHexagonsOneAfterAnother) {
  const Node first = level.Child("Pieces/A1"), second = level.Child("Pieces/A2");
  for (Node piece : {first, second}) Press(piece.Position()), Lift();
  EXPECT_NEAR(second.Angles().z, 300, 0.01);
  Frames(50);
  for (Node piece : {first, second}) EXPECT_NEAR(AngleBetween(piece.Angles(), {}), 0, 0.01);
}

struct TurningCover : InLevel {
  TurningCover() : InLevel("RotateCover") {}
  void TurnTo(float angle) {  // begins far enough from the centre to count as a swipe
    const Vec start(3, 0);
    const float way = angle - level.Child("Cover").Angles().z;
    Press(start), Move({0, 3}), Move(TurnedAbout(start, {}, {0, 0, 1}, way)), Lift();
    Frames(200);
  }
};

TEST_F(TurningCover, CoverSnapsWithinTenDegrees) {
  TurnTo(10.1);
  EXPECT_FALSE(play::IsWon());
  TurnTo(-9.9);
  EXPECT_TRUE(Soon(play::IsWon));
}

}  // namespace
