#include "data/user_data.h"

#include <algorithm>

#include "data/data_manager.h"
#include "data/game_setup.h"
#include "data/pet_data.h"
#include "data/sr_options.h"
#include "engine/store/formats.h"
#include "engine/time.h"

namespace {

constexpr int lastHatchGuideStep = 4;

std::string Key(std::string_view family, std::string_view name) { return std::string(family) + std::string(name); }
std::string Key(std::string_view family, std::string_view categoryId, std::string_view levelId) {
  return Key(family, categoryId) + "_" + std::string(levelId);
}

int Get(std::string_view key, int otherwise = 0) { return AsCount(EngineSetting::GetInt(key, otherwise)); }
std::string GetText(std::string_view key, std::string_view otherwise = "") {
  return EngineSetting::GetString(key, otherwise);
}
bool IsMarked(std::string_view key) { return Get(key) == 1; }

void Set(std::string_view key, int value) {
  EngineSetting::SetInt(key, value);
  EngineSetting::Save();
}
void Set(std::string_view key, std::string_view text) {
  EngineSetting::SetString(key, text);
  EngineSetting::Save();
}
void Mark(std::string_view key) { Set(key, 1); }

// ---- Lists of ids: "3,7,12"

std::vector<std::string> GetIds(std::string_view key) {
  std::string text = GetText(key);
  std::vector<std::string> ids;
  for (size_t start = 0; !text.empty() && start <= text.size();) {
    ids.push_back(text.substr(start, text.find(',', start) - start));
    start += ids.back().size() + 1;
  }
  return ids;
}

void SetIds(std::string_view key, const std::vector<std::string>& ids) {
  std::string text;
  for (const std::string& id : ids) text += (&id == ids.data() ? "" : ",") + id;
  Set(key, text);
}

bool Holds(const std::vector<std::string>& ids, std::string_view id) { return std::ranges::count(ids, id) > 0; }

void AddId(std::string_view key, std::string_view id) {
  std::vector<std::string> ids = GetIds(key);
  if (Holds(ids, id)) return;
  if (id.find(',') != id.npos) return LogError("This can't be the id of a level: " + std::string(id));
  ids.emplace_back(id);
  SetIds(key, ids);
}

// ---- The families of keys, one for each category, level or thing

constexpr std::string_view categoryLevel = "CategoryLevel_", categoryLastLevel = "CategoryLastLevel_",
                           finishedList = "CategoryLevelFinishedList_", hintedList = "CategoryLevelHintedList_",
                           currentLevelId = "CurrentCategoryLevelID_",
                           levelStarted = "CurrentLevelStartedCategoryLevelID_",
                           levelUnlock = "LevelUnlockedCategoryLevelID_", categoryUnlock = "game_category_unlock_",
                           randomChosen = "IsRandomChosen", dollUnlock = "Catch_doll_unlock_",
                           vaseUnlock = "Vase_unlock_", popUnlock = "Pop_unlock_", resUnlock = "res_unlock_",
                           petItemCount = "Egg_Item_COUNT_", propCount = "TripleMatchPropData_";

}  // namespace

