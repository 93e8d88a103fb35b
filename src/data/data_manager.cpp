#include "data/data_manager.h"

#include "data/keys.h"
#include "data/user_data.h"
#include "data/version.h"
#include "engine/store/files.h"
#include "engine/store/formats.h"
#include "engine/store/prefs.h"
#include "engine/time.h"

namespace {

float shareDone = 0;
std::optional<DateTime> firstInstallDate;

// Apart from the player's progress, so that it outlives whatever happens to that
Preferences OpenRecord() { return Preferences(DataFolder().PathOf("install")); }

}  // namespace

namespace DataManager {

void Start() {
  Preferences record = OpenRecord();
  std::string today = DateText(Now()), lastVersion = record.GetText(GameConfig::KEY::LAST_INSTALL_VERSION);
  isNewInstall = !record.Has(GameConfig::KEY::FIRST_INSTALL_DATE);
  isNewVersionApp = lastVersion != appVersion;
  if (isNewInstall) {
    record.SetText(GameConfig::KEY::FIRST_INSTALL_DATE, today);
    record.SetText(GameConfig::KEY::FIRST_INSTALL_VERSION, appVersion);
  }
  if (isNewVersionApp && EngineSetting::IsKept()) {  // or else the next start does it
    Log("isNewVersionApp = " + lastVersion);
    UserData::RestJsonVersion();
    record.SetText(GameConfig::KEY::LAST_INSTALL_VERSION, appVersion);
  }
  record.SetText(GameConfig::KEY::LAST_PLAY_DATE, today);
  record.Save();
  firstInstallDate = ParseDateTime(record.GetText(GameConfig::KEY::FIRST_INSTALL_DATE));
  shareDone = 1;
  Log("DataFinish");
}

float GetProgress() { return shareDone; }

int GetInstallDays() { return firstInstallDate ? DaysBetween(*firstInstallDate, Now()) : 0; }
int GetBuildID() { return buildNumber; }

void ClearSaveData() {
  EngineSetting::RemoveAll();
  EngineSetting::Save();
  OpenRecord().DeleteAll();
  LogError("清理所有数据");
}

}  // namespace DataManager
