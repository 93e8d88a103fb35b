/*
 * Converts numbers and dates to text and back, without regard to the locale. The parsers take the
 * whole text or nothing: an empty text, leading spaces and trailing characters are refused. For
 * dates, ReadNumbers checks the form and ParseDateTime the calendar and the clock; the JSON
 * functions build on the same text functions.
 */
#include "engine/store/formats.h"

#include <charconv>
#include <chrono>
#include <cmath>
#include <ctime>

#include "engine/store/json.h"

namespace engine {

namespace {

std::chrono::year_month_day DayOf(DateTime time) {
  return {std::chrono::year(time.year), std::chrono::month(time.month), std::chrono::day(time.day)};
}

// Reads the numbers between the marks: "2026-12-26" with the marks "--". False if the text has any other form.
bool ReadNumbers(std::string_view text, std::string_view marks, std::initializer_list<int*> numbers) {
  const char* at = text.data();
  const char* end = at + text.size();
  size_t place = 0;
  for (int* number : numbers) {
    auto [next, error] = std::from_chars(at, end, *number);
    // A second dash is read as a minus sign, so "2026--5" gives -5 and is refused here.
    if (error != std::errc() || *number < 0) return false;
    if (place < marks.size() && (next == end || *next != marks[place])) return false;
    // Steps over the mark, but not after the last number: in "2026-12-26", `at` skips both dashes
    // and stays at the end after 26.
    at = next + (place++ < marks.size());
  }
  return at == end;
}

template <class T> std::optional<T> ParseAll(std::string_view text) {
  T number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

}  // namespace

std::string WithDigits(std::int64_t number, int digits) {
  std::string text = std::to_string(number);
  // Zeros go after the sign: -5 with three digits has `sign` 1 and `wanted` 4, so two zeros are
  // inserted at 1, which gives "-005".
  size_t sign = number < 0, wanted = sign + digits;
  if (text.size() < wanted) text.insert(sign, wanted - text.size(), '0');
  return text;
}

std::string WithDecimals(double number, int decimals) {
  // The largest double has 309 digits before the point. With a sign and the point, this leaves
  // room for 89 decimals.
  char text[400];
  return {text, std::to_chars(text, std::end(text), number, std::chars_format::fixed, decimals).ptr};
}

std::string ShortNumber(std::int64_t number) {
  if (number < 1000) return std::to_string(number);
  if (number >= 1'000'000'000) return std::to_string(number / 1'000'000'000) + ".00B";
  if (number >= 1'000'000) return WithDecimals(number / 1e6, 2) + "M";
  // Only multiples of 1000 lose their decimals here; millions keep them, so 2,000,000 is "2.00M".
  return WithDecimals(number / 1e3, number % 1000 ? 2 : 0) + "K";
}

std::optional<double> ParseNumber(std::string_view text) {
  auto number = ParseAll<double>(text);
  // from_chars also accepts "inf" and "nan", which are no use as numbers here.
  return number && std::isfinite(*number) ? number : std::nullopt;
}

std::optional<std::int64_t> ParseWhole(std::string_view text) { return ParseAll<std::int64_t>(text); }

std::string DateText(DateTime time) {
  return WithDigits(time.year, 4) + "-" + WithDigits(time.month, 2) + "-" + WithDigits(time.day, 2);
}

std::string DateTimeText(DateTime time) {
  return WithDigits(time.month, 2) + "/" + WithDigits(time.day, 2) + "/" + WithDigits(time.year, 4) + " " +
         WithDigits(time.hour, 2) + ":" + WithDigits(time.minute, 2) + ":" + WithDigits(time.second, 2);
}

std::optional<DateTime> ParseDateTime(std::string_view text) {
  DateTime time;
  bool isRight = ReadNumbers(text, "--", {&time.year, &time.month, &time.day});
  if (!isRight) {
    // The first attempt may have stored something: from "12/26/2026" it puts 12 into the year
    // before it fails at the slash.
    time = {};
    isRight = ReadNumbers(text, "// ::", {&time.month, &time.day, &time.year, &time.hour, &time.minute, &time.second});
  }
  // ok() refuses days such as February 30. The limit for the year keeps it at four digits.
  isRight = isRight && time.year <= 9999 && DayOf(time).ok() && time.hour < 24 && time.minute < 60 && time.second < 60;
  return isRight ? std::optional(time) : std::nullopt;
}

std::int64_t UnixSecondsOf(DateTime time) {
  std::tm local{};
  local.tm_year = time.year - 1900;
  local.tm_mon = time.month - 1;
  local.tm_mday = time.day;
  local.tm_hour = time.hour;
  local.tm_min = time.minute;
  local.tm_sec = time.second;
  // Lets mktime find out whether daylight saving time applies at that moment.
  local.tm_isdst = -1;
  return std::mktime(&local);
}

// Negative if `end` is the earlier day. Both dates must exist in the calendar.
int DaysBetween(DateTime start, DateTime end) {
  return int((std::chrono::sys_days(DayOf(end)) - std::chrono::sys_days(DayOf(start))).count());
}

// Leaves `to` unchanged if the value isn't a text or isn't a date.
bool FromJson(const Json& from, DateTime& to) {
  auto time = from.Text() ? ParseDateTime(*from.Text()) : std::nullopt;
  if (time) to = *time;
  return time.has_value();
}

Json ToJson(DateTime time) { return DateTimeText(time); }

}  // namespace engine
