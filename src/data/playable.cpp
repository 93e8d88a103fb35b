/*
 * Decides whether a parsed level list may come into use. A list first passes through AreWhole,
 * which applies the matching IsWhole to its levels, and then through HasBorrowed, which looks for
 * the boards that the main collection refers to. Tap away levels are ids, so their boards are read
 * instead, and categories have rules of their own. The checks only read their arguments and answer
 * false at the first failure.
 */
#include "data/playable.h"

#include <algorithm>
#include <map>
#include <numeric>

#include "data/local_data.h"
#include "data/tap_away/level_file.h"

namespace {

using namespace GameData;

// Whether the list contains all boards of this mode that levels of the main collection use. They refer to a board by
// its id.
template <class T, class Id = std::identity>
bool HasBorrowed(GameCategoryEnum mode, const std::vector<T>& levels, Id id = {}) {
  return std::ranges::all_of(LevelRows().Find("levels")->AllMembers(), [&](const Json::Member& row) {
    // A row without "with", or with boards of other modes only, borrows nothing here and passes.
    const Json* with = row.value.Find("with");
    const Json* board = with ? with->Find(NameOf(mode)) : nullptr;
    return !board || std::ranges::count(levels, *board->Text(), id) > 0;
  });
}

// Each colour fills whole tubes, there is an empty slot, and the tubes fit on the screen.
bool IsWhole(const WaterSortLevel& level) {
  constexpr int tubeful = 4, fewest = 2, most = 14;
  std::map<int, int> colors;
  // An empty place adds 0, but still creates the entry for 0, so contains(0) below tells whether
  // there is room to pour. For "1,1,1,1;0,0,0,0" the map is {0: 0, 1: 4}, which passes.
  for (const std::vector<int>& tube : level.tubeData)
    for (int color : tube) colors[color] += color != 0;
  const int tubes = int(level.tubeData.size());
  return tubes >= fewest && tubes <= most && colors.contains(0) &&
         std::ranges::all_of(colors, [](const auto& color) { return color.second % tubeful == 0; });
}

// The level has a countdown, and all its toys exist in this version and come in threes.
bool IsWhole(const DataSource_LevelTable& level) {
  constexpr int most = 150;
  auto areWhole = [](const std::vector<std::string>& types, const std::vector<int>& counts) {
    // Types and counts belong together by index, so their numbers must agree. Two empty lists
    // pass, which is why AimType is checked separately.
    return types.size() == counts.size() &&
           std::ranges::all_of(types, [](const auto& type) { return DataSource_LevelTable::FindWithId(type); }) &&
           std::ranges::all_of(counts, [](int count) { return count > 0 && count <= most && count % 3 == 0; });
  };
  // The order matters: each count is limited before the counts are added up.
  return level.Time > 0 && !level.AimType.empty() && areWhole(level.AimType, level.AimNum) &&
         areWhole(level.ModelType, level.ModelNum) &&
         std::accumulate(level.AimNum.begin(), level.AimNum.end(), level.GetAllCount()) <= most;
}

template <class T> bool AreWhole(const std::vector<T>& levels) {
  return std::ranges::all_of(levels, [](const T& level) { return IsWhole(level); });
}

}  // namespace

bool GameData::IsWellFormed(const std::vector<GameCategory>& modes) {
  const auto isMode = [](const GameCategory& mode) { return mode.gameCategoryEnumName != GameCategoryEnum::None; };
  // The count comes first, since it guarantees that modes[0] exists. "ComingSoon" is the only
  // entry accepted without a mode, and it doesn't count towards the two.
  return std::ranges::count_if(modes, isMode) > 1 && modes[0].gameCategoryEnumName == GameCategoryEnum::CalmoGame &&
         std::ranges::all_of(modes, [=](const auto& mode) { return isMode(mode) || mode.categoryId == "ComingSoon"; });
}

// AreWhole accepts an empty list, so it is HasBorrowed that rejects one, as soon as a row borrows
// a board of this mode.
bool GameData::IsWellFormed(const std::vector<WaterSortLevel>& levels) {
  return AreWhole(levels) && HasBorrowed(GameCategoryEnum::WaterSort, levels, &WaterSortLevel::id);
}

bool GameData::IsWellFormed(const std::vector<RiseUpLevel>& levels) {
  return HasBorrowed(GameCategoryEnum::RiseUp, levels, &RiseUpLevel::levelId);
}

bool GameData::IsWellFormed(const std::vector<DataSource_LevelTable>& levels) {
  // Rows name a board by text, but Level is a number: level 12 is found as "12".
  auto id = [](const DataSource_LevelTable& level) { return std::to_string(level.Level); };
  return AreWhole(levels) && HasBorrowed(GameCategoryEnum::TripleMatch, levels, id);
}

bool GameData::IsWellFormed(const std::vector<std::string>& tapAwayLevels, const Json& boards) {
  // An id needs a board that ReadLevel accepts. Boards that no id refers to aren't looked at.
  auto canBeRead = [&](const std::string& id) {
    const Json* board = boards.Find(id);
    return board && TapAway::ReadLevel(*board);
  };
  return std::ranges::all_of(tapAwayLevels, canBeRead) && HasBorrowed(GameCategoryEnum::TapAway, tapAwayLevels);
}
