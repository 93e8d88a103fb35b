// All texts are written in English. This gives them in the player's language, as Translations.csv has them.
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

void ChooseLanguage(std::string_view locale);                 // of the device: "de", "pt-BR", "zh-Hant-TW"
inline CustomLanguage customLanguage = CustomLanguage::None;  // the one that was chosen; None is English

std::string LoadLocalizedText(std::string_view english);  // the text itself if it is not known

}  // namespace LocalizationManager

inline std::string Translate(std::string_view english) { return LocalizationManager::LoadLocalizedText(english); }
std::string Translate(std::string_view english,
                      int number);  // that stands in place of "_N_": Translate("_N_ Moves", 3)

#endif
