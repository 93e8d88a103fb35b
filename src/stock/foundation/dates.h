// Date and time conversion and formatting.
#ifndef STOCK_FOUNDATION_DATES_H
#define STOCK_FOUNDATION_DATES_H

#include "engine/time.h"
#include "foundation/time_utils.h"

namespace QZCommon::TimeUtils {

constexpr int OnDaySecond = 86400, OnHourSecond = 3600;
constexpr int DAY_PER_YEAR = 365, DAY_PER_MONTH = 30, DAY_PER_WEEK = 7;

// Current Unix time, in milliseconds and in seconds.
inline std::int64_t GetTimeStamp() { return engine::UnixMilliseconds(); }
inline std::int64_t GetSecondsStamp() { return engine::UnixSeconds(); }

// Current local time, counted from 1970-01-01 08:00.
std::int64_t GetTimeSinceStartup();  // whole seconds
double GetTotalMillisecondsSince1970();
double GetTotalSecondsSince1970();
std::int64_t GetTimeSpanSince1970();  // in ticks of 100 ns
constexpr float GetMillisecondsFromTicks(std::int64_t ticks) { return float(ticks) / 10000; }
constexpr float GetSecondsFromTicks(std::int64_t ticks) { return float(ticks) / 10000 / 1000; }

engine::DateTime ConvertIntDateTime(double seconds);  // converts a Unix time
inline engine::DateTime GetLocalTime(std::uint32_t stamp) { return engine::LocalTime(stamp); }
std::int64_t GetUnixTime(engine::DateTime time);  // in milliseconds
inline std::int64_t getCurrentMillSecond() { return GetTimeStamp(); }

std::int64_t SecondsBetween(engine::DateTime start, engine::DateTime end);  // difference in local time

// Formatting
std::string GetCurTime();                               // "2026-12-26 18:05:09:042"
std::string GetCurDate();                               // "2026-12-26"
std::string GetMMDDDate(std::int64_t milliseconds);     // "12月26日"
std::string GetMMDDHMSDate(std::int64_t milliseconds);  // "12月26日18:05"
std::string GetTimeArea(int delta, int interval);       // "1" up to interval, "2" up to 2 * interval + 1, ...
std::string FormatSecondHHMMSS(int seconds);            // "59:59", "01:02:05"
std::string FormatShowTime(int seconds);                // "2小时"
std::string DateStringFromNow(engine::DateTime time);   // "3天前"

// Replaces placeholders in a format: %d days, %h hours, %m minutes, %s seconds; %hh has two digits. %ms stands for
// milliseconds, but only in formats with %mm. For 3725 seconds and "%m:%ss", GetTimeString returns "62:05".
// GetTimeStringV2 always leaves out whole hours, and returns "2:05".
std::string GetTimeString(std::string format, std::int64_t seconds);
std::string GetTimeStringV2(std::string format, std::int64_t seconds);

}  // namespace QZCommon::TimeUtils

namespace Util {
int DateDiff(std::string_view start, std::string_view end);       // whole days; 0 if one of the texts isn't a date
std::string GetMonthName(const std::string& month);               // "1" becomes "January"
bool IsInSameWeek(engine::DateTime start, engine::DateTime end);  // weeks begin on Monday; imprecise by up to a day
}  // namespace Util

#endif
