#include "stock/user_data.h"

#include "data/data_manager.h"
#include "foundation/texts.h"

namespace UserData {

namespace {

namespace KEY = GameConfig::KEY;

template <class T> void Set(void (*set)(std::string_view, T), std::string_view key, T value) {
  set(key, value);
  EngineSetting::Save();
}

}  // namespace

void ClearCategoryLevelFinishedList(std::string_view categoryId) {
  EngineSetting::Remove(TextFormatter::Format(KEY::CATEGORY_LEVEL_FINISHED_LIST, categoryId));
}

std::string GetLatestVaseName() { return EngineSetting::GetString(KEY::VASE_LATESTNAME, "1"); }
void SetLatestVaseName(std::string_view name) { Set(EngineSetting::SetString, KEY::VASE_LATESTNAME, name); }
std::string GetLatestPopName() { return EngineSetting::GetString(KEY::POP_LATESTNAME, "1"); }
void SetLatestPopName(std::string_view name) { Set(EngineSetting::SetString, KEY::POP_LATESTNAME, name); }

bool GetIsSpeedUpGuideCompleted() { return EngineSetting::GetInt(KEY::IS_SPEED_UP_GUIDE_COMPLETED) == 1; }
void SetIsSpeedUpGuideCompleted() { Set(EngineSetting::SetInt, KEY::IS_SPEED_UP_GUIDE_COMPLETED, 1); }

void TestClearAllPreferences() { DataManager::ClearSaveData(); }

}  // namespace UserData
