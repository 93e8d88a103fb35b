// Translates the game's texts. The code contains them in English; Translations.csv has the other languages.
#ifndef DATA_TRANSLATIONS_H
#define DATA_TRANSLATIONS_H

#include <string>
#include <string_view>

namespace LocalizationManager {

// clang-format off
enum class CustomLanguage {
  None, Spanish, French, Japanese, Korean, Portuguese, Turkish, Chinese, ChineseSimplified, ChineseTraditional, German
};
// clang-format on

void ChooseLanguage(std::string_view locale);                 // the device's locale: "de", "pt-BR", "zh-Hant-TW"
inline CustomLanguage customLanguage = CustomLanguage::None;  // the current language; None is English

std::string LoadLocalizedText(std::string_view english);  // returns the English text if there is no translation

}  // namespace LocalizationManager

inline std::string Translate(std::string_view english) { return LocalizationManager::LoadLocalizedText(english); }
std::string Translate(std::string_view english,
                      int number);  // replaces "_N_": Translate("_N_ Moves", 3)

#endif
