/*
 * Stores the player's progress, coins, unlocked items and pet data as key-value settings. Small
 * helpers at the top read and write numbers, marks (the value 1) and lists of ids joined by
 * commas; writing through them saves at once. Many keys are patterns filled with a category, level
 * or item name, so each of these has its own entry. The next level is derived from the level lists
 * and the finished ids, and the remaining hatching time from the stored start and the clock.
 */
#include "data/user_data.h"

#include <algorithm>
#include <ranges>

#include "data/game_setup.h"
#include "data/lists.h"
#include "data/pet_data.h"
#include "data/sr_options.h"
#include "engine/store/formats.h"
#include "engine/time.h"
#include "foundation/str.h"
#include "foundation/texts.h"

namespace {

namespace KEY = GameConfig::KEY;
using TextFormatter::Format;

constexpr int lastHatchGuideStep = 4;

// Clamps on reading, not on writing, so a damaged or oversized number in a saved game is limited
// before a caller computes with it. The default is clamped too.
int Get(std::string_view key, int otherwise = 0) { return ClampCount(EngineSetting::GetInt(key, otherwise)); }
std::string GetText(std::string_view key, std::string_view otherwise = "") {
  return EngineSetting::GetString(key, otherwise);
}
// Only exactly 1 counts as marked; a missing key reads as 0 and so as unmarked.
bool IsMarked(std::string_view key) { return Get(key) == 1; }

// Saves with every call, so a change doesn't wait for a later save. Calling this in a loop saves
// just as often.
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
  // A missing key and an empty text both mean no ids, so an empty list written by SetIds is read
  // back as empty.
  const std::string text = GetText(key);
  return text.empty() ? std::vector<std::string>() : Str::SplitAt(text, ',');
}

void SetIds(std::string_view key, const std::vector<std::string>& ids) {
  std::string text;
  // Compares addresses, not values, to find the first element. The comma is therefore left out
  // only once, even if the first id occurs again later.
  for (const std::string& id : ids) text += (&id == ids.data() ? "" : ",") + id;
  Set(key, text);
}

// Compares whole parts, so "1" is not found in "12,3". It searches the stored text directly and
// builds no list.
bool HasId(std::string_view key, std::string_view id) {
  const std::string text = GetText(key);
  return std::ranges::any_of(std::views::split(text, ','), [&](auto part) { return std::ranges::equal(part, id); });
}

bool Holds(const std::vector<std::string>& ids, std::string_view id) { return std::ranges::count(ids, id) > 0; }

// New ids go to the end, so the list keeps the order in which they were added. An id that is
// already there causes no write.
void AddId(std::string_view key, std::string_view id) {
  std::vector<std::string> ids = GetIds(key);
  if (Holds(ids, id)) return;
  // A comma inside an id would turn it into two ids at the next read, so such an id is refused and
  // logged.
  if (id.find(',') != id.npos) return LogError("Invalid level id \"" + std::string(id) + "\"");
  ids.emplace_back(id);
  SetIds(key, ids);
}

// An empty id stands for a missing level, which counts as finished.
bool IsDone(const std::vector<std::string>& finished, std::string_view id) { return id.empty() || Holds(finished, id); }

}  // namespace

