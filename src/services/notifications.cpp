#include "services/notifications.h"

#include "data/engine_setting.h"
#include "data/translations.h"
#include "engine/store/formats.h"
#include "services/outside.h"

namespace {

struct NotifyInfo {
  const char *title, *content;
};
constexpr NotifyInfo notifyInfos_[] = {
    {"Feeling a bit bored? 😴", "We have some fun for you!🎉"},
    {"Tidy-Up Lover🧹💖", "Would you come back to us?"},
    {"Calmo Time 😌🛁", "New fun is ready for you!"},
    {"New Levels! 🤩✨", "Don't miss this week's fun!"},
    {"Let's Play, friend😎", "It's all about calmo fun games!✨"},
    {"Calmo Puzzle ✨", "We miss you! Come back soon!💖"},
    {"Need a Refresh? 😮‍💨🙌", "New levels await, play soon!🌟"},
};
constexpr int days = std::size(notifyInfos_), firstId = 100, secondsOfDay = 86400;

std::int64_t EveningIn(int daysFromNow) {
  DateTime evening = LocalTime(UnixSeconds() + std::int64_t(daysFromNow) * secondsOfDay);
  evening.hour = 19;
  evening.minute = 30;
  evening.second = 0;
  return UnixSecondsOf(evening);
}

}  // namespace

void SevenDayNotification::UpdateSevenDaysNotification(bool isClear) {
  if (isClear) CleanNotification();
  std::int64_t installed = GetInstallDays();
  Log("UpdateSevenDaysNotification  dayCount = " + std::to_string(installed));
  if (installed < 0) return;  // the device's clock was set back
  for (int day = int(std::min<std::int64_t>(installed, days)), evening = 1; day < days; day++, evening++)
    The<Notices>().Plan(firstId + day, {.time = EveningIn(evening),
                                        .title = Translate(notifyInfos_[day].title),
                                        .text = Translate(notifyInfos_[day].content)});
}

void SevenDayNotification::CleanNotification() {
  for (int day = 0; day < days; day++) The<Notices>().Cancel(firstId + day);
  The<Notices>().ClearShown();
}

std::int64_t SevenDayNotification::GetInstallDays() {
  double firstLaunch = double(ParseWhole(EngineSetting::GetString("FistLaunchTime")).value_or(UnixSeconds()));
  return std::int64_t((double(UnixSeconds()) - firstLaunch) / secondsOfDay);
}
