// Cases that the play scripts don't cover: half a pull, a trembling tap, the ends of the scene, and how to lose.
#include "data/global.h"
#include "levels/toolkit/level_test.h"
#include "puzzles/small/picking/picking_drag.h"

namespace {

// Reads the state of a level from its scene. Items are counted by their colliders, because a
// picked item loses its collider when it starts to fly, long before its node is destroyed.
struct PickingLevel : InLevel {
  using InLevel::InLevel;
  Node items = level.Child("Items");

  std::string Wanted() const { return level.Child("Icons/Picture").Child(0).Name(); }
  int ItemsLeft() const { return items.All<BoxCollider>().size(); }
  static bool IsLost() { return bool(ViewController::FindView("GameFailedView")); }
};

struct MushroomBank : PickingLevel {
  MushroomBank() : PickingLevel("PickingMushrooms") {}

  // Leaves the finger down, so a test can look at the mushroom before the release. The camera's
  // size is half the height of its view: with a size of 10 and a screen 2000 pixels high, 100
  // pixels are 1 unit.
  void Pull(const std::string& name, float pixels) {
    const Vec grip = items.Child(name).Bounds().Centre();
    Press(grip), Move(grip + Vec(0, pixels * 2 * MainCamera()->Size() / Screen().height)), Frames(2);
  }
};

TEST_F(MushroomBank, HalfPullSpringsBackAndFullPullPicksBeforeRelease) {
  const Node first = items.Child("Mushroom27");
  // 190 of 200 pixels give a pull of 0.95 and a height of 1.285, just short of a pick.
  Pull("Mushroom27", 190);
  EXPECT_GT(first.Scale().y, 1.25);
  Lift(), Frames(30);
  EXPECT_FLOAT_EQ(first.Scale().y, 1);
  EXPECT_EQ(Wanted(), "Mushroom27");
  Pull("Mushroom27", 210), Frames(60);
  EXPECT_FALSE(first);
  EXPECT_TRUE(level.Child("Basket/Contents/Mushroom27").IsShown());
  // Mushroom27 was swapped with the first of the sorted names, so the second name follows it.
  EXPECT_EQ(Wanted(), "Mushroom02");
}

TEST_F(MushroomBank, WrongMushroomIsNeverRequestedAndThirdMistakeEndsPicking) {
  auto pick = [this](const std::string& name) { Pull(name, 250), Lift(); };
  pick("Mushroom02"), Frames(60);
  EXPECT_EQ(Wanted(), "Mushroom27");
  pick("Mushroom27"), Frames(60);
  // Mushroom02 was picked by mistake and left the targets, so the card skips it.
  EXPECT_EQ(Wanted(), "Mushroom03");
  // With Mushroom02, the first two make three mistakes. Touch is then disabled, so pulling
  // Mushroom03 does nothing, and four of the thirty are gone.
  pick("Mushroom10"), pick("Mushroom11"), pick("Mushroom03"), Frames(60);
  EXPECT_TRUE(IsLost());
  EXPECT_EQ(ItemsLeft(), 26);
}

struct MushroomForest : PickingLevel {
  MushroomForest() : PickingLevel("PickingMushroomsHard") {}
  Node wide = level.Child("Wide");

