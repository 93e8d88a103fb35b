/*
 * Converts between Unix times, local calendar times and texts. SecondsBetween is the base for the
 * counts since 1970 and for the comparisons by day and week. The formatting functions either turn
 * a time stamp into a local DateTime first, or divide a number of seconds into units. Functions
 * that need the current time read the clock once, so that the parts of their result fit together.
 */
#include "stock/foundation/dates.h"

#include <chrono>

#include "engine/store/formats.h"
#include "foundation/str.h"

namespace QZCommon::TimeUtils {

using namespace engine;

namespace {

// In UTC+8, this is the local time at Unix time 0, so counts from here equal Unix time there. In
// other zones they are shifted by the difference to UTC+8.
constexpr DateTime DateTime_1970_01_01_08_00_00{1970, 1, 1, 8};

std::string ClockText(int hours, int minutes, int seconds) {
  return (hours ? WithDigits(hours, 2) + ":" : "") + WithDigits(minutes, 2) + ":" + WithDigits(seconds, 2);
}

// Replaces placeholders like %h and %mm. Leaves whole hours out of the minutes if the format also contains hours, or
// always if isAlwaysReduced is true; likewise for the other units.
std::string Fill(std::string format, std::int64_t seconds, bool isAlwaysReduced) {
  struct Unit {
    std::string letter;
    // The whole duration in this unit, and how many of the unit make up the next larger one.
    // INT64_MAX leaves the days unreduced.
    std::int64_t all, inLarger;
  };
  const Unit units[] = {{"d", seconds / OnDaySecond, INT64_MAX},
                        {"h", seconds / OnHourSecond, 24},
                        {"m", seconds / 60, 60},
                        {"s", seconds, 60},
                        {"ms", seconds * 1000, 1000}};
  // Tells whether the format has the next larger unit. For 3725 seconds and "%hh:%mm:%ss", the
  // minutes are 62 % 60 = 2 and the seconds 3725 % 60 = 5.
  bool isLargerShown = false;
  for (const Unit& unit : units) {
    std::int64_t count = isAlwaysReduced || isLargerShown ? unit.all % unit.inLarger : unit.all;
    std::string one = "%" + unit.letter, two = one + unit.letter;
    // Must be checked before the replacement, which removes the placeholder.
    isLargerShown = format.find(one) != format.npos;
    // The two-letter form contains the one-letter form, so it is looked for first. If it is found,
    // the shorter form stays, which keeps %ms intact after %mm.
    if (format.find(two) != format.npos) format = Str::Replace({two}, WithDigits(count, 2), format);
    else format = Str::Replace({one}, std::to_string(count), format);
  }
  return format;
}

}  // namespace

// Takes each day as 86400 seconds, whatever the clock changes. From 23:59:50 to 00:00:10 on the
// next day: 86400 + 10 - 86390 = 20. Negative if end is earlier.
std::int64_t SecondsBetween(DateTime start, DateTime end) {
  auto inDay = [](DateTime time) { return time.hour * OnHourSecond + time.minute * 60 + time.second; };
  return std::int64_t(DaysBetween(start, end)) * OnDaySecond + inDay(end) - inDay(start);
}

double GetTotalMillisecondsSince1970() {
  std::int64_t now = UnixMilliseconds();
  // LocalTime takes whole seconds, so the milliseconds are added back.
  return double(SecondsBetween(DateTime_1970_01_01_08_00_00, LocalTime(now / 1000)) * 1000 + now % 1000);
}
double GetTotalSecondsSince1970() { return GetTotalMillisecondsSince1970() / 1000; }
std::int64_t GetTimeSinceStartup() { return std::int64_t(GetTotalSecondsSince1970()); }
std::int64_t GetTimeSpanSince1970() { return std::int64_t(GetTotalMillisecondsSince1970()) * 10000; }

DateTime ConvertIntDateTime(double seconds) { return LocalTime(std::int64_t(seconds)); }
std::int64_t GetUnixTime(DateTime time) { return UnixSecondsOf(time) * 1000; }

std::string GetCurTime() {
  std::int64_t now = UnixMilliseconds();
  DateTime time = LocalTime(now / 1000);
  // The hour is written separately, as ClockText would leave out hour 0.
  return DateText(time) + " " + WithDigits(time.hour, 2) + ":" + ClockText(0, time.minute, time.second) + ":" +
         WithDigits(now % 1000, 3);
}
std::string GetCurDate() { return DateText(Now()); }

std::string GetMMDDDate(std::int64_t milliseconds) {
  DateTime time = LocalTime(milliseconds / 1000);
  return WithDigits(time.month, 2) + "月" + WithDigits(time.day, 2) + "日";
}
std::string GetMMDDHMSDate(std::int64_t milliseconds) {
  DateTime time = LocalTime(milliseconds / 1000);
  return GetMMDDDate(milliseconds) + WithDigits(time.hour, 2) + ":" + WithDigits(time.minute, 2);
}

// With interval 9, the division is by 10: 9 gives "1" and 10 gives "2". The interval must not be
// -1.
std::string GetTimeArea(int delta, int interval) { return std::to_string(delta / (interval + 1) + 1); }

std::string FormatSecondHHMMSS(int seconds) {
  // Hours aren't limited to a day: 90000 seconds give "25:00:00".
  return ClockText(seconds / OnHourSecond, seconds / 60 % 60, seconds % 60);
}

std::string FormatShowTime(int seconds) {
  if (seconds >= OnDaySecond) return std::to_string(seconds / OnDaySecond) + "天";
  if (seconds >= OnHourSecond) return std::to_string(seconds / OnHourSecond) + "小时";
  return std::to_string(std::max(1, seconds / 60)) + "分钟";
}

std::string DateStringFromNow(DateTime time) {
  const std::int64_t passed = UnixSeconds() - UnixSecondsOf(time);
  constexpr std::pair<int, const char*> units[] = {{DAY_PER_YEAR * OnDaySecond, "年前"},
                                                   {DAY_PER_MONTH * OnDaySecond, "个月前"},
                                                   {DAY_PER_WEEK * OnDaySecond, "周前"},
                                                   {OnDaySecond, "天前"},
                                                   {OnHourSecond, "小时前"},
                                                   {60, "分钟前"}};
  // Goes from the largest unit to the smallest, and the length must be exceeded: exactly 7 days
  // count as days, 8 days as one week. Up to 60 seconds, and for times in the future, no unit
  // fits.
  for (auto [length, name] : units)
    if (passed > length) return std::to_string(passed / length) + name;
  return "刚才";
}

std::string GetTimeString(std::string format, std::int64_t seconds) { return Fill(std::move(format), seconds, false); }
std::string GetTimeStringV2(std::string format, std::int64_t seconds) { return Fill(std::move(format), seconds, true); }

}  // namespace QZCommon::TimeUtils

