// Numbers and dates as text. The player's language and country change nothing here.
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
std::optional<double> ParseNumber(std::string_view text);  // nothing unless all of it is a number
std::optional<std::int64_t> ParseWhole(std::string_view text);

std::string DateText(DateTime);                           // "2026-12-26"
std::string DateTimeText(DateTime);                       // "12/26/2026 18:05:00"
std::optional<DateTime> ParseDateTime(std::string_view);  // either of these; nothing if there is no such day
std::int64_t UnixSecondsOf(DateTime);                     // of a time on the player's wall
int DaysBetween(DateTime start, DateTime end);            // 1 from one date to the next, whatever the hour

bool FromJson(const Json& from, DateTime& to);
Json ToJson(DateTime);

}  // namespace engine
#endif
