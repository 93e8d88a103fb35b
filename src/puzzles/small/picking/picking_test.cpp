// What the scripts can't tell: half a pull, a trembling tap, the ends of the scroll, and who loses.
#include "data/global.h"
#include "levels/toolkit/level_test.h"
#include "puzzles/small/picking/picking_drag.h"

namespace {

struct PickingLevel : InLevel {
  using InLevel::InLevel;
  Node items = level.Child("Items");

  std::string Wanted() const { return level.Child("Icons/Picture").Child(0).Name(); }
  int ItemsLeft() const { return items.All<BoxCollider>().size(); }
  void Tap(Vec place) { Press(place), Lift(), Frames(2); }
  void Stroke(Vec from, float way) { Press(from), Move(from + Vec(way, 0)), Frames(2), Lift(), Frames(2); }
  static bool IsLost() { return bool(ViewController::FindView("GameFailedView")); }
};

struct MushroomBank : PickingLevel {
  MushroomBank() : PickingLevel("PickingMushrooms") {}

  void Pull(const std::string& name, float pixels) {
    const Vec grip = items.Child(name).Bounds().Centre();
    Press(grip), Move(grip + Vec(0, pixels * 2 * MainCamera()->Size() / Screen().height)), Frames(2);
  }
};

TEST_F(MushroomBank, HalfAPullSpringsBackAndAWholeOneNeedsNoLifting) {
  const Node first = items.Child("Mushroom27");
  Pull("Mushroom27", 190);
  EXPECT_GT(first.Scale().y, 1.25);
  Lift(), Frames(30);
  EXPECT_FLOAT_EQ(first.Scale().y, 1);
  EXPECT_EQ(Wanted(), "Mushroom27");
  Pull("Mushroom27", 210), Frames(60);
  EXPECT_FALSE(first);
  EXPECT_FALSE(items.Child("Mushroom05")) << "its twin comes along";
  EXPECT_EQ(level.Child("Seats").ChildCount(), 1) << "a ladybird sat below";
  EXPECT_EQ(Wanted(), "Mushroom02");
}

TEST_F(MushroomBank, AWrongOneShakesTwiceThenItIsTakenAndNeverWantedAndAfterThreeNothingIsPicked) {
  auto pick = [this](const std::string& name) { Pull(name, 250), Lift(); };
  auto insist = [&](const std::string& name) { pick(name), pick(name), pick(name); };
  const Node wrong = items.Child("Mushroom02");
  pick("Mushroom02"), pick("Mushroom02"), Frames(60);
  EXPECT_FLOAT_EQ(wrong.Scale().y, 1);
  EXPECT_EQ(ItemsLeft(), 30);
  pick("Mushroom02"), Frames(60);
  EXPECT_EQ(Wanted(), "Mushroom27");
  pick("Mushroom27"), Frames(60);
  EXPECT_EQ(Wanted(), "Mushroom03");
  insist("Mushroom10"), insist("Mushroom11"), pick("Mushroom03"), Frames(60);
  EXPECT_TRUE(IsLost());
  EXPECT_EQ(ItemsLeft(), 25);
}

TEST_F(MushroomBank, TheWantedOneStirsWhenItIsSoughtForLong) {
  const Node wanted = items.Child("Mushroom27");
  const float x = wanted.Position().x;
  float farthest = 0;
  for (int frame = 0; frame < 5 * 60; frame++) {
    Frames(1);
    farthest = std::max(farthest, std::abs(wanted.Position().x - x));
    if (frame == 3 * 60) EXPECT_EQ(farthest, 0);
  }
  EXPECT_GT(farthest, 0.02);
}

struct MushroomForest : PickingLevel {
  MushroomForest() : PickingLevel("PickingMushroomsHard") {}
  Node wide = level.Child("Wide");

