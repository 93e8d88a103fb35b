#include "data/data_manager.h"

#include "data/game_setup.h"
#include "data/keys.h"
#include "data/user_data.h"
#include "data/version.h"
#include "engine/store/cipher.h"
#include "engine/store/files.h"
#include "engine/store/formats.h"
#include "engine/store/prefs.h"
#include "engine/time.h"

namespace {

float progress = 0;
std::optional<DateTime> firstInstallDate;

// The record is a separate file, so that it survives if the player's progress is lost.
Preferences OpenRecord() { return Preferences(DataFolder().PathOf("install")); }

// Values are encrypted if the build has a key for it. Earlier versions saved them as plain text.
std::string Get(const Preferences& record, const char* key) {
  const std::string kept = record.GetText(key);
  const std::optional<std::string> bytes = FromBase64(kept);
  return (bytes ? Decrypt(*bytes, GameSetup::appConfig().InstallRecordKey) : std::nullopt).value_or(kept);
}
void Set(Preferences& record, const char* key, std::string_view text) {
  const std::optional<std::string> bytes = Encrypt(text, GameSetup::appConfig().InstallRecordKey);
  record.SetText(key, bytes ? ToBase64(*bytes) : text);
}

}  // namespace

namespace DataManager {

void Start() {
  Preferences record = OpenRecord();
  std::string today = DateText(Now()), lastVersion = Get(record, GameConfig::KEY::LAST_INSTALL_VERSION);
  isNewInstall = !record.Has(GameConfig::KEY::FIRST_INSTALL_DATE);
  isNewVersionApp = lastVersion != appVersion;
  if (isNewInstall) {
    Set(record, GameConfig::KEY::FIRST_INSTALL_DATE, today);
    Set(record, GameConfig::KEY::FIRST_INSTALL_VERSION, appVersion);
  }
  if (isNewVersionApp && EngineSetting::CanSave()) {  // if the saved game can't be read, this waits for the next launch
    Log("isNewVersionApp = " + lastVersion);
    UserData::RestJsonVersion();
    Set(record, GameConfig::KEY::LAST_INSTALL_VERSION, appVersion);
  }
  Set(record, GameConfig::KEY::LAST_PLAY_DATE, today);
  record.Save();
  firstInstallDate = ParseDateTime(Get(record, GameConfig::KEY::FIRST_INSTALL_DATE));
  progress = 1;
  Log("DataFinish");
}

float GetProgress() { return progress; }

int GetInstallDays() { return firstInstallDate ? DaysBetween(*firstInstallDate, Now()) : 0; }

void ClearSaveData() {
  EngineSetting::RemoveAll();
  EngineSetting::Save();
  OpenRecord().DeleteAll();
  LogError("清理所有数据 (all that was saved is deleted)");
}

}  // namespace DataManager