namespace UserData {

// ---- Where to go on

bool IsCategoryAllFinished(GameCategoryEnum category) {
  std::vector<std::string> finished = GetCategoryLevelFinishedList(NameOf(category));
  return std::ranges::all_of(GameData::LevelIds(category), [&](const std::string& id) { return Holds(finished, id); });
}

int GetCategoryNextLevel(GameCategoryEnum category) {
  std::vector<std::string> ids = GameData::LevelIds(category);
  std::vector<std::string> finished = GetCategoryLevelFinishedList(NameOf(category));
  if (ids.empty()) return 0;
  auto next = std::ranges::find_if(ids, [&](const std::string& id) { return !Holds(finished, id); });
  int current = GetCurrentLevelIndexWithId(category);
  bool playsCurrent = current != -1 && SROptions::IsPalyLastLevel && GameSetup::appConfig().InDebugMode;
  if (next != ids.end()) return playsCurrent ? current : int(next - ids.begin()) + 1;
  return std::max(GetCategoryLastLevel(NameOf(category)), 0) % int(ids.size()) + 1;
}

int GetCurrentLevelIndexWithId(GameCategoryEnum category) {
  std::vector<std::string> ids = GameData::LevelIds(category);
  std::string current = GetCurrentCategoryLevelId(NameOf(category));
  auto found = current.empty() ? ids.end() : std::ranges::find(ids, current);
  return found == ids.end() ? -1 : int(found - ids.begin()) + 1;
}

// ---- Levels

int GetCategoryLevel(std::string_view categoryId) { return Get(Key(categoryLevel, categoryId), 1); }
void SetCategoryLevel(std::string_view categoryId, int level) { Set(Key(categoryLevel, categoryId), level); }
int GetCategoryLastLevel(std::string_view categoryId) { return Get(Key(categoryLastLevel, categoryId), 1); }
void SetCategoryLastLevel(std::string_view categoryId, int level) { Set(Key(categoryLastLevel, categoryId), level); }

bool GetCategoryLevelFinished(std::string_view categoryId, std::string_view levelId) {
  return Holds(GetCategoryLevelFinishedList(categoryId), levelId);
}
void SetCategoryLevelFinished(std::string_view categoryId, std::string_view levelId) {
  AddCategoryLevelFinishedList(categoryId, levelId);
}
std::vector<std::string> GetCategoryLevelFinishedList(std::string_view categoryId) {
  return GetIds(Key(finishedList, categoryId));
}
void SetCategoryLevelFinishedList(std::string_view categoryId, const std::vector<std::string>& levelIds) {
  SetIds(Key(finishedList, categoryId), levelIds);
}
void AddCategoryLevelFinishedList(std::string_view categoryId, std::string_view levelId) {
  AddId(Key(finishedList, categoryId), levelId);
}
void ClearCategoryLevelFinishedList(std::string_view categoryId) {
  EngineSetting::Remove(Key(finishedList, categoryId));
}

bool GetCategoryLevelHinted(std::string_view categoryId, std::string_view levelId) {
  return Holds(GetCategoryLevelHintedList(categoryId), levelId);
}
void SetCategoryLevelHinted(std::string_view categoryId, std::string_view levelId) {
  AddCategoryLevelHintedList(categoryId, levelId);
}
std::vector<std::string> GetCategoryLevelHintedList(std::string_view categoryId) {
  return GetIds(Key(hintedList, categoryId));
}
void SetCategoryLevelHintedList(std::string_view categoryId, const std::vector<std::string>& levelIds) {
  SetIds(Key(hintedList, categoryId), levelIds);
}
void AddCategoryLevelHintedList(std::string_view categoryId, std::string_view levelId) {
  AddId(Key(hintedList, categoryId), levelId);
}

std::string GetCurrentCategoryLevelId(std::string_view categoryId) { return GetText(Key(currentLevelId, categoryId)); }
void SetCurrentCategoryLevelId(std::string_view categoryId, std::string_view levelId) {
  Set(Key(currentLevelId, categoryId), levelId);
}
int GetCurrentLevelStartedCategoryLevelId(std::string_view categoryId, std::string_view levelId) {
  return Get(Key(levelStarted, categoryId, levelId));
}
void SetCurrentLevelStartedCategoryLevelId(std::string_view categoryId, std::string_view levelId) {
  Mark(Key(levelStarted, categoryId, levelId));
}
bool GetLevelUnlockCategoryLevelId(std::string_view categoryId, std::string_view levelId) {
  return IsMarked(Key(levelUnlock, categoryId, levelId));
}
void SetLevelUnlockCategoryLevelId(std::string_view categoryId, std::string_view levelId) {
  Mark(Key(levelUnlock, categoryId, levelId));
}

// ---- Categories

bool GetGameCategoryUnlock(std::string_view categoryId) { return IsMarked(Key(categoryUnlock, categoryId)); }
void SetGameCategoryUnlock(std::string_view categoryId) { Mark(Key(categoryUnlock, categoryId)); }
std::string GetCurrentBeginCategory() { return GetText("CurrentBeginCategory"); }
void SetCurrentBeginCategory(std::string_view categoryId) { Set("CurrentBeginCategory", categoryId); }
std::string GetCurrentRandomCategory() { return GetText("CurrentRandomCategory"); }
void SetCurrentRandomCategory(std::string_view categoryId) { Set("CurrentRandomCategory", categoryId); }
bool IsRandomChosen(GameCategoryEnum category) { return IsMarked(Key(randomChosen, NameOf(category))); }
void SetRandomChosen(GameCategoryEnum category, int value) { Set(Key(randomChosen, NameOf(category)), value); }
int GetLastPageIndex() { return Get("LastPageIndex"); }
void SetLastPageIndex(int page) { Set("LastPageIndex", page); }
int GetLastLevelIndex() { return Get("LastLevelIndex"); }
void SetLastLevelIndex(int level) { Set("LastLevelIndex", level); }

void RestJsonVersion() {
  for (auto* version :
       {&gameCategoryList_Version, &calmoGameLevelList_Version, &paperFoldLevelList_Version,
        &waterSortLevelList_Version, &oneLineLevelList_Version, &riseUpLevelList_Version, &polySphereLevelList_Version,
        &tapAwayLevelList_Version, &jigsawLevelList_Version, &tripleMatchData_Version})
    *version = -1;
}

// ---- Coins, tools and albums

void AddMoney(int count) {
  Money = Money + AsCount(count);
  if (count > 0) TotalGetMoney = TotalGetMoney + AsCount(count);
}

bool HasSetPropData() { return IsMarked("TripleMatchSetPropData"); }
void SetHasSetPropData() { Mark("TripleMatchSetPropData"); }
int GetPropDataDefaultCount(std::string_view propName) { return Get(Key(propCount, propName)); }
void SetPropDataDefaultCount(std::string_view propName, int count) { Set(Key(propCount, propName), count); }

bool GetDollUnlock(std::string_view name) { return IsMarked(Key(dollUnlock, name)); }
void SetDollUnlock(std::string_view name) { Mark(Key(dollUnlock, name)); }
std::string GetLatestDollName() { return GetText("CatchDollLatestName", "1"); }
void SetLatestDollName(std::string_view name) { Set("CatchDollLatestName", name); }
bool GetVaseUnlock(std::string_view name) { return IsMarked(Key(vaseUnlock, name)); }
void SetVaseUnlock(std::string_view name) { Mark(Key(vaseUnlock, name)); }
std::string GetLatestVaseName() { return GetText("VaseLatestName", "1"); }
void SetLatestVaseName(std::string_view name) { Set("VaseLatestName", name); }
bool GetPopUnlock(std::string_view name) { return IsMarked(Key(popUnlock, name)); }
void SetPopUnlock(std::string_view name) { Mark(Key(popUnlock, name)); }
std::string GetLatestPopName() { return GetText("PopLatestName", "1"); }
void SetLatestPopName(std::string_view name) { Set("PopLatestName", name); }

GameData::ResState CheckState(const GameData::BaseRes& res) {
  if (res.State == "ad") return GameData::ResState::Ad;
  return res.State == "cost" ? GameData::ResState::Cost : GameData::ResState::Free;
}
bool HasUnlockRes(const GameData::BaseRes& res) { return res.State == "free" || Get(Key(resUnlock, res.Name)) != 0; }
void UnlockRes(const GameData::BaseRes& res) { Mark(Key(resUnlock, res.Name)); }

// ---- Eggs and pets

int GetHatchRetainTime() {
  auto begin = ParseDateTime(GetHatchBeginTime());
  if (!begin) return 0;
  std::int64_t passed = UnixSeconds() - UnixSecondsOf(*begin);
  return std::max(AsCount(GameData::HATCH_TOTAL_TIME - passed - GetReduceTime()), 0);
}

std::string GetHatchBeginTime() { return GetText("Begin_Hatch_Time"); }
void SetHatchBeginTime(std::string_view dateTime) { Set("Begin_Hatch_Time", dateTime); }
int GetReduceTime() { return Get("Egg_Hatch_Reduce_Time"); }
void SetReduceTime(int seconds) { Set("Egg_Hatch_Reduce_Time", seconds); }
std::string GetLastEggID() { return GetText("Last_Egg_ID"); }
void SetLastEggID(std::string_view id) { Set("Last_Egg_ID", id); }
int GetGainEggNeedLevelNum() { return Get("Gain_Egg_NEED_Level_Num"); }
void SetGainEggNeedLevelNum(int count) { Set("Gain_Egg_NEED_Level_Num", count); }
int GetGainEggRemainLevelNum() { return Get("Gain_Egg_Remain_Level_Num"); }
void SetGainEggRemainLevelNum(int count) { Set("Gain_Egg_Remain_Level_Num", count); }
int GetHatchGuideStep() { return Get("Hatch_Guide_Step"); }
void SetHatchGuideStep(int step) { Set("Hatch_Guide_Step", step); }
bool IsHatchGuideCompleted() { return GetHatchGuideStep() > lastHatchGuideStep; }
bool GetIsSpeedUpGuideCompleted() { return IsMarked("Is_Speed_Up_Guide_Completed"); }
void SetIsSpeedUpGuideCompleted() { Mark("Is_Speed_Up_Guide_Completed"); }
int GetPetItemCount(std::string_view name) { return Get(Key(petItemCount, name)); }
void SetPetItemCount(std::string_view name, int count) { Set(Key(petItemCount, name), count); }
bool HasDeletedOldPetData() { return IsMarked("HasDeletedOldPetData"); }
void SetHasDeletedOldPet() { Mark("HasDeletedOldPetData"); }

void DeleteUserPetKeys() {
  for (const char* key :
       {"PlayGamesCount", "WatchVideoCount", "User_K_User_Current_HasShowPetNotification",
        "User_K_User_Current_IsOpenPetNotification", "Begin_Hatch_Time", "Last_Egg_ID", "Gain_Egg_NEED_Level_Num",
        "Gain_Egg_Remain_Level_Num", "Egg_Hatch_Reduce_Time", "Is_Speed_Up_Guide_Completed", "Hatch_Guide_Step"})
    EngineSetting::Remove(key);
}

void TestClearAllPreferences() { DataManager::ClearSaveData(); }

}  // namespace UserData