  void PickAWrongOne() {
    for (Node item : items.All<BoxCollider>())
      if (const Vec place = item.Bounds().Centre(); item.Name() != Wanted() && std::abs(place.x) < 3)
        return Insist(place);
  }
  void Insist(Vec place) { Tap(place), Tap(place), Tap(place), Frames(60); }
};

TEST_F(MushroomForest, ItScrollsOnlyAfterTheFirstPickAndNeverPastItsEnd) {
  Stroke(items.Child("Mushroom03").Bounds().Centre(), 2);
  EXPECT_EQ(ItemsLeft(), 49);
  EXPECT_EQ(wide.Position().x, 0);
  for (int i = 0; i < 4; i++) Stroke({3, 0}, -6);
  Frames(30);
  EXPECT_NEAR(level.Child("RightEnd").Position().x, MainCamera()->View().width / 2, 0.01);
  EXPECT_EQ(ItemsLeft(), 49);
}

TEST_F(MushroomForest, ATapThatTremblesPicksAndAScrollDoesNot) {
  PickAWrongOne();
  const Node wanted = items.Child("Mushroom03");
  Stroke(wanted.Bounds().Centre(), Pixels(30, 0).x);
  EXPECT_EQ(ItemsLeft(), 49);
  Stroke(wanted.Bounds().Centre(), Pixels(4, 0).x);
  EXPECT_EQ(ItemsLeft(), 48);
}

TEST_F(MushroomForest, ALevelMayHearOfTheFingerWhileItsMovesDoNotCount) {
  PickAWrongOne();
  Ref<PickingDragScript> drag = wide.Get<PickingDragScript>();
  drag->SetTouchDownAndTouchUpCallback(Tell("down "), Tell("up "));
  drag->DisableTouch();
  Frames(60);
  const float x = wide.Position().x;
  Stroke({0, -8}, 2);
  EXPECT_EQ(wide.Position().x, x);
  drag->Unload();
  Stroke({0, -8}, 2);
  EXPECT_EQ(told, "down up ");
}

TEST_F(MushroomForest, AWrongOneIsCrossedOutForAMomentAndTakenOnlyAtTheThirdTryInARow) {
  auto centre = [this](const char* name) { return items.Child(name).Bounds().Centre(); };
  auto tryWrong = [&](const char* name) { Tap(centre(name)), Frames(80); };
  for (const char* name : {"Mushroom44", "Mushroom44", "Mushroom59", "Mushroom44", "Mushroom44"}) {
    Tap(centre(name)), Frames(40);
    EXPECT_TRUE(items.Child("Cross").IsShown());
    Frames(40);
    EXPECT_FALSE(items.Child("Cross"));
  }
  Tap(centre("Mushroom03")), Frames(100);
  EXPECT_EQ(ItemsLeft(), 49);
  const char* wrong = Wanted() == "Mushroom44" ? "Mushroom59" : "Mushroom44";
  tryWrong(wrong), tryWrong(wrong);
  EXPECT_EQ(ItemsLeft(), 49) << "a find lies between";
  tryWrong(wrong);
  EXPECT_EQ(ItemsLeft(), 48);
  EXPECT_TRUE(level.Child("Boxes").Child(1).Child("Wrong").IsShown());
}

TEST_F(MushroomForest, NoHandShowsHowToScrollWhenItIsWon) {
  for (int picks = 0; picks < 5; picks++) {
    const float x = items.Child(Wanted()).Bounds().Centre().x;
    if (std::abs(x) > 4) Stroke({x > 0 ? 3.f : -3.f, -8}, -x);
    Tap(items.Child(Wanted()).Bounds().Centre()), Frames(60);
  }
  Frames(280);
  EXPECT_TRUE(IsWonNow());
  for (int frame = 0; frame < 300; frame++) {
    Frames(1);
    ASSERT_FALSE(level && level.Child("Hand"));
  }
}

TEST_F(MushroomForest, OneRightPickWins) {
  for (int i = 0; i < 4; i++) PickAWrongOne();
  Stroke(items.Child("Mushroom03").Bounds().Centre(), 0), Frames(340);
  EXPECT_TRUE(IsWonNow());
}

struct Beach : PickingLevel {
  Beach() : PickingLevel("PickingShells") {}
};

TEST_F(Beach, AShellMayBeDrawnIntoTheBucketAndAScrollThatEndsThereTakesNone) {
  const Vec bucket = level.Child("Basket").Bounds().Centre();
  const int all = ItemsLeft();
  auto draw = [&](const char* shell, Vec to) {
    Press(items.Child(shell).Bounds().Centre()), Move(to), Frames(2), Lift(), Frames(2);
  };
  for (int times = 0; times < 3; times++) draw("RedMurex", bucket);  // it may be a wrong one
  EXPECT_EQ(ItemsLeft(), all - 1);
  Press(bucket + Vec(5, 1.5)), Move(bucket), Frames(2), Lift(), Frames(2);
  EXPECT_EQ(ItemsLeft(), all - 1);
}

struct WideLevel : PickingLevel, testing::WithParamInterface<const char*> {
  static constexpr int searchTime = 12 * 60;  // frames
  WideLevel() : PickingLevel(GetParam()) {}
};

TEST_P(WideLevel, ShowsTheFirstThreeThenItsEdgeAndThenAHandThatScrolls) {
  auto wanted = [this] { return items.Child(Wanted()).Bounds().Centre(); };
  for (int picks = 0; picks < 3; picks++) {
    EXPECT_LT(std::abs(wanted().x), MainCamera()->View().width / 2) << picks;
    Tap(wanted()), Frames(100);
    EXPECT_LT(level.Child("Wide").Position().x, 0);
    EXPECT_FALSE(level.Child("Hand"));
  }
  Frames(searchTime);
  EXPECT_TRUE(level.Child("Hand"));
  Press({0, -8}), Lift();
  EXPECT_FALSE(level.Child("Hand"));
}

TEST_P(WideLevel, AnArrowPointsToWhatIsOutOfSightAndATapOnItGoesThere) {
  const Node arrow = level.Child("Arrow");
  for (int picks = 0; picks < 3; picks++) {
    EXPECT_FALSE(arrow.IsShown());
    Tap(items.Child(Wanted()).Bounds().Centre()), Frames(100);
  }
  EXPECT_FALSE(arrow.IsShown()) << "the player may search";
  Frames(searchTime);
  ASSERT_TRUE(arrow.IsShown());
  EXPECT_GT(arrow.Position().x * items.Child(Wanted()).Bounds().Centre().x, 0);
  Tap(arrow.Position()), Frames(70);
  EXPECT_FALSE(arrow.IsShown());
  EXPECT_LT(std::abs(items.Child(Wanted()).Bounds().Centre().x), MainCamera()->View().width / 2);
}

TEST_P(WideLevel, ASwipeInVainAtAnEndBouncesAndBringsTheArrow) {
  const Node wide = level.Child("Wide"), arrow = level.Child("Arrow");
  for (int picks = 0; picks < 3; picks++) Tap(items.Child(Wanted()).Bounds().Centre()), Frames(100);
  const float side = items.Child(Wanted()).Bounds().Centre().x > 0 ? 1 : -1;  // so go to the other end
  Stroke({-4 * side, -8}, 100 * side), Frames(30);
  const float end = wide.Position().x;
  EXPECT_FALSE(arrow.IsShown());
  Stroke({-4 * side, -8}, 2 * side), Frames(6);
  EXPECT_LT(std::abs(wide.Position().x), std::abs(end));
  EXPECT_TRUE(arrow.IsShown());
  Frames(30);
  EXPECT_NEAR(wide.Position().x, end, 0.001);
}
INSTANTIATE_TEST_SUITE_P(Picking, WideLevel, testing::Values("PickingMushroomsHard", "PickingShells"));

struct WithPicks : testing::WithParamInterface<int> {
  WithPicks() { Global::SetRemoteConfig({.PickMushroomHardTargetNum = GetParam()}); }
  ~WithPicks() override { Global::SetRemoteConfig({}); }
};
struct MushroomPicks : WithPicks, MushroomForest {};

TEST_P(MushroomPicks, TheLastPickEndsItAndWhoHasThreeOrMoreAllWrongLoses) {
  const int picks = GetParam() == 3 ? 5 : GetParam();  // that is what is asked for if nobody says more
  EXPECT_EQ(level.Child("Boxes").ChildCount(), picks);
  for (int i = 0; i < picks; i++) {
    EXPECT_FALSE(IsLost() || IsWonNow());
    PickAWrongOne();
  }
  Frames(250);
  EXPECT_EQ(IsLost(), GetParam() >= 3);
  EXPECT_EQ(IsWonNow(), GetParam() < 3);
}
INSTANTIATE_TEST_SUITE_P(Picking, MushroomPicks, testing::Values(2, 3, 5));

}  // namespace
