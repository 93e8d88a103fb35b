#include "game/level_reports.h"

#include "data/data_manager.h"
#include "data/release_mode_tool.h"
#include "engine/time.h"
#include "game/game_controller.h"
#include "game/services.h"
#include "services/event_logger.h"

namespace LevelReports {

using namespace GameController;

namespace {

Seconds startTimestamp{};  // game time, which stops while the game is paused

// Sends the event `each` every time, but `first` only once until the number of finished levels changes. Both go to our
// servers and to the other back ends.
void Send(const char* each, const char* first, std::string key, const EventLogger::Parameters& values) {
  std::string ofLevel = CurrentCategory().Name + "_" + std::to_string(UserData::GetCategoryLevel(CurrentCategoryId()));
  EventLogger::LogEvent(each, values);
  EventLogger::QzLogEvent(each, values);
  EventLogger::QzLogEvent(first, values, key + "_Level_" + ofLevel);
  EventLogger::LogEvent(first, values, key + "_Level_NotQZ_" + ofLevel);
}

std::string UserMode() {
  return ReleaseModeTool::IsReleaseMode() ? "release" : Global::IsADUser() ? "adUser" : "organic";
}

}  // namespace

void DoStartGameEvent() {
  startTimestamp = GameTime();
  curLevelAdCount = curLevelTotalAdCount = curLevelUseHintsCount = 0;
  std::string category = CurrentCategoryId(), level = CurrentLevelId();
  bool isNewStart = UserData::GetCurrentLevelStartedCategoryLevelId(category, level) != 1;
  Send("StartGame", "StartLevel", "startLevel",
       {{"gameType", CurrentCategory().Name},
        {"isNewStart", isNewStart},
        {"level", UserData::GetCategoryLevel(category)},
        {"levelId", level},
        {"where", std::string(NameOf(gameFromWhere))},
        {"userMode", UserMode()},
        {"isWatchVideoUnlock", gameFromWhere == GameWhere::watchVideoUnlock}});
  if (isNewStart) UserData::SetCurrentLevelStartedCategoryLevelId(category, level);
}

void DoFinishGameEvent() {
  Send("FinishGame", "FinishLevel", "finishLevel",
       {{"gameType", CurrentCategory().Name},
        {"level", UserData::GetCategoryLevel(CurrentCategoryId())},
        {"levelId", CurrentLevelId()},
        {"where", std::string(NameOf(gameFromWhere))},
        {"timeSpan", int((GameTime() - startTimestamp).count())},
        {"adCount", curLevelAdCount},
        {"totalAdCount", curLevelTotalAdCount},
        {"day", DataManager::GetInstallDays()},
        {"isSkipLevel", curLevelIsSkipLevel},
        {"isReplay", curLevelIsReplay},
        {"useHintsCount", curLevelUseHintsCount}});
}

void Report(std::string_view event, EventLogger::Parameters more) {
  EventLogger::Parameters all{
      {"level", CurrentLevelIndex()}, {"levelId", CurrentLevelId()}, {"gameType", CurrentCategory().Name}};
  all.insert(all.end(), more.begin(), more.end());
  EventLogger::LogToAll(event, all);
}

void SkipLevel() { Report("SkipLevel"); }

void ShowLevelList(std::string_view where) {
  EventLogger::LogToAll(
      "ShowLevelList",
      {{"where", std::string(where)}, {"levelId", CurrentLevelId()}, {"gameType", CurrentCategory().Name}});
}

}  // namespace LevelReports
