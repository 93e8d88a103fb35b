// Tests the tweezers with moves that the level's play script doesn't make.
#include "foundation/edges.h"
#include "levels/toolkit/level_test.h"

namespace {

struct CatPalette : InLevel {
  CatPalette() : InLevel("FixEyeshadowPaletteCatByStep") {}
  Node tweezers = level.Child("Tweezers"), blocks = level.Child("Blocks");
  Vec finger;

  void Lead(Vec place) { Move(finger += (place - tweezers.Position()) / GameData::toolMoveXSpeed); }
  Node TakeBlock() {
    Lead(blocks.Child(0).Position() + Vec(0.01, 0));
    return tweezers.Child("Grip").Child(0);
  }
  Vec BottleOf(Node block) const {
    return level.Child("Bottles/" + block.Name().substr(0, block.Name().size() - 1)).Position();
  }
};

TEST_F(CatPalette, TweezersStayUntilLastBlockIsInItsBottle) {
  Press(finger = tweezers.Position()), Move(finger += Vec(0, 1));
  Node block = TakeBlock();
  for (int left = blocks.ChildCount(); left > 0; left--) {
    Frames(20), Lead(BottleOf(block));
    block = TakeBlock();  // the previous block is still falling
  }
  Lead(level.Child(block.NameContains("Pink") ? "Bottles/Blue" : "Bottles/Pink").Position()), Frames(120);
  EXPECT_EQ(block.Parent().Name(), "Grip") << "a block must not fall into another colour's bottle";
  EXPECT_FALSE(level.Child("PowderBrush").IsShown());

  Lead(BottleOf(block)), Frames(120);
  EXPECT_TRUE(level.Child("PowderBrush").IsShown());
}

TEST_F(CatPalette, BlockReleasedAboveItsBottleFallsIn) {
  Press(finger = tweezers.Position()), Move(finger += Vec(0, 1));
  Node block = TakeBlock();
  Frames(20), Lead(tweezers.Position() + BottleOf(block) + Vec(0, 1.6) - block.Position()), Frames(2);
  EXPECT_EQ(block.Parent().Name(), "Grip") << "a block that is still held must not fall";
  Lift(), Frames(2);
  EXPECT_EQ(block.Parent().Name(), "Heap");
}

TEST_F(CatPalette, TweezersCannotBeLostBelowScreen) {
  Press({0, 0}), Move({0, -5}), Move({0, -10}), Lift(), Frames(60);
  const Rect seen = WithSeenParts(tweezers);
  EXPECT_GT(seen.OverlapArea(MainCamera()->View()), seen.width * seen.height / 3);
}

}  // namespace
