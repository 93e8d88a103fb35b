/*
 * Plans reminders for the evenings that remain of the first week, one text for each day since the
 * first start. UpdateSevenDaysNotification counts those days, picks the texts and evenings, and
 * hands each to NotificationMessage, which turns the date into a delay and queues the planning.
 * Each notification's id is derived from its day, so cancelling needs no record of what was
 * planned.
 */
#include "services/notifications.h"

#include "data/engine_setting.h"
#include "data/translations.h"
#include "engine/messages.h"
#include "engine/store/formats.h"
#include "foundation/engine_main_thread_dispatcher.h"
#include "services/outside.h"

namespace {

// Holds the English texts, which are translated when a notification is scheduled. A language
// change later doesn't alter notifications already planned.
struct NotifyInfo {
  const char *title, *content;
};
// The position is the day since the first start, and also decides the id. If the table gets
// shorter, CleanNotification no longer cancels the ids of the removed entries.
constexpr NotifyInfo notifyInfos[] = {
    {"Feeling a bit bored? 😴", "We have some fun for you!🎉"},
    {"Tidy-Up Lover🧹💖", "Would you come back to us?"},
    {"Calmo Time 😌🛁", "New fun is ready for you!"},
    {"New Levels! 🤩✨", "Don't miss this week's fun!"},
    {"Let's Play, friend😎", "It's all about calmo fun games!✨"},
    {"Calmo Puzzle ✨", "We miss you! Come back soon!💖"},
    {"Need a Refresh? 😮‍💨🙌", "New levels await, play soon!🌟"},
};
// Seven texts use the ids 100 to 106.
constexpr int days = std::size(notifyInfos), firstId = 100, secondsOfDay = 86400;

DateTime At(DateTime day, int hour, int minute) { return {day.year, day.month, day.day, hour, minute}; }

// Returns 19:30 local time on that day. Adds the days to noon, not to midnight: days on which the clocks change are an
// hour shorter or longer.
DateTime EveningIn(int daysFromNow) {
  // A clock change moves noon only to 11:00 or 13:00, so the date stays right, and At then sets
  // the time.
  return At(LocalTime(UnixSecondsOf(At(Now(), 12, 0)) + std::int64_t(daysFromNow) * secondsOfDay), 19, 30);
}

void AskForPermission(Permissions::Mode mode) {
  The<Permissions>().checkNotificationPermission(mode,
                                                 [](std::string answer) { Send("AppNotifyRequestCallback", answer); });
}

}  // namespace

void SevenDayNotification::UpdateSevenDaysNotification(bool isClear) {
  // Must come before the planning below, or it would cancel the new notifications as well.
  if (isClear) CleanNotification();
  std::int64_t installed = GetInstallDays();
  Log("UpdateSevenDaysNotification  dayCount = " + std::to_string(installed));
  if (installed < 0) return;  // the device's clock was set back
  // Skips the texts of past days but starts with tomorrow evening. After 2 whole days, entries 2
  // to 6 are planned for the next 5 evenings. From day 7 on nothing is planned. The minimum is
  // taken before the cast, so a huge day count can't overflow int.
  for (int day = int(std::min<std::int64_t>(installed, days)), evening = 1; day < days; day++, evening++)
    NotificationMessage(Translate(notifyInfos[day].title), Translate(notifyInfos[day].content), EveningIn(evening),
                        day);
}

void SevenDayNotification::NotificationMessage(std::string title, std::string message, DateTime newDate, int day) {
  // Notices expects a delay from now, not a date, so the current time is subtracted in
  // milliseconds.
  const Notices::Notice notice{.delay = std::chrono::milliseconds(UnixSecondsOf(newDate) * 1000 - UnixMilliseconds()),
                               .title = std::move(title),
                               .text = std::move(message)};
  // The lambda copies the notice, because it may run after this function has returned.
  if (notice.delay.count() > 0)
    EngineMainThreadDispatcher::Enqueue([=] { The<Notices>().Plan(firstId + day, notice); }, false);
}

void SevenDayNotification::CleanNotification() {
  // Covers the whole range of ids, whether or not each one is planned.
  for (int day = 0; day < days; day++) The<Notices>().Cancel(firstId + day);
  The<Notices>().ClearShown();
}

std::int64_t SevenDayNotification::GetInstallDays() {
  // A missing or unreadable time counts as now, which gives 0 days.
  double firstLaunch = double(ParseWhole(EngineSetting::GetString(FistLaunchTime)).value_or(UnixSeconds()));
  // The cast rounds towards zero: a clock set back by less than a day still gives 0, and only a
  // full day or more gives a negative count.
  return std::int64_t((double(UnixSeconds()) - firstLaunch) / secondsOfDay);
}

void AndroidHelper::CheckNotificationPermission() { AskForPermission(Permissions::Mode::Check); }
void AndroidHelper::RequestNotificationAuthorization() { AskForPermission(Permissions::Mode::Request); }
