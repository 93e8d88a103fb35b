#include "data/data_manager.h"

#include "data/global.h"
#include "data/user_data.h"
#include "data/version.h"
#include "engine/store/files.h"
#include "engine/store/formats.h"
#include "engine/store/prefs.h"
#include "engine/time.h"

namespace {

float m_Progress = 0;
std::optional<DateTime> firstInstallDate;

// Apart from the player's progress, so that it outlives whatever happens to that
Preferences OpenRecord() { return Preferences(DataFolder().PathOf("install")); }

// Lists that came with the older version would hide those of this one.
void ForgetLists() {
  for (const char* list : {Global::GAME_CATEGORY_LIST_JSON, Global::CALMO_GAME_JSON, Global::PAPER_FOLD_GAME_JSON,
                           Global::WATER_SORT_GAME_JSON, Global::ONE_LINE_GAME_JSON, Global::RISE_UP_GAME_JSON,
                           Global::POLY_SPHERE_GAME_JSON, Global::TAP_AWAY_GAME_JSON, Global::JIGSAW_GAME_JSON,
                           Global::TRIPLE_MATCH_GAME_JSON})
    EngineSetting::Remove(list);
  UserData::RestJsonVersion();
}

}  // namespace

namespace DataManager {

void Start() {
  Preferences record = OpenRecord();
  std::string today = DateText(Now()), lastVersion = record.GetText("LastInstallVersion");
  isNewInstall = !record.Has("FirstInstallDate");
  isNewVersionApp = lastVersion != appVersion;
  if (isNewInstall) {
    record.SetText("FirstInstallDate", today);
    record.SetText("FirstInstallVersion", appVersion);
  }
  if (isNewVersionApp) {
    Log("isNewVersionApp = " + lastVersion);
    ForgetLists();
    record.SetText("LastInstallVersion", appVersion);
  }
  record.SetText("LastPlayDate", today);
  record.Save();
  firstInstallDate = ParseDateTime(record.GetText("FirstInstallDate"));
  m_Progress = 1;
  Log("DataFinish");
}

float GetProgress() { return m_Progress; }

int GetInstallDays() { return firstInstallDate ? DaysBetween(*firstInstallDate, Now()) : 0; }
int GetBuildID() { return buildNumber; }

void ClearSaveData() {
  EngineSetting::RemoveAll();
  EngineSetting::Save();
  OpenRecord().DeleteAll();
  LogError("清理所有数据");
}

}  // namespace DataManager
