// More that a saved game may hold of its player.
#ifndef STOCK_DATA_PLAYER_EXTRAS_H
#define STOCK_DATA_PLAYER_EXTRAS_H

#include "data/user_data.h"

namespace UserData {

void ClearCategoryLevelFinishedList(std::string_view categoryId);
// The levels whose hint the player has
std::vector<std::string> GetCategoryLevelHintedList(std::string_view categoryId);
void SetCategoryLevelHintedList(std::string_view categoryId, const std::vector<std::string>& levelIds);

int GetLastPageIndex();  // of the level list on the home screen
bool HasUnlockRes(const GameData::BaseRes&);

// The pictures that the albums got last; "1" while there is none
std::string GetLatestVaseName();
void SetLatestVaseName(std::string_view name);
std::string GetLatestPopName();
void SetLatestPopName(std::string_view name);

bool GetIsSpeedUpGuideCompleted();
void SetIsSpeedUpGuideCompleted();

void TestClearAllPreferences();  // the game is as new

}  // namespace UserData

#endif