  // A way of 0 makes a tap, a longer one a swipe.
  void Stroke(Vec from, float way) { Press(from), Move(from + Vec(way, 0)), Frames(2), Lift(), Frames(2); }
  // Takes the first unwanted item within 3 units of the middle, where the finger can reach it
  // without scrolling.
  void PickAWrongOne() {
    for (Node item : items.All<BoxCollider>())
      if (const Vec place = item.Bounds().Centre(); item.Name() != Wanted() && std::abs(place.x) < 3)
        return Stroke(place, 0), Frames(60);
  }
};

TEST_F(MushroomForest, SceneScrollsOnlyAfterFirstPickAndNotPastItsEnd) {
  const Vec first = items.Child("Mushroom03").Bounds().Centre();
  Stroke(first, 2);
  EXPECT_EQ(ItemsLeft(), 50);
  EXPECT_EQ(wide.Position().x, 0);
  Stroke(first, 0);
  EXPECT_EQ(ItemsLeft(), 49);
  // Four strokes of 6 units ask for more than the scene has, so the clamp to MaxX stops it with
  // RightEnd at the screen's edge.
  for (int i = 0; i < 4; i++) Stroke({3, 0}, -6);
  EXPECT_NEAR(level.Child("RightEnd").Position().x, MainCamera()->View().width / 2, 0.01);
  EXPECT_EQ(ItemsLeft(), 49);
}

TEST_F(MushroomForest, FirstTapMaySlip) {
  Stroke(items.Child("Mushroom03").Bounds().Centre(), Pixels(60, 0).x);
  EXPECT_EQ(ItemsLeft(), 49);
}

TEST_F(MushroomForest, TremblingTapPicksAndScrollingDoesNot) {
  // The first pick allows scrolling, and a wrong one leaves Mushroom03 in place for the strokes
  // below.
  PickAWrongOne();
  const Node wanted = items.Child("Mushroom03");
  Stroke(wanted.Bounds().Centre(), Pixels(30, 0).x);
  EXPECT_EQ(ItemsLeft(), 49);
  Press(wanted.Bounds().Centre()), Move(level.Child("Basket").Bounds().Centre()), Lift();
  EXPECT_EQ(ItemsLeft(), 49);
  Stroke(wanted.Bounds().Centre(), Pixels(4, 0).x);
  EXPECT_EQ(ItemsLeft(), 48);
}

TEST_F(MushroomForest, DragCallbacksWorkWhileDraggingIsDisabled) {
  PickAWrongOne();
  Ref<PickingDragScript> drag = wide.Get<PickingDragScript>();
  drag->SetTouchDownAndTouchUpCallback(Tell("down "), Tell("up "));
  drag->DisableTouch();
  Stroke({0, -8}, 2);
  EXPECT_EQ(wide.Position().x, 0);
  // Unload also dismisses the touch input, so the second stroke records nothing.
  drag->Unload();
  Stroke({0, -8}, 2);
  EXPECT_EQ(recorded, "down up ");
}

struct WithPicks : testing::WithParamInterface<int> {
  WithPicks() { Global::SetRemoteConfig({.PickMushroomHardTargetNum = GetParam()}); }
  ~WithPicks() override { Global::SetRemoteConfig({}); }
};
// The order of the bases matters: WithPicks sets the number of picks before MushroomForest loads
// the level, whose Init reads it to lay out the boxes.
struct MushroomPicks : WithPicks, MushroomForest {};

TEST_P(MushroomPicks, LevelIsLostIfNoPickWasRight) {
  for (int i = 0; i < GetParam(); i++) {
    // Checked before each pick, so the level may not end while a box is still empty.
    EXPECT_FALSE(IsLost() || IsWonNow());
    PickAWrongOne();
  }
  Frames(120);
  EXPECT_TRUE(IsLost());
}

TEST_P(MushroomPicks, OneRightPickWins) {
  // All picks but the last are wrong, yet a single right one is enough to win.
  for (int i = 1; i < GetParam(); i++) PickAWrongOne();
  Stroke(items.Child("Mushroom03").Bounds().Centre(), 0), Frames(60);
  EXPECT_TRUE(IsWonNow());
}
INSTANTIATE_TEST_SUITE_P(Picking, MushroomPicks, testing::Values(2, 3, 5));

TEST_F(MushroomBank, RestingFingerPicksNothing) {
  const Node mushroom = items.Child("Mushroom27");
  // 70 frames exceed the one second that a tap may last, while the 20 frames below stay under it.
  Press(mushroom.Bounds().Centre()), Frames(70), Lift(), Frames(60);
  EXPECT_TRUE(mushroom);
  Press(mushroom.Bounds().Centre()), Frames(20), Lift(), Frames(60);
  EXPECT_FALSE(mushroom);
}

}  // namespace
