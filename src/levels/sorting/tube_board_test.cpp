// Whether each level of the water sort can be won, and the first ones suit whoever plays them.
#include <gtest/gtest.h>

#include "data/game_data.h"
#include "data/player_test.h"
#include "foundation/res_manager.h"
#include "tubes/solver.h"

namespace {

class TubeBoardTest : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    ASSERT_TRUE(GameData::BindWaterSortLevelData(ResManager::Load<std::string>("Main/Json/WaterSort_Level.json")));
  }
};

}  // namespace

TEST_F(TubeBoardTest, CanAlwaysBeWon) {
  for (const auto& level : GameData::waterSortLevelList()) {
    SortBoard board(level.tubeData);
    EXPECT_FALSE(board.IsFinished()) << level.id;
    for (tubes::Move move : tubes::Solve(board)) {
      ASSERT_TRUE(board.CanMove(move.from, move.to)) << level.id;
      board.Move(move.from, move.to);
    }
    EXPECT_TRUE(board.IsFinished()) << level.id;
  }
}

TEST_F(TubeBoardTest, SuitsCatsFruitAndDonuts) {
  for (int level : {1, 2, 3, 4, 5, 6, 8, 9, 10}) {
    const auto& rows = GameData::waterSortLevelList().at(level - 1).tubeData;
    for (const auto& row : rows) EXPECT_EQ(row.size(), 4u) << level;
    EXPECT_FALSE(tubes::Solve(SortBoard(rows, 1)).empty()) << level;
  }
}

// There a finger shows the first move.
TEST_F(TubeBoardTest, CanBeWonAfterTheFirstMoveShown) {
  for (auto [level, tubes, portion] : {std::tuple(1, 2, 4), std::tuple(2, 3, 1)}) {
    SortBoard board(GameData::waterSortLevelList().at(level - 1).tubeData, portion);
    ASSERT_EQ(board.tubes.size(), size_t(tubes));
    ASSERT_TRUE(board.CanMove(0, tubes - 1));
    board.Move(0, tubes - 1);
    EXPECT_TRUE(board.IsFinished() || !tubes::Solve(board).empty()) << level;
  }
}

TEST(SortBoard, TakesOnlyWhatFits) {
  const std::vector<std::vector<int>> rows{{0, 1, 1, 2}, {0, 2, 1, 1}, {0, 0, 2, 1}, {0}, {1, 1, 1, 1}, {0, 1}};
  struct {
    int from, to;
    bool water, items;
  } cases[] = {{0, 1, false, false}, {0, 3, false, true},  {0, 5, false, true}, {1, 2, true, true},
               {1, 3, true, true},   {2, 0, false, false}, {4, 5, false, true}, {5, 4, false, false}};
  for (auto [from, to, water, items] : cases) {
    EXPECT_EQ(SortBoard(rows).CanMove(from, to), water) << from << " to " << to;
    EXPECT_EQ(SortBoard(rows, 1).CanMove(from, to), items) << from << " to " << to;
  }
}

// A small tube helps, but what stays in it is not sorted.
TEST(SortBoard, IsFinishedWithWholeTubesOnly) {
  using Rows = std::vector<std::vector<int>>;
  EXPECT_TRUE(SortBoard(Rows{{1, 1, 1, 1}, {0, 0}}).IsFinished());
  EXPECT_FALSE(SortBoard(Rows{{0, 1, 1, 1}, {1}}).IsFinished());
  EXPECT_FALSE(SortBoard(Rows{{2, 2, 2}}).IsFinished());
}
