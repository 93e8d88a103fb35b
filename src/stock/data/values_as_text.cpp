/*
 * Shortens numbers, makes texts from the clock, and holds the localized texts in one table. The
 * first lookup fills that table from the package unless LoadRemoteLocalization has already filled
 * it.
 */
#include "stock/data/values_as_text.h"

#include <cmath>
#include <map>

#include "data/env.h"
#include "data/local_data.h"
#include "engine/assets/package.h"
#include "engine/store/formats.h"
#include "engine/time.h"

namespace Global {

namespace {

std::string ShortText(int number, int decimals) {
  if (number < 1000) return std::to_string(number);
  if (number < 1'000'000) return WithDecimals(number / 1e3, decimals) + "K";
  if (number < 1'000'000'000) return WithDecimals(number / 1e6, decimals) + "M";
  return WithDecimals(number / 1'000'000'000, decimals) + "B";
}

// Text[id][language] is a localized text.
struct Language {
  std::map<std::string, std::map<std::string, std::string>> Text;
  RECORD(Text)
};
std::optional<Language> language;

}  // namespace

std::string GetABModePrefix() { return Env::ABMode() == AB_MODE_TYPE::B ? "B_" : "A_"; }
std::string GetSimpleNumber(int number) { return ShortText(number, 2); }
std::string GetSimpleNumber2(int number) { return ShortText(number, 1); }
std::string GetcurrentTimeStamp() { return WithDecimals(UnixMilliseconds() / 1e3, 3); }
// Rounds the elapsed seconds up, then divides as integers: 30 seconds give 30 / 31 + 1 = 1, and
// 30.2 seconds give 31 / 31 + 1 = 2.
std::string GetTime() { return std::to_string(int(std::ceil(TimeSinceStart().count() - GameStartTime)) / 31 + 1); }
std::string RemoteResUrl() { return ""; }

std::int64_t GetRegisterTime() {
  constexpr char key[] = "SDK_Register_Time";
  // A saved text that doesn't parse counts as missing, so the current time then replaces it.
  if (auto time = ParseWhole(EngineSetting::GetString(key))) return *time;
  std::int64_t now = UnixMilliseconds();
  EngineSetting::SetString(key, std::to_string(now));
  EngineSetting::Save();
  return now;
}

std::optional<std::string> GetLocalizationText(std::string_view id) {
  if (!language) LoadRemoteLocalization(inside::ReadText("Language.json"));
  auto texts = language->Text.find(std::string(id));
  if (texts == language->Text.end()) return std::nullopt;
  auto text = texts->second.find(TextLanguage);
  // Falls back to English if the current language is missing; the result is empty only for an
  // unknown id or one with neither text.
  if (text == texts->second.end()) text = texts->second.find("English");
  return text == texts->second.end() ? std::nullopt : std::optional(text->second);
}

void LoadRemoteLocalization(std::string_view json) {
  // Unreadable JSON leaves an empty table rather than none, so GetLocalizationText can dereference
  // it and doesn't read the package again.
  language = ReadAs<Language>(json, "Language").value_or(Language());
}

}  // namespace Global
