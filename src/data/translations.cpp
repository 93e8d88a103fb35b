/*
 * Maps a device locale to a language and looks up texts in a table keyed by their English wording.
 * ChooseLanguage only drops the cached table; the next lookup reads the column of the new language
 * from the CSV file. A text without an entry comes back unchanged.
 */
#include "data/translations.h"

#include <map>
#include <optional>

#include "engine/assets/package.h"
#include "engine/store/csv.h"
#include "engine/store/enum_names.h"
#include "foundation/res_manager.h"
#include "foundation/texts.h"

namespace {

using namespace LocalizationManager;
using QZCommon::StringExtensions::WrapLines;
using Texts = std::map<std::string, std::string, std::less<>>;

std::optional<Texts> texts;  // texts of the current language, by English text; empty until first used

CustomLanguage LanguageOf(std::string_view locale) {
  static const std::map<std::string_view, CustomLanguage> languages = {
      {"es", CustomLanguage::Spanish},      {"fr", CustomLanguage::French},
      {"ja", CustomLanguage::Japanese},     {"ko", CustomLanguage::Korean},
      {"pt", CustomLanguage::Portuguese},   {"tr", CustomLanguage::Turkish},
      {"zh-Hans", CustomLanguage::Chinese}, {"zh-Hant", CustomLanguage::ChineseTraditional},
      {"de", CustomLanguage::German}};
  std::string_view code = locale.substr(0, locale.find('-'));
  // For Chinese the script decides, not the bare code: "zh" alone and "zh-TW" match no entry and
  // give None.
  if (locale.starts_with("zh-Hans") || locale.starts_with("zh-CN")) code = "zh-Hans";
  else if (locale.starts_with("zh-Hant")) code = "zh-Hant";
  auto found = languages.find(code);
  return found == languages.end() ? CustomLanguage::None : found->second;
}

// The English column is only filled where the text in the code has a mistake that must be corrected.
Texts ReadTexts() {
  std::string_view column = customLanguage == CustomLanguage::None ? "English" : NameOf(customLanguage);
  Texts read;
  // Keys go through WrapLines as well, so they match the text in the code rather than the raw
  // cell. Empty cells are left out, which makes the lookup fall back to English.
  for (const CsvRow& row : ParseCsv(ResManager::Load<std::string>("Main/Json/Translations.csv")))
    if (!row[column].empty()) read[WrapLines(row["Text"])] = WrapLines(row[column]);
  return read;
}

}  // namespace

void LocalizationManager::ChooseLanguage(std::string_view locale) {
  customLanguage = LanguageOf(locale);
  texts.reset();
  engine::inside::WriteChinese(customLanguage == CustomLanguage::Chinese);
  Log("当前语言是 = " + std::string(NameOf(customLanguage)) + " (the language)");
}

std::string LocalizationManager::LoadLocalizedText(std::string_view english) {
  if (!texts) texts = ReadTexts();
  auto text = texts->find(english);
  return std::string(text == texts->end() ? english : text->second);
}

std::string Translate(std::string_view english, int number) {
  // The number goes in after the lookup, because the table's key contains the placeholder.
  return Str::Replace({"_N_"}, std::to_string(number), Translate(english));
}
