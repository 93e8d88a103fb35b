// What the player has reached, won and been told. It is kept for good, and saved whenever it changes.
//
// Categories and levels go by their ids: "WaterSort", and what the category's list calls the level. Levels are counted
// from 1.
#ifndef DATA_USER_DATA_H
#define DATA_USER_DATA_H

#include <vector>

#include "data/engine_setting.h"
#include "data/game_data.h"

namespace UserData {

// ---- Where to go on
bool IsCategoryAllFinished(GameCategoryEnum);
int GetCategoryNextLevel(GameCategoryEnum);        // the one to play next; 0: it has no levels
int GetCurrentLevelIndexWithId(GameCategoryEnum);  // of the level that was entered last, or -1
inline int AutoUnlockLevelIndex = 0;               // is open although nobody has unlocked it yet

// ---- Levels finished
int GetCategoryLevel(std::string_view categoryId);  // how many there are, plus 1
void SetCategoryLevel(std::string_view categoryId, int level);
int GetCategoryLastLevel(std::string_view categoryId);  // the last one
void SetCategoryLastLevel(std::string_view categoryId, int level);
bool GetCategoryLevelFinished(std::string_view categoryId, std::string_view levelId);
void SetCategoryLevelFinished(std::string_view categoryId, std::string_view levelId);
std::vector<std::string> GetCategoryLevelFinishedList(std::string_view categoryId);  // in the order of finishing
void SetCategoryLevelFinishedList(std::string_view categoryId, const std::vector<std::string>& levelIds);
void AddCategoryLevelFinishedList(std::string_view categoryId, std::string_view levelId);
void ClearCategoryLevelFinishedList(std::string_view categoryId);

// ---- Levels whose hint the player has
bool GetCategoryLevelHinted(std::string_view categoryId, std::string_view levelId);
void SetCategoryLevelHinted(std::string_view categoryId, std::string_view levelId);
std::vector<std::string> GetCategoryLevelHintedList(std::string_view categoryId);
void SetCategoryLevelHintedList(std::string_view categoryId, const std::vector<std::string>& levelIds);
void AddCategoryLevelHintedList(std::string_view categoryId, std::string_view levelId);

// ---- Levels entered and unlocked
std::string GetCurrentCategoryLevelId(std::string_view categoryId);  // entered last
void SetCurrentCategoryLevelId(std::string_view categoryId, std::string_view levelId);
int GetCurrentLevelStartedCategoryLevelId(std::string_view categoryId, std::string_view levelId);  // 1: started before
void SetCurrentLevelStartedCategoryLevelId(std::string_view categoryId, std::string_view levelId);
bool GetLevelUnlockCategoryLevelId(std::string_view categoryId, std::string_view levelId);
void SetLevelUnlockCategoryLevelId(std::string_view categoryId, std::string_view levelId);

// ---- Categories
bool GetGameCategoryUnlock(std::string_view categoryId);
void SetGameCategoryUnlock(std::string_view categoryId);
std::string GetCurrentBeginCategory();  // entered from the home screen; "": none yet
void SetCurrentBeginCategory(std::string_view categoryId);
std::string GetCurrentRandomCategory();  // picked by chance and not finished yet, or ""
void SetCurrentRandomCategory(std::string_view categoryId);
bool IsRandomChosen(GameCategoryEnum);  // chance has picked it already
void SetRandomChosen(GameCategoryEnum, int value);
int GetLastPageIndex();  // of the level list on the home screen
void SetLastPageIndex(int page);
int GetLastLevelIndex();  // started last from that list
void SetLastLevelIndex(int level);
inline Once HasTapRandomBtn{"User_K_HasTapRandomBtn"};

// ---- Versions of the downloaded lists; -1: that of the package
inline Kept<int> gameCategoryList_Version{"GameCategory_Version", -1};
inline Kept<int> calmoGameLevelList_Version{"CalmoLevelList_Version", -1};
inline Kept<int> paperFoldLevelList_Version{"PaperFoldLevelList_Version", -1};
inline Kept<int> waterSortLevelList_Version{"WaterSortLevelList_Version", -1};
inline Kept<int> oneLineLevelList_Version{"OneLineLevelList_Version", -1};
inline Kept<int> riseUpLevelList_Version{"RiseUpLevelList_Version", -1};
inline Kept<int> polySphereLevelList_Version{"PolySphereLevelList_Version", -1};
inline Kept<int> tapAwayLevelList_Version{"TapAwayLevelList_Version", -1};
inline Kept<int> jigsawLevelList_Version{"JigsawLevelList_Version", -1};
inline Kept<int> tripleMatchData_Version{"TripleMatchData_Version", -1};
void RestJsonVersion();  // all of them are downloaded again

// ---- Coins and counters
inline KeptCount Money{"Money"};                                      // coins
inline KeptCount TotalGetMoney{"User_K_User_Current_TotalGetMoney"};  // all that were ever gained
void AddMoney(int count);                                             // below 0 they are spent
inline KeptCount TotalAdCount{"TotalAdCount"};
inline KeptCount StartIntAdCount{"StartIntAdCount", 1};  // interstitials only
inline Kept<float> TotalAdValue{"StartWatchVideoAdValue", 1};
inline KeptCount PlayGamesCount{"PlayGamesCount"};  // levels and videos, as the pets count them
inline KeptCount watchVideoCount{"WatchVideoCount"};

// ---- Tools and hints that are left
inline KeptCount OneLineTipCount{"OneLine_TipCount", 2};
inline KeptCount TapAwayHammerCount{"TapAway_HammerCount"};
inline KeptCount TapAwayBombCount{"TapAway_BombCount"};
inline Once HasUnlockTapAwayHammer{"User_K_HasUnlockTapAwayHammer"};
inline Once HasUnlockTapAwayBomb{"User_K_HasUnlockTapAwayBomb"};
bool HasSetPropData();  // the first props of triple match were given
void SetHasSetPropData();
int GetPropDataDefaultCount(std::string_view propName);  // how many there are now
void SetPropDataDefaultCount(std::string_view propName, int count);

// ---- Albums, by the names of their pictures; the latest is "1" while there is none
bool GetDollUnlock(std::string_view name);
void SetDollUnlock(std::string_view name);
std::string GetLatestDollName();
void SetLatestDollName(std::string_view name);
bool GetVaseUnlock(std::string_view name);
void SetVaseUnlock(std::string_view name);
std::string GetLatestVaseName();
void SetLatestVaseName(std::string_view name);
bool GetPopUnlock(std::string_view name);
void SetPopUnlock(std::string_view name);
std::string GetLatestPopName();
void SetLatestPopName(std::string_view name);

// ---- Whatever can be chosen, unlocked or bought
GameData::ResState CheckState(const GameData::BaseRes&);
bool HasUnlockRes(const GameData::BaseRes&);
void UnlockRes(const GameData::BaseRes&);

// ---- Eggs and pets
int GetHatchRetainTime();         // seconds until the egg hatches
std::string GetHatchBeginTime();  // "12/26/2026 18:05:00"; "": no egg hatches
void SetHatchBeginTime(std::string_view dateTime);
int GetReduceTime();  // seconds that the player has won
void SetReduceTime(int seconds);
std::string GetLastEggID();  // "": there was none yet
void SetLastEggID(std::string_view id);
int GetGainEggNeedLevelNum();  // levels from one egg to the next
void SetGainEggNeedLevelNum(int count);
int GetGainEggRemainLevelNum();  // how many of them are left
void SetGainEggRemainLevelNum(int count);
int GetHatchGuideStep();
void SetHatchGuideStep(int step);
bool IsHatchGuideCompleted();
bool GetIsSpeedUpGuideCompleted();
void SetIsSpeedUpGuideCompleted();
int GetPetItemCount(std::string_view name);  // food, drink and things to wash with
void SetPetItemCount(std::string_view name, int count);
bool HasDeletedOldPetData();
void SetHasDeletedOldPet();
void DeleteUserPetKeys();

// ---- What the player was shown, asked and told
inline Once RiseUpHasShowGuide{"Rise_up_show_guide_view"};
inline Once HasShownRate{"User_K_User_Current_HasShownRate"};
inline Once HasShowPetNotification{"User_K_User_Current_HasShowPetNotification"};
inline Once HasNotificationAuthority{"User_K_User_Current_HasNotificationAuthority"};
inline Once IsOpenPetNotification{"User_K_User_Current_IsOpenPetNotification"};
inline Once hasShowCalmoFirstLevelGuide{"User_K_User_Current_hasShowCalmoFirstLevelGuide"};
inline Once hasShowFirstLevelGuide{"User_K_User_Current_hasShowFirstLevelGuide"};

// ---- Logs, and where the player came from
inline Kept<bool> OpenTextLogForRelease{"OpenTextLogForRelease"};
inline Kept<bool> CurrentUserIsAllocationQZLogTask{"User_Is_Allocation_QZLog_Task"};  // the lot was drawn,
inline Kept<bool> CurrentUserIsExecuteQZLog{"User_Is_Execute_QZLog"};                 // and fell on this player
inline Kept<std::string> AdjustNetwork{"Attribution.network"};
inline Kept<std::string> AdjustCampaign{"Attribution.campaign"};
inline Kept<std::string> AdjustAdgroup{"Attribution.Adgroup"};
inline Kept<std::string> AdjustAdid{"Attribution.Adid"};

void TestClearAllPreferences();  // the game is as new

}  // namespace UserData

#endif
