/*
 * Turns numbers, clock readings and the A/B mode into strings, and keeps a register time in
 * EngineSetting that stays the same from one call to the next.
 */
#include "stock/global.h"

#include <cmath>

#include "data/env.h"
#include "data/local_data.h"
#include "engine/store/formats.h"
#include "engine/time.h"

namespace Global {

namespace {

// Below 1000 the digits stay as they are, negative numbers included; 1500 is divided to 1.5 and
// gets a K.
std::string ShortText(int number, int decimals) {
  if (number < 1000) return std::to_string(number);
  if (number < 1'000'000) return WithDecimals(number / 1e3, decimals) + "K";
  if (number < 1'000'000'000) return WithDecimals(number / 1e6, decimals) + "M";
  return WithDecimals(number / 1'000'000'000, decimals) + "B";
}

}  // namespace

std::string GetABModePrefix() { return Env::ABMode() == AB_MODE_TYPE::B ? "B_" : "A_"; }
std::string GetSimpleNumber(int number) { return ShortText(number, 2); }
std::string GetSimpleNumber2(int number) { return ShortText(number, 1); }
std::string GetcurrentTimeStamp() { return WithDecimals(UnixMilliseconds() / 1e3, 3); }
// Rounds up first, then divides as integers: 30.0 gives 30 / 31 + 1 = 1, while 30.2 gives 31 / 31
// + 1 = 2.
std::string GetTime() { return std::to_string(int(std::ceil(TimeSinceStart().count() - GameStartTime)) / 31 + 1); }
std::string RemoteResUrl() { return ""; }

std::int64_t GetRegisterTime() {
  constexpr char key[] = "SDK_Register_Time";
  // A missing or unreadable entry falls through and is replaced by the current time.
  if (auto time = ParseWhole(EngineSetting::GetString(key))) return *time;
  std::int64_t now = UnixMilliseconds();
  EngineSetting::SetString(key, std::to_string(now));
  EngineSetting::Save();
  return now;
}

}  // namespace Global
