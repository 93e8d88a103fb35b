// What the player has reached, won and been told. It is kept for good, and saved whenever it changes.
//
// Categories and levels go by their ids: "WaterSort", and what the category's list calls the level. Levels are counted
// from 1.
#ifndef DATA_USER_DATA_H
#define DATA_USER_DATA_H

#include <vector>

#include "data/engine_setting.h"
#include "data/game_data.h"
#include "data/keys.h"

namespace UserData {

// ---- Where to go on
bool IsCategoryAllFinished(GameCategoryEnum);
int GetCategoryNextLevel(GameCategoryEnum);        // after the last one it is the first again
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

// ---- Levels whose hint the player has
bool GetCategoryLevelHinted(std::string_view categoryId, std::string_view levelId);
void SetCategoryLevelHinted(std::string_view categoryId, std::string_view levelId);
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
void SetLastPageIndex(int page);  // of the level list on the home screen
int GetLastLevelIndex();          // started last from that list
void SetLastLevelIndex(int level);
inline Once HasTapRandomBtn{GameConfig::KEY::HasTapRandomBtn};

// ---- Versions of the downloaded lists; -1: that of the package
inline Kept<int> gameCategoryList_Version{GameConfig::KEY::GameCategory_Version, -1};
inline Kept<int> calmoGameLevelList_Version{GameConfig::KEY::CalmoLevelList_Version, -1};
inline Kept<int> paperFoldLevelList_Version{GameConfig::KEY::PaperFoldLevelList_Version, -1};
inline Kept<int> waterSortLevelList_Version{GameConfig::KEY::WaterSortLevelList_Version, -1};
inline Kept<int> oneLineLevelList_Version{GameConfig::KEY::OneLineLevelList_Version, -1};
inline Kept<int> riseUpLevelList_Version{GameConfig::KEY::RiseUpLevelList_Version, -1};
inline Kept<int> polySphereLevelList_Version{GameConfig::KEY::PolySphereLevelList_Version, -1};
inline Kept<int> tapAwayLevelList_Version{GameConfig::KEY::TapAwayLevelList_Version, -1};
inline Kept<int> jigsawLevelList_Version{GameConfig::KEY::JigsawLevelList_Version, -1};
inline Kept<int> tripleMatchData_Version{GameConfig::KEY::TripleMatchData_Version, -1};
void RestJsonVersion();  // all of them are downloaded again

// ---- Coins and counters
inline KeptCount Money{GameConfig::KEY::MONEY};                  // coins
inline KeptCount TotalGetMoney{GameConfig::KEY::TotalGetMoney};  // all that were ever gained
void AddMoney(int count);                                        // below 0 they are spent
inline KeptCount PromisedCoins{GameConfig::KEY::PromisedCoins};  // for a won level, as long as its screen is open
int TakePromisedCoins();                                         // then they are promised no more
void PayPromisedCoins();
inline KeptCount TotalAdCount{GameConfig::KEY::TOTAL_AD_COUNT};
inline KeptCount StartIntAdCount{GameConfig::KEY::START_INT_AD_COUNT, 1};  // interstitials only
inline Kept<float> TotalAdValue{GameConfig::KEY::START_AD_AD_VALUE, 1};
inline KeptCount PlayGamesCount{GameConfig::KEY::Pet_PlayGamesCount};  // levels and videos, as the pets count them
inline KeptCount watchVideoCount{GameConfig::KEY::Pet_WatchVideoCount};

// ---- Tools and hints that are left
inline KeptCount OneLineTipCount{GameConfig::KEY::OneLine_Tip_COUNT, 2};
inline KeptCount TapAwayHammerCount{GameConfig::KEY::TapAway_HAMMER_COUNT};
inline KeptCount TapAwayBombCount{GameConfig::KEY::TapAway_BOMB_COUNT};
inline Once HasUnlockTapAwayHammer{GameConfig::KEY::HasUnlockTapAwayHammer};
inline Once HasUnlockTapAwayBomb{GameConfig::KEY::HasUnlockTapAwayBomb};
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
bool GetPopUnlock(std::string_view name);
void SetPopUnlock(std::string_view name);

// ---- Whatever can be chosen, unlocked or bought
GameData::ResState CheckState(const GameData::BaseRes&);
void UnlockRes(const GameData::BaseRes&);

// ---- Eggs and pets
int GetHatchRetainTime();         // seconds until the egg hatches
std::string GetHatchBeginTime();  // Unix seconds, or the local time in older saved games. "": no egg hatches
void SetHatchBeginTime(std::string_view moment);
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
int GetPetItemCount(std::string_view name);  // food, drink and things to wash with
void SetPetItemCount(std::string_view name, int count);
bool HasDeletedOldPetData();
void SetHasDeletedOldPet();
void DeleteUserPetKeys();

// ---- What the player was shown, asked and told
inline Once RiseUpHasShowGuide{GameConfig::KEY::RiseUpHasShowGuide};
inline Once HasShownRate{GameConfig::KEY::HasShownRate};
inline Once HasShowPetNotification{GameConfig::KEY::HasShowPetNotification};
inline Once HasNotificationAuthority{GameConfig::KEY::HasNotificationAuthority};
inline Once IsOpenPetNotification{GameConfig::KEY::IsOpenPetNotification};
inline Once hasShowCalmoFirstLevelGuide{GameConfig::KEY::hasShowCalmoFirstLevelGuide};
inline Once hasShowFirstLevelGuide{GameConfig::KEY::hasShowFirstLevelGuide};

// ---- Logs, and where the player came from
inline Kept<bool> OpenTextLogForRelease{GameConfig::KEY::OpenTextLogForRelease};
inline Kept<bool> CurrentUserIsAllocationQZLogTask{GameConfig::KEY::UserIsAllocationQZLogTask};  // the lot was drawn,
inline Kept<bool> CurrentUserIsExecuteQZLog{GameConfig::KEY::UserIsExecuteQZLog};  // and fell on this player
inline Kept<std::string> AdjustNetwork{GameConfig::KEY::ADJUST_ATTRIBUTION_NETWORK};
inline Kept<std::string> AdjustCampaign{GameConfig::KEY::ADJUST_ATTRIBUTION_CAMPAIGN};
inline Kept<std::string> AdjustAdgroup{GameConfig::KEY::ADJUST_ATTRIBUTION_ADGROUP};
inline Kept<std::string> AdjustAdid{GameConfig::KEY::ADJUST_ATTRIBUTION_ADID};

}  // namespace UserData

#endif
