/*
 * Keeps player values in EngineSetting, under keys that are either fixed or formatted from a
 * category id or a resource name. The setters go through Set, which saves the store at once, so a
 * value survives even if the game ends right after.
 */
#include "stock/data/player_extras.h"

#include "data/data_manager.h"
#include "foundation/str.h"
#include "foundation/texts.h"

namespace UserData {

namespace {

namespace KEY = GameConfig::KEY;
using TextFormatter::Format;

template <class T> void Set(void (*set)(std::string_view, T), std::string_view key, T value) {
  set(key, value);
  EngineSetting::Save();
}

}  // namespace

void ClearCategoryLevelFinishedList(std::string_view categoryId) {
  EngineSetting::Remove(Format(KEY::CATEGORY_LEVEL_FINISHED_LIST, categoryId));
}

std::vector<std::string> GetCategoryLevelHintedList(std::string_view categoryId) {
  const std::string text = EngineSetting::GetString(Format(KEY::CATEGORY_LEVEL_HINTED_LIST, categoryId));
  // Empty text gives a list without entries, whatever SplitAt would make of it.
  return text.empty() ? std::vector<std::string>() : Str::SplitAt(text, ',');
}
void SetCategoryLevelHintedList(std::string_view categoryId, const std::vector<std::string>& levelIds) {
  std::string text;
  // Compares addresses, not ids, so only the first element goes without a comma even if ids
  // repeat: "3" and "7" become "3,7". An id must not contain a comma, because the getter splits
  // there.
  for (const std::string& id : levelIds) text += (&id == levelIds.data() ? "" : ",") + id;
  // T is given explicitly because text is a std::string, which would conflict with the setter's
  // string_view during deduction.
  Set<std::string_view>(EngineSetting::SetString, Format(KEY::CATEGORY_LEVEL_HINTED_LIST, categoryId), text);
}

int GetLastPageIndex() { return EngineSetting::GetInt(KEY::LAST_PAGE_INDEX); }
bool HasUnlockRes(const GameData::BaseRes& res) {
  return res.State == "free" || EngineSetting::GetInt(Format(KEY::RES_UNLOCK, res.Name)) != 0;
}

std::string GetLatestVaseName() { return EngineSetting::GetString(KEY::VASE_LATESTNAME, "1"); }
void SetLatestVaseName(std::string_view name) { Set(EngineSetting::SetString, KEY::VASE_LATESTNAME, name); }
std::string GetLatestPopName() { return EngineSetting::GetString(KEY::POP_LATESTNAME, "1"); }
void SetLatestPopName(std::string_view name) { Set(EngineSetting::SetString, KEY::POP_LATESTNAME, name); }

bool GetIsSpeedUpGuideCompleted() { return EngineSetting::GetInt(KEY::IS_SPEED_UP_GUIDE_COMPLETED) == 1; }
void SetIsSpeedUpGuideCompleted() { Set(EngineSetting::SetInt, KEY::IS_SPEED_UP_GUIDE_COMPLETED, 1); }

void TestClearAllPreferences() { DataManager::ClearSaveData(); }

}  // namespace UserData
