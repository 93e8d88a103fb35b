#include "levels/toolkit/carry/pic_puzzle.h"

#include "engine/assets/package.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct PicPuzzles : OnStage {
  Ref<PicPuzzle> Piece(Vec lies, Vec place) {
    Ref<PicPuzzle> piece = AddNode("Piece", lies).Add<PicPuzzle>();
    piece->targetPos = place;
    return piece;
  }
  Sequence Begin() {
    Sequence placing = stage.Add<PicPuzzleBoard>()->PlaceAll();
    Frames(1);
    return placing;
  }
  void Drag(Node piece, Vec to) {
    Press(piece.Position());
    Move(to);
    Lift();
  }
};

TEST_F(PicPuzzles, DistantDropKeepsPieceTiltedAndCloseDropSnaps) {
  Ref<PicPuzzle> piece = Piece({-3, -3}, {0, 0});
  piece.SetLocalAngles({.z = 20});
  Sequence placing = Begin();
  Drag(piece, {0.66, 0});
  Frames(30);
  ExpectNear(piece.Position(), {0.66, 0});
  EXPECT_NEAR(piece.LocalAngles().z, 20, 0.01);
  EXPECT_FLOAT_EQ(piece.Scale().x, 1);

  Drag(piece, {-0.6, 0});
  Frames(30);
  Drag(piece, {3, 3});  // the piece is fixed in its place by now
  ExpectNear(piece.Position(), {0, 0});
  EXPECT_NEAR(piece.LocalAngles().z, 0, 0.01);
  EXPECT_FLOAT_EQ(piece.Scale().x, 1);
}

TEST_F(PicPuzzles, FingerPicksVisiblePieceNotAnotherOnesColliderCorner) {
  inside::OpenPackage("resources");
  const Node lower = Piece({}, {9, 9}), upper = Piece({}, {9, 9});
  for (Node round : {lower, upper}) round.SetSprite("Capybara/Tangerine"), round.Get<BoxCollider>()->SetSize({});
  const Vec size(lower.Bounds().width, lower.Bounds().height);
  upper.SetPosition(size * 0.65f);
  Sequence placing = Begin();
  Press(Vec(upper.Bounds().x, upper.Bounds().y) + size * 0.08f);
  EXPECT_EQ(stage.Get<PicPuzzleBoard>()->Held(), lower);
}

TEST_F(PicPuzzles, PlacingEndsOnlyWhenLastPieceHasSettled) {
  Ref<PicPuzzle> first = Piece({-3, -3}, {-2, 2}), second = Piece({3, -3}, {2, 2});
  second->moveDuration = 1s;
  Sequence placing = Begin();
  Drag(first, {-2.3, 2});
  Drag(second, {2.3, 2});
  Frames(40);
  EXPECT_TRUE(placing.IsRunning());
  Frames(30);
  EXPECT_FALSE(placing.IsRunning());
}

}  // namespace
