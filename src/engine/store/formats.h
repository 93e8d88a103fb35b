// Numbers and dates as text, in the same format for all languages and regions.
#ifndef ENGINE_STORE_FORMATS_H
#define ENGINE_STORE_FORMATS_H

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/time.h"

namespace engine {

class Json;

std::string WithDigits(std::int64_t number, int digits);   // 7 with two digits: "07"
std::string WithDecimals(double number, int decimals);     // 0.5 with two decimals: "0.50"
std::string ShortNumber(std::int64_t number);              // "999", "1.50K", "2K", "2.50M", "1.00B"
std::optional<double> ParseNumber(std::string_view text);  // empty unless the whole text is a number
std::optional<std::int64_t> ParseWhole(std::string_view text);

std::string DateText(DateTime);      // "2026-12-26"
std::string DateTimeText(DateTime);  // "12/26/2026 18:05:00"
// Accepts both of the formats above; empty if there is no such day
std::optional<DateTime> ParseDateTime(std::string_view);
std::int64_t UnixSecondsOf(DateTime);           // converts a time in the local time zone
int DaysBetween(DateTime start, DateTime end);  // 1 for consecutive dates, whatever the time of day

bool FromJson(const Json& from, DateTime& to);
Json ToJson(DateTime);

}  // namespace engine
#endif
