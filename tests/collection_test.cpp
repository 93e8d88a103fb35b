// The main collection: the order of its levels, and that each has a script that wins it.
#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>
#include <map>
#include <set>
#include <sstream>

#include "game/level_table.h"
#include "play/game.h"
#include "play/script.h"

namespace {

std::string Read(const std::string& file) { return (std::ostringstream() << std::ifstream(file).rdbuf()).str(); }

Json Parse(const std::string& text) {
  std::string message;
  auto json = Json::Parse(text, "text", message, Json::Comments::Allowed);
  EXPECT_TRUE(json) << message;
  return json.value_or(Json());
}

std::vector<std::string> IdsIn(const std::string& collection) {
  std::vector<std::string> ids;
  Json list = Parse(collection);
  for (const Json& level : list["Levels"].Items()) ids.push_back(*level.Find("levelId")->Text());
  return ids;
}

// The order of levels in content/tables/CalmoGame_Level.json.
class Order : public testing::Test {
 protected:
  static constexpr size_t firstTastes = 16, sceneRests = 10;

  // The heading above the level's row in the level table, such as "// ---- Cleaning"
  std::string FamilyOf(const std::string& id) {
    std::istringstream lines(tableText_);
    std::string line, heading;
    for (int i = table_["levels"][id].Line(); i > 0 && std::getline(lines, line); i--)
      if (line.find("// ----") != line.npos) heading = line;
    return heading;
  }

  const std::vector<std::string> ids_ = IdsIn(Read(SOURCES "/content/tables/CalmoGame_Level.json"));
  const std::string tableText_ = Read(SOURCES "/src/game/LevelTable.json");
  Json table_ = Parse(tableText_);
};

TEST_F(Order, NamesEveryLevelOnce) {
  for (const Json::Member& row : table_["levels"].AllMembers())
    EXPECT_EQ(std::ranges::count(ids_, row.name), 1) << row.name << " needs one row in CalmoGame_Level.json";
}

TEST_F(Order, AdjacentLevelsAreFromDifferentFamilies) {
  for (size_t i = 1; i < ids_.size(); i++)
    EXPECT_NE(FamilyOf(ids_[i - 1]), FamilyOf(ids_[i])) << ids_[i] << " follows " << ids_[i - 1];
}

TEST_F(Order, ScenesDoNotRepeatSoon) {
  for (size_t i = 0; i < ids_.size(); i++)
    for (size_t k = i < firstTastes ? 0 : i - sceneRests; k < i; k++)
      EXPECT_NE(play::SceneOf(ids_[k]), play::SceneOf(ids_[i])) << ids_[i] << " is too near to " << ids_[k];
}

// Higher board numbers are harder, so levels that use the boards of the same puzzle mode must be ordered by number.
TEST_F(Order, BoardsOfEachPuzzleModeGetHarder) {
  std::map<std::string, std::int64_t> lastBoards;
  for (const char* scene : {"Fold", "Dot", "Domino", "Jigsaw", "TripleMatch"}) lastBoards[scene] = 0;
  for (const std::string& id : ids_) {
    auto last = lastBoards.find(play::SceneOf(id));
    if (last == lastBoards.end()) continue;
    Json& with = table_["levels"][id]["with"];
    // The board's number is in "TripleMatch" for triple match, and in "currentLevel" for all other modes.
    const std::string* borrowed = with["TripleMatch"].Text();
    std::int64_t board = borrowed ? std::stoi(*borrowed) : with["currentLevel"].Int().value_or(0);
    EXPECT_GT(board, std::exchange(last->second, board)) << id << " comes after a harder one";
  }
}

// Scripts can also play levels that aren't in the collection, so no other test would notice a missing level.
TEST(Collection, EveryLevelWithAPlayScriptIsListed) {
  const std::vector<std::string> levels = play::Levels();
  for (const auto& [script, file] : play::AllScripts())
    if (std::string level = play::LevelOfScene(script); !level.empty())
      EXPECT_EQ(std::ranges::count(levels, level), 1)
          << file << ": name the script after its level, as in " << level << ".play";
}

TEST(Collection, HasAScriptForEachLevel) {
  std::set<std::string> played;
  for (const auto& [script, file] : play::AllScripts()) played.insert(play::LevelOfScene(script));
  for (const std::string& level : play::Levels()) EXPECT_TRUE(played.contains(level)) << "no script wins " << level;
}

}  // namespace
