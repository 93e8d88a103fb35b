// The player's progress, possessions and one-time events. Every change is saved at once.
//
// Categories and levels are identified by their ids. A level's id is the one in its category's level list; level
// numbers begin with 1.
#ifndef DATA_USER_DATA_H
#define DATA_USER_DATA_H

#include <vector>

#include "data/engine_setting.h"
#include "data/game_data.h"
#include "data/keys.h"

namespace UserData {

// ---- Which level comes next
bool IsCategoryAllFinished(GameCategoryEnum);
// The first unfinished level; if all are finished, the one after the level finished last
int GetCategoryNextLevel(GameCategoryEnum);
int GetCurrentLevelIndexWithId(GameCategoryEnum);  // number of the level started last; -1: not in the list
inline int AutoUnlockLevelIndex = 0;  // the home screen's next level, which can be played without being unlocked

// ---- Finished levels
int GetCategoryLevel(std::string_view categoryId);  // number of finished levels, plus 1
void SetCategoryLevel(std::string_view categoryId, int level);
int GetCategoryLastLevel(std::string_view categoryId);  // number of the level that was finished last
void SetCategoryLastLevel(std::string_view categoryId, int level);
bool GetCategoryLevelFinished(std::string_view categoryId, std::string_view levelId);
void SetCategoryLevelFinished(std::string_view categoryId, std::string_view levelId);
std::vector<std::string> GetCategoryLevelFinishedList(std::string_view categoryId);  // in the order of finishing
void SetCategoryLevelFinishedList(std::string_view categoryId, const std::vector<std::string>& levelIds);
void AddCategoryLevelFinishedList(std::string_view categoryId, std::string_view levelId);

// ---- Levels whose hint the player has unlocked
bool GetCategoryLevelHinted(std::string_view categoryId, std::string_view levelId);
void SetCategoryLevelHinted(std::string_view categoryId, std::string_view levelId);
void AddCategoryLevelHintedList(std::string_view categoryId, std::string_view levelId);

// ---- Started and unlocked levels
std::string GetCurrentCategoryLevelId(std::string_view categoryId);  // the level started last
void SetCurrentCategoryLevelId(std::string_view categoryId, std::string_view levelId);
// 1 if the level was started before, else 0
int GetCurrentLevelStartedCategoryLevelId(std::string_view categoryId, std::string_view levelId);
void SetCurrentLevelStartedCategoryLevelId(std::string_view categoryId, std::string_view levelId);
bool GetLevelUnlockCategoryLevelId(std::string_view categoryId, std::string_view levelId);
void SetLevelUnlockCategoryLevelId(std::string_view categoryId, std::string_view levelId);

// ---- Categories
bool GetGameCategoryUnlock(std::string_view categoryId);
void SetGameCategoryUnlock(std::string_view categoryId);
std::string GetCurrentBeginCategory();  // the category chosen on the home screen, or "" before the first choice
void SetCurrentBeginCategory(std::string_view categoryId);
std::string GetCurrentRandomCategory();  // the randomly chosen category that is being played, or ""
void SetCurrentRandomCategory(std::string_view categoryId);
bool IsRandomChosen(GameCategoryEnum);  // already picked at random; ChooseCategory prefers the others
void SetRandomChosen(GameCategoryEnum, int value);
void SetLastPageIndex(int page);  // page of the home screen's level list
int GetLastLevelIndex();          // number of the main collection's level that was started last
void SetLastLevelIndex(int level);
inline SavedFlag HasTapRandomBtn{GameConfig::KEY::HasTapRandomBtn};

// ---- Versions of the downloaded level lists; -1: the list in the package is used
inline Saved<int> gameCategoryList_Version{GameConfig::KEY::GameCategory_Version, -1};
inline Saved<int> calmoGameLevelList_Version{GameConfig::KEY::CalmoLevelList_Version, -1};
inline Saved<int> paperFoldLevelList_Version{GameConfig::KEY::PaperFoldLevelList_Version, -1};
inline Saved<int> waterSortLevelList_Version{GameConfig::KEY::WaterSortLevelList_Version, -1};
inline Saved<int> oneLineLevelList_Version{GameConfig::KEY::OneLineLevelList_Version, -1};
inline Saved<int> riseUpLevelList_Version{GameConfig::KEY::RiseUpLevelList_Version, -1};
inline Saved<int> polySphereLevelList_Version{GameConfig::KEY::PolySphereLevelList_Version, -1};
inline Saved<int> tapAwayLevelList_Version{GameConfig::KEY::TapAwayLevelList_Version, -1};
inline Saved<int> jigsawLevelList_Version{GameConfig::KEY::JigsawLevelList_Version, -1};
inline Saved<int> tripleMatchData_Version{GameConfig::KEY::TripleMatchData_Version, -1};
void RestJsonVersion();  // sets all versions to -1, so that all lists are downloaded again

// ---- Coins and counters
inline SavedCount Money{GameConfig::KEY::MONEY};                  // coins
inline SavedCount TotalGetMoney{GameConfig::KEY::TotalGetMoney};  // all coins ever earned
void AddMoney(int count);                                         // a negative count spends coins
inline SavedCount PromisedCoins{GameConfig::KEY::PromisedCoins};  // coins of a won level, until its screen closes
int TakePromisedCoins();                                          // sets PromisedCoins to 0, and returns what it was
void PayPromisedCoins();
inline SavedCount TotalAdCount{GameConfig::KEY::TOTAL_AD_COUNT};
inline SavedCount StartIntAdCount{GameConfig::KEY::START_INT_AD_COUNT, 1};  // interstitials only
inline Saved<float> TotalAdValue{GameConfig::KEY::START_AD_AD_VALUE, 1};
inline SavedCount PlayGamesCount{GameConfig::KEY::Pet_PlayGamesCount};  // levels won while the current egg hatches
inline SavedCount watchVideoCount{GameConfig::KEY::Pet_WatchVideoCount};

// ---- Remaining tools and hints
inline SavedCount OneLineTipCount{GameConfig::KEY::OneLine_Tip_COUNT, 2};
inline SavedCount TapAwayHammerCount{GameConfig::KEY::TapAway_HAMMER_COUNT};
inline SavedCount TapAwayBombCount{GameConfig::KEY::TapAway_BOMB_COUNT};
inline SavedFlag HasUnlockTapAwayHammer{GameConfig::KEY::HasUnlockTapAwayHammer};
inline SavedFlag HasUnlockTapAwayBomb{GameConfig::KEY::HasUnlockTapAwayBomb};
bool HasSetPropData();  // whether the player has received the initial props of triple match
void SetHasSetPropData();
int GetPropDataDefaultCount(std::string_view propName);  // number of these props that the player has now
void SetPropDataDefaultCount(std::string_view propName, int count);

// ---- Albums: unlocked pictures, by name. The latest doll's name is "1" if there is none yet.
bool GetDollUnlock(std::string_view name);
void SetDollUnlock(std::string_view name);
std::string GetLatestDollName();
void SetLatestDollName(std::string_view name);
bool GetVaseUnlock(std::string_view name);
void SetVaseUnlock(std::string_view name);
bool GetPopUnlock(std::string_view name);
void SetPopUnlock(std::string_view name);

// ---- Items that can be chosen, unlocked or bought
GameData::ResState CheckState(const GameData::BaseRes&);
void UnlockRes(const GameData::BaseRes&);

// ---- Eggs and pets
int GetHatchRetainTime();         // seconds until the egg hatches
std::string GetHatchBeginTime();  // Unix seconds; in older saved games a local date and time; "": no egg is hatching
void SetHatchBeginTime(std::string_view moment);
int GetReduceTime();  // seconds by which the player has shortened the hatching
void SetReduceTime(int seconds);
std::string GetLastEggID();  // id of the player's newest pet, hatched or not; "" if there was none yet
void SetLastEggID(std::string_view id);
int GetGainEggNeedLevelNum();  // how many levels the player must finish to get the next egg
void SetGainEggNeedLevelNum(int count);
int GetGainEggRemainLevelNum();  // how many of those levels are left
void SetGainEggRemainLevelNum(int count);
int GetHatchGuideStep();
void SetHatchGuideStep(int step);
bool IsHatchGuideCompleted();
int GetPetItemCount(std::string_view name);  // number of a food, drink or washing item
void SetPetItemCount(std::string_view name, int count);
bool HasDeletedOldPetData();
void SetHasDeletedOldPet();
void DeleteUserPetKeys();

// ---- One-time events: what the player was already shown or has answered
inline SavedFlag RiseUpHasShowGuide{GameConfig::KEY::RiseUpHasShowGuide};
inline SavedFlag HasShownRate{GameConfig::KEY::HasShownRate};
inline SavedFlag HasShowPetNotification{GameConfig::KEY::HasShowPetNotification};
inline SavedFlag HasNotificationAuthority{GameConfig::KEY::HasNotificationAuthority};
inline SavedFlag IsOpenPetNotification{GameConfig::KEY::IsOpenPetNotification};
inline SavedFlag hasShowCalmoFirstLevelGuide{GameConfig::KEY::hasShowCalmoFirstLevelGuide};
inline SavedFlag hasShowFirstLevelGuide{GameConfig::KEY::hasShowFirstLevelGuide};

// ---- Analytics, and the ad that the player came from
inline Saved<bool> OpenTextLogForRelease{GameConfig::KEY::OpenTextLogForRelease};
// True once the game has decided whether our own servers get this player's events
inline Saved<bool> CurrentUserIsAllocationQZLogTask{GameConfig::KEY::UserIsAllocationQZLogTask};
// Our own servers get this player's events
inline Saved<bool> CurrentUserIsExecuteQZLog{GameConfig::KEY::UserIsExecuteQZLog};
inline Saved<std::string> AdjustNetwork{GameConfig::KEY::ADJUST_ATTRIBUTION_NETWORK};
inline Saved<std::string> AdjustCampaign{GameConfig::KEY::ADJUST_ATTRIBUTION_CAMPAIGN};
inline Saved<std::string> AdjustAdgroup{GameConfig::KEY::ADJUST_ATTRIBUTION_ADGROUP};
inline Saved<std::string> AdjustAdid{GameConfig::KEY::ADJUST_ATTRIBUTION_ADID};

}  // namespace UserData

#endif