namespace UserData {

// ---- Which level comes next

bool IsCategoryAllFinished(GameCategoryEnum category) {
  // Reads the finished list once for all levels, where GetCategoryLevelFinished would read the
  // setting again for each. A category without levels counts as finished, because all_of is true
  // for an empty list.
  std::vector<std::string> finished = GetCategoryLevelFinishedList(NameOf(category));
  return std::ranges::all_of(GameData::LevelIds(category), [&](const std::string& id) { return IsDone(finished, id); });
}

// Returns a level number counted from 1. It is the first unfinished level in list order, so gaps
// are filled first: with levels 1, 2 and 4 finished, it is 3. Once all are finished, the levels
// repeat in a circle.
int GetCategoryNextLevel(GameCategoryEnum category) {
  std::vector<std::string> ids = GameData::LevelIds(category);
  std::vector<std::string> finished = GetCategoryLevelFinishedList(NameOf(category));
  auto next = std::ranges::find_if(ids, [&](const std::string& id) { return !IsDone(finished, id); });
  int current = GetCurrentLevelIndexWithId(category);
  // The level started last takes precedence only if it is still in the list, the tester's switch
  // is on and the game runs in debug mode. It has no effect once all levels are finished.
  bool playsCurrent = current != -1 && SROptions::IsPalyLastLevel && GameSetup::appConfig().InDebugMode;
  if (next != ids.end()) return playsCurrent ? current : int(next - ids.begin()) + 1;
  const int last = std::max(GetCategoryLastLevel(NameOf(category)), 0);
  // Continues after the last level and wraps around: of 5 levels, 3 leads to 4 and 5 leads to 5 %
  // 5 + 1 = 1. An empty list is handled separately, as a modulo by zero is undefined; the max
  // above keeps the result at 1 or more.
  return (ids.empty() ? last : last % int(ids.size())) + 1;
}

int GetCurrentLevelIndexWithId(GameCategoryEnum category) {
  // The index counts from 1, like the result of GetCategoryNextLevel, which returns it unchanged.
  // 0 becomes -1, the value that method tests for.
  const int index = GameData::IndexOf(category, GetCurrentCategoryLevelId(NameOf(category)));
  return index == 0 ? -1 : index;
}

// ---- Levels

int GetCategoryLevel(std::string_view categoryId) { return Get(Format(KEY::CATEGORY_LEVEL, categoryId), 1); }
void SetCategoryLevel(std::string_view categoryId, int level) { Set(Format(KEY::CATEGORY_LEVEL, categoryId), level); }
// Reads 1 before anything is stored, so a finished category of several levels without a stored
// last level continues with level 2.
int GetCategoryLastLevel(std::string_view categoryId) { return Get(Format(KEY::CATEGORY_LAST_LEVEL, categoryId), 1); }
void SetCategoryLastLevel(std::string_view categoryId, int level) {
  Set(Format(KEY::CATEGORY_LAST_LEVEL, categoryId), level);
}

bool GetCategoryLevelFinished(std::string_view categoryId, std::string_view levelId) {
  return HasId(Format(KEY::CATEGORY_LEVEL_FINISHED_LIST, categoryId), levelId);
}
// Can be called again for the same level without harm, since AddId ignores ids that are already
// listed.
void SetCategoryLevelFinished(std::string_view categoryId, std::string_view levelId) {
  AddCategoryLevelFinishedList(categoryId, levelId);
}
std::vector<std::string> GetCategoryLevelFinishedList(std::string_view categoryId) {
  return GetIds(Format(KEY::CATEGORY_LEVEL_FINISHED_LIST, categoryId));
}
// Replaces the whole list, whereas AddCategoryLevelFinishedList extends it. The ids are written
// without the comma check in AddId, so callers must pass ids without commas.
void SetCategoryLevelFinishedList(std::string_view categoryId, const std::vector<std::string>& levelIds) {
  SetIds(Format(KEY::CATEGORY_LEVEL_FINISHED_LIST, categoryId), levelIds);
}
void AddCategoryLevelFinishedList(std::string_view categoryId, std::string_view levelId) {
  AddId(Format(KEY::CATEGORY_LEVEL_FINISHED_LIST, categoryId), levelId);
}

bool GetCategoryLevelHinted(std::string_view categoryId, std::string_view levelId) {
  return HasId(Format(KEY::CATEGORY_LEVEL_HINTED_LIST, categoryId), levelId);
}
void SetCategoryLevelHinted(std::string_view categoryId, std::string_view levelId) {
  AddCategoryLevelHintedList(categoryId, levelId);
}
void AddCategoryLevelHintedList(std::string_view categoryId, std::string_view levelId) {
  AddId(Format(KEY::CATEGORY_LEVEL_HINTED_LIST, categoryId), levelId);
}

std::string GetCurrentCategoryLevelId(std::string_view categoryId) {
  return GetText(Format(KEY::CURRENT_CATEGORY_LEVEL_ID, categoryId));
}
void SetCurrentCategoryLevelId(std::string_view categoryId, std::string_view levelId) {
  Set(Format(KEY::CURRENT_CATEGORY_LEVEL_ID, categoryId), levelId);
}
// Returns a number, not a bool: 0 until SetCurrentLevelStartedCategoryLevelId has marked the
// level, then 1.
int GetCurrentLevelStartedCategoryLevelId(std::string_view categoryId, std::string_view levelId) {
  return Get(Format(KEY::CURRENT_LEVEL_STARTED_LEVEL_ID, categoryId, levelId));
}
void SetCurrentLevelStartedCategoryLevelId(std::string_view categoryId, std::string_view levelId) {
  Mark(Format(KEY::CURRENT_LEVEL_STARTED_LEVEL_ID, categoryId, levelId));
}
bool GetLevelUnlockCategoryLevelId(std::string_view categoryId, std::string_view levelId) {
  return IsMarked(Format(KEY::CURRENT_LEVEL_UNLOCK_LEVEL_ID, categoryId, levelId));
}
void SetLevelUnlockCategoryLevelId(std::string_view categoryId, std::string_view levelId) {
  Mark(Format(KEY::CURRENT_LEVEL_UNLOCK_LEVEL_ID, categoryId, levelId));
}

// ---- Categories

bool GetGameCategoryUnlock(std::string_view categoryId) {
  return IsMarked(Format(KEY::GAME_CATEGORY_UNLOCK, categoryId));
}
void SetGameCategoryUnlock(std::string_view categoryId) { Mark(Format(KEY::GAME_CATEGORY_UNLOCK, categoryId)); }
std::string GetCurrentBeginCategory() { return GetText(KEY::CURRENT_BEGIN_CATEGORY); }
void SetCurrentBeginCategory(std::string_view categoryId) { Set(KEY::CURRENT_BEGIN_CATEGORY, categoryId); }
std::string GetCurrentRandomCategory() { return GetText(KEY::CURRENT_RANDOM_CATEGORY); }
void SetCurrentRandomCategory(std::string_view categoryId) { Set(KEY::CURRENT_RANDOM_CATEGORY, categoryId); }
bool IsRandomChosen(GameCategoryEnum category) { return IsMarked(Format(KEY::IS_RANDOM_CHOSEN, NameOf(category))); }
// IsRandomChosen is true only for the value 1; any other value, such as 0, takes the mark away.
void SetRandomChosen(GameCategoryEnum category, int value) {
  Set(Format(KEY::IS_RANDOM_CHOSEN, NameOf(category)), value);
}
void SetLastPageIndex(int page) { Set(KEY::LAST_PAGE_INDEX, page); }
int GetLastLevelIndex() { return Get(KEY::LAST_LEVEL_INDEX); }
void SetLastLevelIndex(int level) { Set(KEY::LAST_LEVEL_INDEX, level); }

// Writes -1 through the version pointer of each level list. Lists with a null pointer have no
// version to reset and are passed over.
void RestJsonVersion() {
  for (const GameData::LevelList& list : GameData::LevelLists())
    if (list.version) *list.version = -1;
}

// ---- Coins, tools and albums

void AddMoney(int count) {
  Money = Money + ClampCount(count);
  // Only gains count towards the total, so spending coins never lowers it.
  if (count > 0) TotalGetMoney = TotalGetMoney + ClampCount(count);
}

// Hands out the promised coins once: the promise is set to 0 before the amount is returned, so a
// second call gets 0. The caller must credit the coins, as PayPromisedCoins does. If nothing is
// promised, nothing is written.
int TakePromisedCoins() {
  const int coins = PromisedCoins;
  if (coins != 0) PromisedCoins = 0;
  return coins;
}

// The argument is evaluated first, so the promise is already cleared when the coins are added.
void PayPromisedCoins() { AddMoney(TakePromisedCoins()); }

bool HasSetPropData() { return IsMarked(KEY::TripleMatchHasSetPropData); }
void SetHasSetPropData() { Mark(KEY::TripleMatchHasSetPropData); }
int GetPropDataDefaultCount(std::string_view propName) {
  return Get(Format(KEY::TripleMatchPropDataDefaultCount, propName));
}
void SetPropDataDefaultCount(std::string_view propName, int count) {
  Set(Format(KEY::TripleMatchPropDataDefaultCount, propName), count);
}

bool GetDollUnlock(std::string_view name) { return IsMarked(Format(KEY::CATCH_DOLL_UNLOCK, name)); }
void SetDollUnlock(std::string_view name) { Mark(Format(KEY::CATCH_DOLL_UNLOCK, name)); }
// Falls back to the name "1", so callers get a name even before a doll has been stored.
std::string GetLatestDollName() { return GetText(KEY::CATCH_DOLL_LATESTNAME, "1"); }
void SetLatestDollName(std::string_view name) { Set(KEY::CATCH_DOLL_LATESTNAME, name); }
bool GetVaseUnlock(std::string_view name) { return IsMarked(Format(KEY::VASE_UNLOCK, name)); }
void SetVaseUnlock(std::string_view name) { Mark(Format(KEY::VASE_UNLOCK, name)); }
bool GetPopUnlock(std::string_view name) { return IsMarked(Format(KEY::POP_UNLOCK, name)); }
void SetPopUnlock(std::string_view name) { Mark(Format(KEY::POP_UNLOCK, name)); }

// Any state other than "ad" and "cost" counts as free, including an empty or misspelled one.
GameData::ResState CheckState(const GameData::BaseRes& res) {
  if (res.State == "ad") return GameData::ResState::Ad;
  return res.State == "cost" ? GameData::ResState::Cost : GameData::ResState::Free;
}
// Only sets a mark under the item's name. CheckState doesn't look at it and keeps returning the
// state from the data.
void UnlockRes(const GameData::BaseRes& res) { Mark(Format(KEY::RES_UNLOCK, res.Name)); }

// ---- Eggs and pets

int GetHatchRetainTime() {
  // The stored start may be Unix seconds or a local date and time. Both are tried, and a valid
  // date takes precedence; if neither fits, as with an egg that has no readable start, the result
  // is 0.
  const std::string text = GetHatchBeginTime();
  std::optional<std::int64_t> begin = ParseWhole(text);
  if (auto local = ParseDateTime(text)) begin = UnixSecondsOf(*local);
  if (!begin) return 0;
  // Corrects a damaged time, and a time in the future: the clock was ahead when the egg came.
  begin = std::clamp<std::int64_t>(*begin, 0, UnixSeconds());
  // Although this is a getter, it may write: a corrected or converted start is stored, so later
  // calls find plain seconds. The comparison avoids a save on each call when nothing has changed.
  const std::string moment = std::to_string(*begin);
  if (text != moment) SetHatchBeginTime(moment);  // replaces the local time of older saved games
  // If the total were 3600 seconds, an egg started 1000 seconds ago with a reduction of 600 would
  // have 2000 left. An overdue egg gives 0, never a negative time. The difference is clamped as a
  // wide number before it becomes an int.
  return std::max(ClampCount(GameData::HATCH_TOTAL_TIME - (UnixSeconds() - *begin) - GetReduceTime()), 0);
}

std::string GetHatchBeginTime() { return GetText(KEY::HATCH_BEGIN_TIME); }
void SetHatchBeginTime(std::string_view dateTime) { Set(KEY::HATCH_BEGIN_TIME, dateTime); }
int GetReduceTime() { return Get(KEY::EGG_HATCH_REDUCE_TIME); }
void SetReduceTime(int seconds) { Set(KEY::EGG_HATCH_REDUCE_TIME, seconds); }
std::string GetLastEggID() { return GetText(KEY::LAST_EGG_ID); }
void SetLastEggID(std::string_view id) { Set(KEY::LAST_EGG_ID, id); }
int GetGainEggNeedLevelNum() { return Get(KEY::GAIN_EGG_NEED_LEVEL_NUM); }
void SetGainEggNeedLevelNum(int count) { Set(KEY::GAIN_EGG_NEED_LEVEL_NUM, count); }
int GetGainEggRemainLevelNum() { return Get(KEY::GAIN_EGG_REMAIN_LEVEL_NUM); }
void SetGainEggRemainLevelNum(int count) { Set(KEY::GAIN_EGG_REMAIN_LEVEL_NUM, count); }
int GetHatchGuideStep() { return Get(KEY::HATCH_GUIDE_STEP); }
void SetHatchGuideStep(int step) { Set(KEY::HATCH_GUIDE_STEP, step); }
// Steps 0 to 4 are still part of the guide; only a stored step of 5 or more completes it. A new
// player has no stored step, which reads as 0.
bool IsHatchGuideCompleted() { return GetHatchGuideStep() > lastHatchGuideStep; }
int GetPetItemCount(std::string_view name) { return Get(Format(KEY::EGG_ITEM_COUNT, name)); }
void SetPetItemCount(std::string_view name, int count) { Set(Format(KEY::EGG_ITEM_COUNT, name), count); }
bool HasDeletedOldPetData() { return IsMarked(KEY::HAS_DELETED_OLDPETDATA); }
void SetHasDeletedOldPet() { Mark(KEY::HAS_DELETED_OLDPETDATA); }

// Removes the keys instead of writing zeros, so the getters return their defaults again, as for a
// new player. The counts of pet items and the mark set by SetHasDeletedOldPet are not in the list
// and survive. A new pet setting that must not outlive the old data has to be added here.
void DeleteUserPetKeys() {
  for (const char* key :
       {KEY::Pet_PlayGamesCount, KEY::Pet_WatchVideoCount, KEY::HasShowPetNotification, KEY::IsOpenPetNotification,
        KEY::HATCH_BEGIN_TIME, KEY::LAST_EGG_ID, KEY::GAIN_EGG_NEED_LEVEL_NUM, KEY::GAIN_EGG_REMAIN_LEVEL_NUM,
        KEY::EGG_HATCH_REDUCE_TIME, KEY::IS_SPEED_UP_GUIDE_COMPLETED, KEY::HATCH_GUIDE_STEP})
    EngineSetting::Remove(key);
}

}  // namespace UserData
