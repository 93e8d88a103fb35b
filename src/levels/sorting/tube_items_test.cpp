// Fruit on skewers and cats in tubes: fast taps, the guide, and level lists with other boards.
#include "levels/toolkit/level_test.h"

namespace {

struct Skewers : InLevel {
  Skewers() : InLevel("TangHuLuSort_Fruit2") {}
};

TEST_F(Skewers, EachTapCountsEvenWhileFruitFalls) {
  constexpr int way[] = {0, 4, 0, 5, 0, 4, 1, 0, 1, 0, 1, 5, 1, 0, 3,
                         1, 3, 5, 3, 1, 3, 4, 2, 1, 2, 1, 2, 5, 2, 4};  // the skewers to tap to win
  for (int skewer : way) {
    PressFinger(0, play::WhereToTouch(level.Child("Board").Child(skewer), true).value());
    Frames(6), Lift(), Frames(6);
  }
  Frames(400);
  EXPECT_TRUE(IsWonNow());
}

struct Cats : InLevel {
  Cats() : InLevel("LiquidCatSort_2") {}
};

TEST_F(Cats, GuideFingerIsShownUntilLevelIsWon) {
  for (auto [finished, isShown] : {std::pair("LiquidCatSort_1", true), {"LiquidCatSort_2", false}}) {
    UserData::SetCategoryLevelFinished(GameController::CurrentCategoryId(), finished);
    PlayAgain(60);
    const Node finger = level.Child("Finger");
    EXPECT_EQ(finger.IsShown(), isShown) << finished;
    for (int frame = 0; isShown && frame < 80; frame++, Frames(1))
      ASSERT_EQ(First<Collider>(CollidersAtWorldPoint(finger.Position())), level.Child("Board").Child(0))
          << "the guide finger should point at the tube";
  }
}

TEST_F(Cats, BoardCanBeWonWhereGuidedMoveWouldNotHelp) {
  for (auto [lanes, taps] :
       {std::pair("0,0,1,1;0,0,1,1", std::vector{0, 1, 0, 1}), {"0,0,0,0;0,1,1,1;0,0,0,1", std::vector{2, 1}}}) {
    GameData::BindWaterSortLevelData(R"({"levels": [{"id": "2", "lanes": ")" + std::string(lanes) + "\"}]}");
    play::ForgetWin();
    PlayAgain(60);
    for (int tube : taps) Press(level.Child("Board").Child(tube).Position()), Lift(), Frames(60);
    EXPECT_TRUE(IsWonNow()) << lanes;
  }
  GameData::BindWaterSortLevelData(ResManager::Load<std::string>("WaterSort_Level.json"));
}

TEST_F(Cats, LevelFindsItsBoardAtAnyListPosition) {
  GameData::BindWaterSortLevelData(
      R"({"levels": [{"id": "2", "lanes": "1,1,1,2;2,2,2,1;0,0,0,0"}, {"id": "1", "lanes": "1,1,1,1"}]})");
  PlayAgain();
  EXPECT_EQ(level.Child("Board").ChildCount(), 3);
  GameData::BindWaterSortLevelData(ResManager::Load<std::string>("WaterSort_Level.json"));
}

TEST_F(Skewers, FruitLiftedByTapCanBeDraggedOrLoweredByAnotherTap) {
  const std::vector<Node> skewers = level.Child("Board").Children();
  const Node fruit = skewers[0].Child("Items").Children().back();
  const float rest = fruit.LocalPosition().y;
  auto lift = [&] { Press(skewers[0].Position()), Lift(), Frames(30); };
  lift(), Press(fruit.Position()), Lift(), Frames(30);
  EXPECT_FLOAT_EQ(fruit.LocalPosition().y, rest);
  const Rect skewer = skewers[4].Get<Collider>()->Bounds();
  const Vec aboveTip(skewer.Centre().x, skewer.y + skewer.height + 0.5f);
  lift(), Press(fruit.Position()), Move(aboveTip), Lift(), Frames(60);
  EXPECT_EQ(fruit.Parent().Parent(), skewers[4]);
}

}  // namespace
