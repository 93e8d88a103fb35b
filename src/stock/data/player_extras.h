// Further values of the saved game.
#ifndef STOCK_DATA_PLAYER_EXTRAS_H
#define STOCK_DATA_PLAYER_EXTRAS_H

#include "data/user_data.h"

namespace UserData {

void ClearCategoryLevelFinishedList(std::string_view categoryId);
// The levels for which the player has unlocked the hint.
std::vector<std::string> GetCategoryLevelHintedList(std::string_view categoryId);
void SetCategoryLevelHintedList(std::string_view categoryId, const std::vector<std::string>& levelIds);

int GetLastPageIndex();  // page of the level list on the home screen
bool HasUnlockRes(const GameData::BaseRes&);

// The images added last to the vase and pop albums; "1" if there are none.
std::string GetLatestVaseName();
void SetLatestVaseName(std::string_view name);
std::string GetLatestPopName();
void SetLatestPopName(std::string_view name);

bool GetIsSpeedUpGuideCompleted();
void SetIsSpeedUpGuideCompleted();

void TestClearAllPreferences();  // deletes the saved game

}  // namespace UserData

#endif
