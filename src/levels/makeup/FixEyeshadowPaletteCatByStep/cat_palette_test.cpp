// What the palette's play script can't tell.
#include "levels/makeup/FixEyeshadowPaletteCatByStep/cat_palette.h"

#include "foundation/edges.h"
#include "levels/toolkit/level_test.h"
#include "play/script.h"

namespace {

constexpr const char* name = "FixEyeshadowPaletteCatByStep";

struct CatPalette : InLevel {
  CatPalette() : InLevel(name) {}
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

TEST_F(CatPalette, TheTweezersStayUntilTheLastBlockLiesInItsBottle) {
  Press(finger = tweezers.Position()), Move(finger += Vec(0, 1));
  Node block = TakeBlock();
  while (blocks.ChildCount() > 0) {
    Frames(20), Lead(BottleOf(block));
    block = TakeBlock();  // while the one before is still falling
  }
  Lead(level.Child(block.NameContains("Pink") ? "Bottles/Blue" : "Bottles/Pink").Position()), Frames(120);
  EXPECT_EQ(block.Parent().Name(), "Grip") << "not into another colour's";
  EXPECT_FALSE(level.Child("PowderBrush").IsShown());

  Lead(BottleOf(block)), Frames(120);
  EXPECT_TRUE(level.Child("PowderBrush").IsShown());
}

TEST_F(CatPalette, ALumpThatIsLetGoAboveItsBottleFallsIn) {
  Press(finger = tweezers.Position()), Move(finger += Vec(0, 1));
  Node block = TakeBlock();
  Frames(20), Lead(tweezers.Position() + BottleOf(block) + Vec(0, 1.6) - block.Position()), Frames(2);
  EXPECT_EQ(block.Parent().Name(), "Grip") << "it may only pass by";
  Lift(), Frames(2);
  EXPECT_EQ(block.Parent().Name(), "Heap");
}

TEST_F(CatPalette, TheTweezersAreNotLostBelowTheScreen) {
  Press({0, 0}), Move({0, -5}), Move({0, -10}), Lift(), Frames(60);
  const Rect seen = WithSeenParts(tweezers);
  EXPECT_GT(seen.OverlapArea(MainCamera()->View()), seen.width * seen.height / 3);
}

// The other rules need the picture as it is drawn, so the level that has begun makes room for a new one.
struct CatPaletteWithChoice : InLevel {
  CatPaletteWithChoice() : InLevel(name) {
    level.Get<BaseController>().Remove();
    for (Node part : level.Children()) part.Destroy();
    level = stage.CreateFrom(name);
    level.Get<BaseController>().Remove();
    Frames(1);
    level.Add<FixEyeshadowPaletteCatController>()->Init();
    Frames(1);
  }
};

TEST_F(CatPaletteWithChoice, AWrongToolFliesHome) {
  Node shovel = level.Child("Shovel");
  const Vec home = shovel.Position();
  Press(home), Move({1, -2}), Move({0, -3});
  EXPECT_GT(Length(shovel.Position() - home), 3);
  Lift(), Frames(20);
  EXPECT_TRUE(level.Child("Wrong").IsShown());
  ExpectNear(shovel.Position(), home);
}

TEST_F(CatPaletteWithChoice, TheToolThatIsDueCanBeTakenFromAboveAnother) {
  Node tweezers = level.Child("Tweezers"), shovel = level.Child("Shovel");
  const Vec home = shovel.Position();
  Press(tweezers.Position()), Move(home), Move(home + Vec(0.1, 0)), Frames(20), Lift(), Frames(20);
  Press(home), Move({0, -3}), Move({0.1, -3}), Lift(), Frames(20);
  EXPECT_FALSE(level.Child("Wrong").IsShown());
  ExpectNear(shovel.Position(), home);
}

TEST_F(CatPaletteWithChoice, ASecondFingerTakesNoSecondTool) {
  Node shovel = level.Child("Shovel");
  const Vec home = shovel.Position();
  Press(level.Child("Tweezers").Position()), Move({-3, -3});
  Press(home, 1), Move({0, -3}, 1);
  ExpectNear(shovel.Position(), home);
}

TEST_F(CatPaletteWithChoice, TheSameMovesRepairIt) {
  play::Script script = play::ReadScriptOf(name);
  script.name.clear();
  play::Hand hand([] { Frames(1); });
  EXPECT_EQ(play::Play(script, hand), "");
}

}  // namespace
