// Checks that every level of the game can be won without haste.
#include <gtest/gtest.h>

#include <numeric>
#include <set>

#include "engine/assets/model.h"
#include "engine/assets/package.h"
#include "game/services.h"
#include "play/game.h"

namespace {

using Level = GameData::DataSource_LevelTable;

int Sum(const std::vector<int>& counts) { return std::reduce(counts.begin(), counts.end()); }
int ToysOf(const Level& level) { return Sum(level.AimNum) + Sum(level.ModelNum); }

struct TripleLevels : testing::Test {
  TripleLevels() {
    inside::OpenPackage("resources");
    play::Levels();  // reads the tables
  }
  const std::vector<Level>& Levels() const { return GameData::tripleMatchLevelList(); }
};

TEST_F(TripleLevels, LevelsUseKnownToysInMultiplesOfThree) {
  std::set<std::string> met;
  for (const Level& level : Levels()) {
    SCOPED_TRACE(level.Level);
    EXPECT_TRUE(level.AimType.size() >= 1 && level.AimType.size() <= 5) << "one to five cards fit on a phone";
    std::set<std::string> toys;
    for (auto [kinds, counts] : {std::pair{level.AimType, level.AimNum}, {level.ModelType, level.ModelNum}}) {
      ASSERT_EQ(kinds.size(), counts.size());
      for (int count : counts) EXPECT_TRUE(count > 0 && count % 3 == 0) << count;
      for (const std::string& kind : kinds) {
        const CsvRow* row = Level::FindWithId(kind);
        ASSERT_TRUE(row && inside::ModelOf((*row)["prefab"]) && inside::ModelOf((*row)["portrait"])) << kind;
        EXPECT_TRUE(toys.insert((*row)["prefab"]).second) << kind << " is there twice";
      }
    }
    met.merge(toys);
  }
  EXPECT_GE(met.size(), 48u);
}

// From level to level, the number of toys grows slowly. It may also drop a little, as a rest for the player.
TEST_F(TripleLevels, ToyCountGrowsGraduallyFromLevelToLevel) {
  ASSERT_GE(Levels().size(), 60u);
  EXPECT_LE(ToysOf(Levels()[0]), 9);
  for (size_t i = 1; i < Levels().size(); i++) {
    const int more = ToysOf(Levels()[i]) - ToysOf(Levels()[i - 1]);
    EXPECT_EQ(Levels()[i].Level, int(i) + 1);
    EXPECT_TRUE(more >= -9 && more <= 9 && ToysOf(Levels()[i]) <= 150) << "level " << i + 1;
  }
}

// The time must be enough to look at the pile for 30 seconds, and to spend 3 seconds on each toy to collect and on a
// third of the others, which are in the way.
TEST_F(TripleLevels, LevelsAllowEnoughTime) {
  for (const Level& level : Levels())
    EXPECT_GE(level.Time, 30 + 3 * (Sum(level.AimNum) + Sum(level.ModelNum) / 3)) << "level " << level.Level;
  for (const GameData::CalmoGameLevel& level : GameData::calmoGameLevelList())
    if (level.levelId.starts_with("TripleMatch_"))
      EXPECT_GE(level.levelTime.count(), Levels()[std::stoi(level.levelId.substr(12)) - 1].Time) << level.levelId;
}

}  // namespace
