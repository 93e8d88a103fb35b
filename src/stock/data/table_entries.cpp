/*
 * Copies table lists into maps keyed by id, and cuts or fills in icon names. Index serves all
 * three maps through a pointer to the id member. Each call builds a new map of copies, so keep the
 * result when looking up several entries.
 */
#include "stock/data/table_entries.h"

#include "foundation/str.h"

namespace GameData {

namespace {

template <class T> ById<T> Index(const std::vector<T>& list, std::string T::* id) {
  ById<T> map;
  // If two entries share an id, the later one replaces the earlier.
  for (const T& entry : list) map[entry.*id] = entry;
  return map;
}

}  // namespace

ById<GameCategory> CategoriesById() { return Index(categoryList(), &GameCategory::categoryId); }
ById<WaterSortLevel> WaterSortLevelsById() { return Index(waterSortLevelList(), &WaterSortLevel::id); }
ById<RiseUpLevel> RiseUpLevelsById() { return Index(riseUpLevelList(), &RiseUpLevel::levelId); }

std::string AssembleIconPath(std::string pattern) { return Str::Replace({"{0}"}, "Common", std::move(pattern)); }
std::string GetIconNameWithLongName(std::string_view longName) { return Str::SplitAt(longName, '_')[0]; }
std::string GetIconName02WithLongName(std::string_view fileName) { return Str::SplitAt(fileName, '.')[0]; }

}  // namespace GameData
