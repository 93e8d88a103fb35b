// Whatever the language, no text and no placeholder may be missing.
#include "data/translations.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "engine/assets/package.h"
#include "engine/store/csv.h"
#include "engine/store/enum_names.h"
#include "foundation/res_manager.h"

using namespace LocalizationManager;

namespace {

class TranslationsTest : public testing::Test {
 protected:
  TranslationsTest() { inside::OpenPackage("resources"); }
};

// How often a text has each of the things that the game puts something in for
std::vector<size_t> Places(const std::string& text) {
  std::vector<size_t> counts;
  for (std::string_view place : {"_N_", "XXXX", "\\n", "<color=", "</color>"}) {
    size_t count = 0;
    for (size_t at = text.find(place); at != text.npos; at = text.find(place, at + 1)) count++;
    counts.push_back(count);
  }
  return counts;
}

}  // namespace

TEST_F(TranslationsTest, HasEachTextInEachLanguage) {
  auto rows = ParseCsv(ResManager::Load<std::string>("Main/Json/Translations.csv"));
  EXPECT_GE(rows.size(), 136u);
  std::set<std::string> texts;
  for (const CsvRow& row : rows) {
    const std::string& text = row["Text"];
    EXPECT_TRUE(texts.insert(text).second) << text << " is there twice";
    for (const char* language : {"Spanish", "French", "Japanese", "Korean", "Portuguese", "Turkish", "Chinese",
                                 "ChineseTraditional", "German"}) {
      EXPECT_FALSE(row[language].empty()) << language << ": " << text;
      EXPECT_EQ(Places(row[language]), Places(text)) << language << ": " << text;
    }
    if (!row["English"].empty()) EXPECT_EQ(Places(row["English"]), Places(text)) << text;
  }
}

TEST_F(TranslationsTest, SpeaksTheLanguageOfTheDevice) {
  struct {
    const char *locale, *level;
  } cases[] = {{"de-AT", "Level _N_"},        {"es", "Nivel _N_"},         {"pt-PT", "Nível _N_"},
               {"zh-Hans-SG", "第_N_关"},     {"zh-CN", "第_N_关"},        {"zh-Hant-TW", "第_N_關"},
               {"zh-TW", "Level _N_"},        {"pl", "Level _N_"},         {"", "Level _N_"}};
  for (auto [locale, level] : cases) {
    ChooseLanguage(locale);
    EXPECT_EQ(Translate("Level _N_"), level) << locale;
  }
}

TEST_F(TranslationsTest, LeavesUnknownTextsAlone) {
  ChooseLanguage("de");
  EXPECT_EQ(Translate("LEVEL _N_"), "EBENE _N_");
  EXPECT_EQ(Translate("LEVEL _N_", 12), "EBENE 12");
  EXPECT_EQ(Translate("If you like the game,\nPlease rate it."), "Wenn dir das Spiel gefällt,\nbewerte es bitte.");
  EXPECT_EQ(Translate("Egg is hatching..."), "Egg is hatching...");  // it ends with a space
  EXPECT_EQ(Translate("Darts"), "Darts");
  ChooseLanguage("en-GB");
  EXPECT_EQ(Translate("Save"), "Save");
  EXPECT_EQ(Translate("GRETAT JOB!"), "GREAT JOB!");
}
