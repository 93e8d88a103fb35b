// Checks that every level of the water sort can be won, and that levels without an undo can't be lost.
#include <gtest/gtest.h>

#include "data/game_data.h"
#include "data/player_test.h"
#include "engine/assets/package.h"
#include "foundation/res_manager.h"
#include "game/level_table.h"
#include "tubes/solver.h"

namespace {

class TubeBoardTest : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    ASSERT_TRUE(GameData::BindWaterSortLevelData(ResManager::Load<std::string>("Main/Json/WaterSort_Level.json")));
  }
};

using Rows = std::vector<std::vector<int>>;

// For each scene of a tube sort: the boards that the level table plays in it.
std::map<std::string, std::set<std::string>> BoardsOfScenes() {
  std::string message;
  auto table = Json::Parse(inside::ReadText("LevelTable.json"), "LevelTable.json", message, Json::Comments::Allowed);
  std::map<std::string, std::set<std::string>> boards;
  for (const Json::Member& row : table.value().Find("levels")->AllMembers()) {
    const Json* with = row.value.Find("with");
    const Json* board = with ? with->Find("WaterSort") : nullptr;
    if (board) boards[LevelTable::SceneOf(row.name)].insert(*board->Text());
  }
  return boards;
}

}  // namespace

TEST_F(TubeBoardTest, EveryBoardCanBeWon) {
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

TEST(SortBoard, IsStuckWhenNoMoveChangesAnything) {
  for (const auto& [rows, isStuck] : {std::pair(Rows{{1, 2, 1, 2}, {2, 1, 2, 1}}, true),
                                      {{{1, 2, 1, 2}, {2, 1, 2, 1}, {0, 0, 0, 0}}, false},
                                      {{{0, 0, 1, 1}, {0, 0, 0, 0}}, true},
                                      {{{0, 0, 1, 1}, {0, 0, 1, 1}}, false},
                                      {{{1, 1, 1, 1}, {0, 0, 0, 0}}, false}})
    EXPECT_EQ(SortBoard(rows).IsStuck(), isStuck) << rows[0][0] << rows.size();
}

// In the main collection there is no undo and no replay.
TEST_F(TubeBoardTest, MainCollectionBoardsCannotBeLost) {
  std::map<std::string, std::set<std::string>> boards = BoardsOfScenes();
  for (auto [scene, portion] :
       {std::pair("LiquidCatSort", 1), {"TangHuLuSortFruit", 1}, {"TangHuLuSortDonut", 1}, {"WaterSort", 4}}) {
    EXPECT_FALSE(boards[scene].empty()) << scene;
    for (const std::string& level : boards[scene]) {
      SCOPED_TRACE(scene + (" with board " + level));
      SortBoard board(
          GameData::waterSortLevelList().at(GameData::IndexOf(GameCategoryEnum::WaterSort, level) - 1).tubeData,
          portion);
      for (const SortTube& tube : board.tubes) EXPECT_EQ(tube.capacity, 4);
      if (auto way = tubes::WayToLose(board))
        ADD_FAILURE() << "The board is lost after these taps:\n" << tubes::Taps(*way);
    }
  }
}

TEST(TubeSolver, FindsMovesThatLoseTheBoard) {
  SortBoard board({{4, 2, 8, 4}, {4, 8, 2, 8}, {2, 8, 4, 2}, {0, 0, 0, 0}}, 1);
  ASSERT_FALSE(tubes::Solve(board).empty());
  auto way = tubes::WayToLose(board);
  ASSERT_TRUE(way);
  EXPECT_EQ(tubes::Taps(*way), "tap Board/2 Board/3\n");
}

// In these levels, a finger shows the first move.
TEST_F(TubeBoardTest, BoardCanBeWonAfterGuidedFirstMove) {
  for (auto [level, tubes, portion] : {std::tuple(1, 2, 4), std::tuple(2, 3, 1)}) {
    SortBoard board(GameData::waterSortLevelList().at(level - 1).tubeData, portion);
    ASSERT_EQ(board.tubes.size(), size_t(tubes));
    ASSERT_TRUE(board.CanMove(0, tubes - 1));
    board.Move(0, tubes - 1);
    EXPECT_TRUE(board.IsFinished() || !tubes::Solve(board).empty()) << level;
  }
}

TEST(SortBoard, AllowsOnlyMovesThatFit) {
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

// An extra tube of less than four slots has to be empty at the end.
TEST(SortBoard, IsFinishedOnlyWithCompleteTubes) {
  EXPECT_TRUE(SortBoard(Rows{{1, 1, 1, 1}, {0, 0}}).IsFinished());
  EXPECT_FALSE(SortBoard(Rows{{0, 1, 1, 1}, {1}}).IsFinished());
  EXPECT_FALSE(SortBoard(Rows{{2, 2, 2}}).IsFinished());
}
