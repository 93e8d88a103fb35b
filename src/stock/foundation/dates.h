// Times and how long something takes, for people and for records.
#ifndef STOCK_FOUNDATION_DATES_H
#define STOCK_FOUNDATION_DATES_H

#include "engine/time.h"
#include "foundation/time_utils.h"

namespace QZCommon::TimeUtils {

constexpr int OnDaySecond = 86400, OnHourSecond = 3600;
constexpr int DAY_PER_YEAR = 365, DAY_PER_MONTH = 30, DAY_PER_WEEK = 7;

// Now, as Unix time: the same everywhere.
inline std::int64_t GetTimeStamp() { return engine::UnixMilliseconds(); }
inline std::int64_t GetSecondsStamp() { return engine::UnixSeconds(); }

// Now, as the clock on the wall shows it, since 8 o'clock on the first day of 1970.
std::int64_t GetTimeSinceStartup();  // whole seconds
double GetTotalMillisecondsSince1970();
double GetTotalSecondsSince1970();
std::int64_t GetTimeSpanSince1970();  // in ticks of 100 ns
constexpr float GetMillisecondsFromTicks(std::int64_t ticks) { return float(ticks) / 10000; }
constexpr float GetSecondsFromTicks(std::int64_t ticks) { return float(ticks) / 10000 / 1000; }

engine::DateTime ConvertIntDateTime(double seconds);  // of a Unix time
inline engine::DateTime GetLocalTime(std::uint32_t stamp) { return engine::LocalTime(stamp); }
std::int64_t GetUnixTime(engine::DateTime time);  // in milliseconds
inline std::int64_t getCurrentMillSecond() { return GetTimeStamp(); }

std::int64_t SecondsBetween(engine::DateTime start, engine::DateTime end);  // on the wall

// As text
std::string GetCurTime();                               // "2026-12-26 18:05:09:042"
std::string GetCurDate();                               // "2026-12-26"
std::string GetMMDDDate(std::int64_t milliseconds);     // "12月26日"
std::string GetMMDDHMSDate(std::int64_t milliseconds);  // "12月26日18:05"
std::string GetTimeArea(int delta, int interval);       // the number of the interval that it lies in, from 1
std::string FormatSecondHHMMSS(int seconds);            // "59:59", "01:02:05"
std::string FormatShowTime(int seconds);                // "2小时"
std::string DateStringFromNow(engine::DateTime time);   // "3天前"

// Writes a time into a text: %d days, %h hours, %m minutes, %s seconds, %ms milliseconds; %hh has two digits. A unit
// holds what the larger ones leave over; in the first form only if the next larger one is there: "%m:%ss" is "62:05".
std::string GetTimeString(std::string format, std::int64_t seconds);
std::string GetTimeStringV2(std::string format, std::int64_t seconds);

}  // namespace QZCommon::TimeUtils

namespace Util {
int DateDiff(std::string_view start, std::string_view end);       // whole days; 0 if one is no date
std::string GetMonthName(const std::string& month);               // "1" is "January"
bool IsInSameWeek(engine::DateTime start, engine::DateTime end);  // weeks begin on Monday
}  // namespace Util

#endif
