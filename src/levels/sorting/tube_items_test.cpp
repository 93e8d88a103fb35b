// Fruit on skewers, under a finger that taps on without a pause.
#include "levels/toolkit/level_test.h"

namespace {

struct Skewers : InLevel {
  Skewers() : InLevel("TangHuLuSort_Fruit2") {}
};

TEST_F(Skewers, AnswerEachTapAlsoWhileFruitFalls) {
  constexpr int way[] = {2, 5, 0, 2, 0, 5, 0, 2, 1, 0, 1, 5, 3, 4};  // until only halves are left
  for (int skewer : way) {
    PressFinger(0, play::WhereToTouch(level.Child("Board").Child(skewer), true).value());
    Frames(6), Lift(), Frames(6);
  }
  Frames(400);
  EXPECT_TRUE(IsWonNow());
}

struct Donuts : InLevel {
  Donuts() : InLevel("TangHuLuSort_Donut1") {}
  void Tap(int skewer) {
    PressFinger(0, play::WhereToTouch(level.Child("Board").Child(skewer), true).value());
    Frames(6), Lift(), Frames(6);
  }
  int On(int skewer) const { return level.Child("Board").Child(skewer).Child("Items").ChildCount(); }
};

TEST_F(Donuts, GoTogetherIfTheyAreAlike) {
  Tap(1), Tap(2);
  Tap(1), Tap(2);  // by somebody who brings each by itself
  Frames(120);
  EXPECT_EQ(On(2), 3);
  EXPECT_EQ(On(1), 2);
  Tap(5), Tap(1), Frames(120);
  EXPECT_EQ(On(1), 3);
}

struct Cats : InLevel {
  Cats() : InLevel("LiquidCatSort_2") {}
};

TEST_F(Cats, AreExplainedOnlyToWhoeverHasNotSortedAny) {
  EXPECT_TRUE(level.Child("Finger").IsShown());
  UserData::SetCategoryLevelFinished(GameController::CurrentCategoryId(), "LiquidCatSort_1");
  PlayAgain(60);
  EXPECT_FALSE(level.Child("Finger").IsShown());
}

}  // namespace
