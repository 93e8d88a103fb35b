// Further access to the tables: entries by id, masks, and icon names.
#ifndef STOCK_DATA_TABLE_ENTRIES_H
#define STOCK_DATA_TABLE_ENTRIES_H

#include "data/game_data.h"

namespace GameData {

template <class T> using ById = std::map<std::string, T>;
ById<GameCategory> CategoriesById();
ById<WaterSortLevel> WaterSortLevelsById();
ById<RiseUpLevel> RiseUpLevelsById();

inline const std::vector<GameCategory>& RandomCategoryList() { return categoryList(); }
inline void InitRandomCategoryList() {}  // nothing to prepare: all categories are always included

struct GreenMudMask : BaseRes {
  GreenMudMask() : BaseRes(10) {}
};
struct FrameMask : BaseRes {
  enum FrameMaskType { WhiteMask, PandaMask, CatMask, ManFishMask } maskType = WhiteMask;
  FrameMask() : BaseRes(11) {}
};

std::string AssembleIconPath(std::string pattern);                         // "{0}/Hat" becomes "Common/Hat"
std::string GetIconNameWithLongName(std::string_view longName);            // "Food_apple_2" becomes "Food"
std::string GetIconName02WithLongName(std::string_view fileName);          // "icon.png" becomes "icon"
inline std::string GetHeadbandSpriteIcon(std::string_view) { return ""; }  // headbands have no icon

constexpr std::pair<std::string_view, int> s_CollectionRewardWeights[] = {{"gold", 6}, {"diamond", 3}, {"ticket", 1}};

}  // namespace GameData

#endif
