/*
 * Ties each puzzle category to its list in one table and answers questions about level ids from
 * it. LevelIds finds the row of a category and calls the row's function, and IndexOf searches the
 * ids that come back. No ids are stored here: each call builds a new vector from the list's own
 * accessor, so callers that need many lookups should keep the result.
 */
#include "data/lists.h"

#include "data/global.h"
#include "data/user_data.h"

namespace {

using namespace GameData;
using enum GameCategoryEnum;
using QZVClient::QZVSwitcherConfig;

// The id can be a member pointer or a lambda, since std::ranges::transform calls it through
// std::invoke. The order of the levels is kept, which makes a position in the ids valid for the
// levels too.
template <class T, class F> std::vector<std::string> Ids(const std::vector<T>& levels, F id) {
  std::vector<std::string> ids;
  std::ranges::transform(levels, std::back_inserter(ids), id);
  return ids;
}

// The accessors are called inside the lambdas, so building the table reads no levels. The lambdas
// must not capture anything, or they would not convert to function pointers. Domino leaves key,
// version and newest null: check them before use.
const LevelList lists[] = {
    {"GameCategoryList", None, nullptr, BindGameCategoryData, Global::GAME_CATEGORY_LIST_JSON,
     &UserData::gameCategoryList_Version, &QZVSwitcherConfig::GameCategoryJson_version},
    {"CalmoGame_Level", CalmoGame, [] { return Ids(calmoGameLevelList(), &CalmoGameLevel::levelId); },
     BindCalmoGameData, Global::CALMO_GAME_JSON, &UserData::calmoGameLevelList_Version,
     &QZVSwitcherConfig::CalmoGameLevelJson_version},
    {"PaperFold_Level", PaperFold, [] { return PaperFoldLevelList(); }, BindPaperFoldLevelData,
     Global::PAPER_FOLD_GAME_JSON, &UserData::paperFoldLevelList_Version,
     &QZVSwitcherConfig::PaperFoldLevelList_Version},
    {"WaterSort_Level", WaterSort, [] { return Ids(waterSortLevelList(), &WaterSortLevel::id); },
     BindWaterSortLevelData, Global::WATER_SORT_GAME_JSON, &UserData::waterSortLevelList_Version,
     &QZVSwitcherConfig::WaterSortLevelList_Version},
    {"Dot_Level", OneLine, [] { return OneLineLevelList(); }, BindDotLevelData, Global::ONE_LINE_GAME_JSON,
     &UserData::oneLineLevelList_Version, &QZVSwitcherConfig::OneLineLevelList_Version},
    {"RiseUp_Level", RiseUp, [] { return Ids(riseUpLevelList(), &RiseUpLevel::levelId); }, BindRiseUpLevelData,
     Global::RISE_UP_GAME_JSON, &UserData::riseUpLevelList_Version, &QZVSwitcherConfig::RiseUpLevelList_Version},
    {"PolySphere_Level", PolySphere, [] { return PolySphereLevelList(); }, BindPolySphereLevelData,
     Global::POLY_SPHERE_GAME_JSON, &UserData::polySphereLevelList_Version,
     &QZVSwitcherConfig::PolySphereLevelList_Version},
    {"TapAway_Level", TapAway, [] { return tapAwayLevelList(); }, BindTapAwayLevelData, Global::TAP_AWAY_GAME_JSON,
     &UserData::tapAwayLevelList_Version, &QZVSwitcherConfig::TapAwayLevelList_Version},
    {"Jigsaw_Level", Jigsaw, [] { return JigsawLevelList(); }, BindJigsawLevelData, Global::JIGSAW_GAME_JSON,
     &UserData::jigsawLevelList_Version, &QZVSwitcherConfig::JigsawLevelList_Version},
    {"TripleMatch_Level", TripleMatch,
     [] { return Ids(tripleMatchLevelList(), [](const auto& level) { return std::to_string(level.Level); }); },
     BindTripleMatchLevelData, Global::TRIPLE_MATCH_GAME_JSON, &UserData::tripleMatchData_Version,
     &QZVSwitcherConfig::TripleMatchData_Version},
    {"Domino_Level", Domino, [] { return DominoLevelList(); }, BindDominoLevelData},
};

}  // namespace

std::span<const LevelList> GameData::LevelLists() { return lists; }

// None matches the first row, whose function is null, so that is tested before the call. A
// category without a row also gives an empty result.
std::vector<std::string> GameData::LevelIds(GameCategoryEnum category) {
  auto list = std::ranges::find(lists, category, &LevelList::category);
  return list == std::end(lists) || !list->ids ? std::vector<std::string>() : list->ids();
}

// Counts from 1, so that 0 can mean not found: in a, b, c the id b gives 2. An empty id gives 0
// without a search, and a duplicate gives its first place.
int GameData::IndexOf(GameCategoryEnum category, const std::string& levelId) {
  const std::vector<std::string> ids = LevelIds(category);
  auto found = levelId.empty() ? ids.end() : std::ranges::find(ids, levelId);
  return found == ids.end() ? 0 : int(found - ids.begin()) + 1;
}