namespace Util {

using namespace engine;

int DateDiff(std::string_view start, std::string_view end) {
  auto from = ParseDateTime(start), to = ParseDateTime(end);
  // The division rounds towards zero, so less than a day in either direction gives 0.
  return from && to ? int(QZCommon::TimeUtils::SecondsBetween(*from, *to) / QZCommon::TimeUtils::OnDaySecond) : 0;
}

// Compares texts, so "02" and "13" come back unchanged.
std::string GetMonthName(const std::string& month) {
  constexpr const char* names[] = {"January", "February", "March",     "April",   "May",      "June",
                                   "July",    "August",   "September", "October", "November", "December"};
  for (size_t i = 0; i < std::size(names); i++)
    if (month == std::to_string(i + 1)) return names[i];
  return month;
}

bool IsInSameWeek(DateTime start, DateTime end) {
  std::chrono::sys_days day = std::chrono::year(end.year) / end.month / end.day;
  auto days = double(QZCommon::TimeUtils::SecondsBetween(start, end)) / QZCommon::TimeUtils::OnDaySecond;
  // The weekday is 1 for Monday to 7 for Sunday. If end is Wednesday 12:00, the limit is 3: Monday
  // 0:00 is 2.5 days away and passes, Sunday 12:00 is exactly 3 and doesn't. Expects that start
  // isn't after end, as a negative distance passes too.
  return days < std::chrono::weekday(day).iso_encoding();
}

}  // namespace Util
