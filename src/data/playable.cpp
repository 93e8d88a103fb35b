#include "data/playable.h"

#include <algorithm>
#include <map>
#include <numeric>

namespace {

using namespace GameData;

// The main collection borrows these boards from the puzzles.
constexpr size_t borrowedWaterSorts = 10, borrowedTripleMatches = 10, borrowedCourses = 50;
constexpr std::string_view borrowedTapAways[] = {"Main_level_13", "Main_level_27", "Main_level_69", "Main_level_127"};

bool HasAllModes(const std::vector<GameCategory>& categories) {
  int known = 0;
  for (const GameCategory& category : categories) {
    const bool isKnown = category.gameCategoryEnumName != GameCategoryEnum::None;
    if (!isKnown && category.categoryId != "ComingSoon") return false;
    known += isKnown;
  }
  return known == int(GameCategoryEnum::TripleMatch);
}

// Whole tubes of each colour, and tubes that fit on the screen
bool IsWhole(const WaterSortLevel& level) {
  constexpr int tubeful = 4, fewest = 2, most = 14;
  std::map<int, int> colors;
  for (const std::vector<int>& tube : level.tubeData)
    for (int color : tube) colors[color] += color != 0;
  const int tubes = int(level.tubeData.size());
  return tubes >= fewest && tubes <= most &&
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

template <class T> bool AreWhole(const std::vector<T>& levels, size_t fewest) {
  return levels.size() >= fewest && std::ranges::all_of(levels, [](const T& level) { return IsWhole(level); });
}

}  // namespace

bool GameData::CanBePlayed(GameCategoryEnum category) {
  switch (category) {
    case GameCategoryEnum::None: return HasAllModes(categoryList());
    case GameCategoryEnum::WaterSort: return AreWhole(waterSortLevelList(), borrowedWaterSorts);
    case GameCategoryEnum::TripleMatch: return AreWhole(tripleMatchLevelList(), borrowedTripleMatches);
    case GameCategoryEnum::RiseUp: return riseUpLevelList().size() >= borrowedCourses;
    case GameCategoryEnum::TapAway:
      return std::ranges::all_of(tapAwayLevelList(), IsWholeTapAway) &&
             std::ranges::all_of(borrowedTapAways,
                                 [](std::string_view id) { return std::ranges::count(tapAwayLevelList(), id) > 0; });
    default: return !LevelIds(category).empty();
  }
}
