// What the scripts of the turning tiles and the cover can't tell: hasty fingers, and how near is near enough.
#include "engine/geometry.h"
#include "levels/toolkit/level_test.h"

namespace {

struct TurningTiles : InLevel {
  TurningTiles() : InLevel("RotateJigsaw_Paris") {}
  Node Tile(int index) const { return level.Child("Root").Child(index); }
};

TEST_F(TurningTiles, NoTapIsLostWhileTheyTurnButNoneTakesThemPastTheirPlace) {
  EXPECT_LT(Length(Tile(0).Position() + Tile(15).Position()), 0.01);  // an even number of rows is centred, too
  for (int index : {0, 1, 2, 2, 3, 3}) Press(Tile(index).Position()), Lift(), Frames(6);
  Frames(40);
  for (int index = 0; float angle : {180, 270, 0, 270}) EXPECT_NEAR(Tile(index++).Angles().z, angle, 0.01);
}

TEST_F(TurningTiles, ADragTurnsATileTheWayTheFingerGoes) {
  struct {
    const char* name;
    Vec from, to;
    float angle;
  } const drags[] = {{"over the top to the right", {-0.3, 0.5}, {0.4, 0.5}, 0},
                     {"far beyond it, but by one quarter", {-0.3, 0.5}, {2, 0.5}, 270},
                     {"over the top to the left", {0.3, 0.5}, {-0.4, 0.5}, 0},
                     {"up the left side", {-0.5, -0.3}, {-0.5, 0.5}, 270},
                     {"through the middle, as a tap", {-0.5, 0}, {0.5, 0}, 0},
                     {"a finger that trembles, as a tap", {-0.3, 0.5}, {-0.25, 0.5}, 90}};
  for (const auto& drag : drags) {
    const Vec middle = Tile(0).Position();
    Press(middle + drag.from), Frames(2);
    for (float share : {0.25f, 0.5f, 0.75f, 1.f}) Move(middle + drag.from + (drag.to - drag.from) * share);
    Lift(), Frames(40);
    EXPECT_NEAR(AngleBetween(Tile(0).Angles(), {0, 0, drag.angle}), 0, 0.01) << drag.name;
  }
  Press(Tile(0).Position() + Vec(-0.3, 0.5)), Flick(Tile(0).Position() + Vec(0.5, 0.5)), Frames(40);
  EXPECT_NEAR(AngleBetween(Tile(0).Angles(), {}), 0, 0.01) << "a flick";
}

struct TurningHexagons : InLevel {
  TurningHexagons() : InLevel("MermaidHexPuzzle") {}
};

TEST_F(TurningHexagons, AStepTooFarIsTakenBackByADrag) {
  Node piece = level.Child("Pieces/A1");
  const Vec left = piece.Position() + Vec(-0.4, 0.6), right = left + Vec(0.8, 0);
  for (auto [from, to, angle] :
       {std::tuple(right, right, 0), {right, left, 60}, {left, right, 0}, {left, right, 300}}) {
    Press(from), Frames(4), Move(to), Lift(), Frames(30);
    EXPECT_NEAR(AngleBetween(piece.Angles(), {0, 0, angle}), 0, 0.01);
  }
}

struct TurningCover : InLevel {
  TurningCover() : InLevel("RotateCover") {}
  void TurnTo(float angle) {  // from far enough away to be a swipe
    const Vec start(3, 0);
    const float way = angle - level.Child("Cover").Angles().z;
    Press(start), Move({0, 3}), Move(TurnedAbout(start, {}, {0, 0, 1}, way)), Lift();
    Frames(200);
  }
};

TEST_F(TurningCover, ItSettlesWithinTenDegrees) {
  TurnTo(10.1);
  EXPECT_FALSE(play::IsWon());
  TurnTo(-9.9);
  EXPECT_TRUE(Soon(play::IsWon));
}

}  // namespace
