#include "data/playable.h"

#include <algorithm>
#include <map>
#include <numeric>

#include "data/local_data.h"

namespace {

using namespace GameData;

// The levels of the main collection that play a board of this mode name it by its id.
bool HasBorrowed(GameCategoryEnum category) {
  const std::vector<std::string> ids = LevelIds(category);
  return std::ranges::all_of(LevelRows().Find("levels")->AllMembers(), [&](const Json::Member& row) {
    const Json* with = row.value.Find("with");
    const Json* board = with ? with->Find(NameOf(category)) : nullptr;
    return !board || std::ranges::count(ids, *board->Text()) > 0;
  });
}

// Whole tubes of each colour, room to pour, and tubes that fit on the screen
bool IsWhole(const WaterSortLevel& level) {
  constexpr int tubeful = 4, fewest = 2, most = 14;
  std::map<int, int> colors;
  for (const std::vector<int>& tube : level.tubeData)
    for (int color : tube) colors[color] += color != 0;
  const int tubes = int(level.tubeData.size());
  return tubes >= fewest && tubes <= most && colors.contains(0) &&
         std::ranges::all_of(colors, [](const auto& color) { return color.second % tubeful == 0; });
}

// Toys that this version has, in threes
bool IsWhole(const DataSource_LevelTable& level) {
  constexpr int most = 150;
  auto areWhole = [](const std::vector<std::string>& types, const std::vector<int>& counts) {
    return types.size() == counts.size() &&
           std::ranges::all_of(types, [](const auto& type) { return DataSource_LevelTable::FindWithId(type); }) &&
           std::ranges::all_of(counts, [](int count) { return count > 0 && count <= most && count % 3 == 0; });
  };
  return !level.AimType.empty() && areWhole(level.AimType, level.AimNum) && areWhole(level.ModelType, level.ModelNum) &&
         std::accumulate(level.AimNum.begin(), level.AimNum.end(), level.GetAllCount()) <= most;
}

bool IsWholeTapAway(const std::string& id) {
  const Json* level = tapAwayJsonData().Find(id);
  const Json* count = level ? level->Find("Count_Object") : nullptr;
  auto isPlaced = [level](std::int64_t i) {
    const Json* position = level->Find("position_" + std::to_string(i));
    return position &&
           std::ranges::all_of(std::initializer_list<const char*>{"Block_Tag", "POSX", "POSY"}, [=](const char* name) {
             const Json* number = position->Find(name);
             return number && number->Whole();
           });
  };
  const std::int64_t pieces = count ? count->Whole().value_or(0) : 0;
  for (std::int64_t i = 1; i <= pieces; i++)
    if (!isPlaced(i)) return false;
  return pieces > 0;
}

template <class T> bool AreWhole(const std::vector<T>& levels) {
  return std::ranges::all_of(levels, [](const T& level) { return IsWhole(level); });
}

}  // namespace

bool GameData::AreModes(std::string_view text) {
  using enum GameCategoryEnum;
  const auto list = ReadAs<std::vector<GameCategory>>(text, "GameCategoryList");
  if (!list) return false;
  int modes = 0;
  for (const GameCategory& mode : *list) {
    const bool isMode = ValueNamed<GameCategoryEnum>(mode.categoryId).value_or(None) != None;
    if (!isMode && mode.categoryId != "ComingSoon") return false;
    modes += isMode;
  }
  return modes > 1 && list->front().categoryId == "CalmoGame";  // that one has a tab of its own
}

bool GameData::CanBePlayed(GameCategoryEnum category) {
  switch (category) {
    case GameCategoryEnum::None: return true;
    case GameCategoryEnum::WaterSort:
      return AreWhole(waterSortLevelList()) && HasBorrowed(category);
    case GameCategoryEnum::TripleMatch:
      return AreWhole(tripleMatchLevelList()) && HasBorrowed(category);
    case GameCategoryEnum::RiseUp: return HasBorrowed(category);
    case GameCategoryEnum::TapAway:
      return std::ranges::all_of(tapAwayLevelList(), IsWholeTapAway) && HasBorrowed(category);
    default: return !LevelIds(category).empty();
  }
}
