// What the palette's play script can't tell.
#include "levels/makeup/FixEyeshadowPaletteCatByStep/cat_palette.h"

#include "levels/toolkit/level_test.h"
#include "play/script.h"

namespace {

constexpr const char* name = "FixEyeshadowPaletteCatByStep";

struct CatPalette : InLevel {
  CatPalette() : InLevel(name) {}
  Node tweezers = level.Child("Tweezers"), blocks = level.Child("Blocks");

  // Whatever it is taken by, its head comes right above the finger.
  void Lead(Vec place) {
    const Vec finger = place - Vec(0, 0.6);
    for (int steps = 0; steps < 30; steps++) Move(finger + Vec(0.02 * (steps % 2), 0)), Frames(1);
  }
  Node Held() const { return tweezers.Child("Grip").Child(0); }
};

TEST_F(CatPalette, EachBlockGetsIntoItsOwnBottleAndTheLastTwoByThemselves) {
  const Node bottles = level.Child("Bottles"), wrong = bottles.Child("Purple"), brush = level.Child("PowderBrush");
  Press(tweezers.Position());
  for (int taken = 0; taken < 3; taken++) {
    Lead(blocks.Child(0).Position()), Frames(120);
    ASSERT_TRUE(Held()) << "it stays in the tweezers";
    EXPECT_FALSE(brush.IsShown());
    Lead(wrong.Position());
  }
  Lift(), Frames(75);
  for (Node bottle : bottles.Children()) {
    const Node heap = bottle.Child("Heap");
    ASSERT_EQ(heap.ChildCount(), 1) << bottle.Name();
    EXPECT_TRUE(heap.Child(0).NameContains(bottle.Name()));
  }
  Frames(60);
  EXPECT_TRUE(brush.IsShown());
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
