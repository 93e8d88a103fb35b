// Checks that all texts are translated into every language, with all placeholders.
#include "data/translations.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

#include "engine/assets/package.h"
#include "engine/store/csv.h"
#include "engine/store/enum_names.h"
#include "engine/ui.h"
#include "foundation/res_manager.h"

using namespace LocalizationManager;

namespace {

// Opens the resources for each test, as GoogleTest builds a new fixture every time. The chosen
// language is global and outlasts a test, so tests that depend on it choose their own first.
class TranslationsTest : public testing::Test {
 protected:
  TranslationsTest() { inside::OpenPackage("resources"); }
};

// How often each placeholder and tag occurs in a text
std::vector<size_t> Places(const std::string& text) {
  std::vector<size_t> counts;
  // The counts keep this order, so two texts can be compared with ==. "\\n" is a backslash and an
  // n, the way a line break is spelled in the raw table.
  for (std::string_view place : {"_N_", "XXXX", "\\n", "<color=", "</color>"}) {
    size_t count = 0;
    for (size_t at = text.find(place); at != text.npos; at = text.find(place, at + 1)) count++;
    counts.push_back(count);
  }
  return counts;
}

std::ptrdiff_t CountLetters(const std::string& text) {
  // isalpha is undefined for negative values, which the bytes of accented letters can be as plain
  // char; hence the cast.
  return std::ranges::count_if(text, [](char sign) { return std::isalpha(static_cast<unsigned char>(sign)); });
}

// Returns the cells as written, without WrapLines, so whatever is compared with them must use the
// same raw spelling.
std::set<std::string> KnownTexts() {
  std::set<std::string> known;
  for (const CsvRow& row : ParseCsv(ResManager::Load<std::string>("Main/Json/Translations.csv")))
    known.insert(row["Text"]);
  return known;
}

// Collects all texts of a scene, except numbers and symbols.
void AddTexts(const Json& tree, std::set<std::string>& texts) {
  // Demands two letters in a row, so that "12", "+" or "x5" need no translation.
  static const std::regex word("[A-Za-z]{2}");
  const Json* text = tree.Find("text");
  if (text && text->Text() && std::regex_search(*text->Text(), word)) texts.insert(*text->Text());
  for (const Json& item : tree.Items()) AddTexts(item, texts);
  for (const Json::Member& member : tree.AllMembers()) AddTexts(member.value, texts);
}

}  // namespace

TEST_F(TranslationsTest, HasEachTextInEachLanguage) {
  auto rows = ParseCsv(ResManager::Load<std::string>("Main/Json/Translations.csv"));
  // Without a minimum, a table that was read as empty would pass, since the loop below would check
  // nothing.
  EXPECT_GE(rows.size(), 136u);
  std::set<std::string> texts;
  for (const CsvRow& row : rows) {
    const std::string& text = row["Text"];
    // ReadTexts fills a map, so of two rows with the same text the later translation would
    // silently win.
    EXPECT_TRUE(texts.insert(text).second) << text << " is listed twice";
    // ChineseSimplified is absent because LanguageOf never returns it; simplified Chinese uses the
    // column "Chinese".
    for (const char* language : {"Spanish", "French", "Japanese", "Korean", "Portuguese", "Turkish", "Chinese",
                                 "ChineseTraditional", "German"}) {
      EXPECT_FALSE(row[language].empty()) << language << ": " << text;
      EXPECT_EQ(Places(row[language]), Places(text)) << language << ": " << text;
    }
    if (row["English"].empty()) continue;
    EXPECT_EQ(Places(row["English"]), Places(text)) << text;
    // "GRETAT JOB!" has 9 letters and "GREAT JOB!" has 8, which is just within the limit.
    EXPECT_LE(std::abs(CountLetters(row["English"]) - CountLetters(text)), 1)
        << "the English column may only correct a typo: " << text;
  }
}

TEST_F(TranslationsTest, ChoosesTheLanguageOfTheDevice) {
  // The last three locales have no translation and fall back to the English text. "_N_" stays in
  // the results because no number is passed.
  struct {
    const char *locale, *level;
  } cases[] = {{"de-AT", "Level _N_"},    {"es", "Nivel _N_"},  {"pt-PT", "Nível _N_"},
               {"zh-Hans-SG", "第_N_关"}, {"zh-CN", "第_N_关"}, {"zh-Hant-TW", "第_N_關"},
               {"zh-TW", "Level _N_"},    {"pl", "Level _N_"},  {"", "Level _N_"}};
  for (auto [locale, level] : cases) {
    ChooseLanguage(locale);
    EXPECT_EQ(Translate("Level _N_"), level) << locale;
  }
}

// In the Chinese font this character is as wide as a square, in the Japanese one narrower.
TEST_F(TranslationsTest, ChineseHasItsOwnFont) {
  const auto width = [](const char* locale) {
    ChooseLanguage(locale);
    // Vertices 0 and 1 serve as the ends of the character's horizontal edge, so their distance in
    // x is its width.
    const auto corners = draw::Write("关", {}).parts[0].mesh.vertices;
    return corners[1].position.x - corners[0].position.x;
  };
  EXPECT_GT(width("zh-Hans"), width("ja") + 0.1f);
}

TEST_F(TranslationsTest, AllTextsInScenesAreTranslated) {
  const std::set<std::string> known = KnownTexts();
  std::set<std::string> said;
  for (const auto& file : std::filesystem::directory_iterator(inside::PackageFolder()))
    // Skips Widgets.json, whose texts only testers see.
    if (file.path().extension() == ".json" && file.path().stem() != "Widgets")
      AddTexts(ResManager::Load<Json>(file.path().filename().string()), said);
  // Guards against a wrong folder or a changed scene format, with which no text would be found and
  // the next loop would pass unnoticed.
  EXPECT_GT(said.size(), 20u);
  for (const std::string& text : said) EXPECT_TRUE(known.contains(text)) << text;

  ChooseLanguage("de");
  // The translator is set globally and must be in place before the dialog is created. It is
  // removed at the end so that other tests don't inherit it.
  SetTranslator([](const std::string& text) { return Translate(text); });
  Node dialog = Scene().CreateFrom("RateDialog");
  EXPECT_EQ(dialog.Child("AskText").Get<Text>()->String(), "Wenn dir das Spiel gefällt,\nbewerte es bitte.");
  dialog.Destroy();
  SetTranslator(nullptr);
}

// Checks the texts in calls of Translate and ShowPrompt, except those concatenated with a plus.
TEST_F(TranslationsTest, AllTextsInTheCodeAreTranslated) {
  // Group 2 is the text between the quotes, with its escapes as typed. Groups 1 and 3 match a plus
  // before or after it, so "Level " + name is recognized as concatenated and skipped.
  const std::regex text(R"re(([+] )?"((?:[^"\\]|\\.)+)"( [+])?)re");
  const std::set<std::string> known = KnownTexts();
  int count = 0;
  for (const auto& file : std::filesystem::recursive_directory_iterator(SOURCES "/src")) {
    const std::string path = file.path().string();
    if (!path.ends_with(".cpp") || path.ends_with("_test.cpp")) continue;
    std::ifstream source(path);
    for (std::string line; std::getline(source, line);) {
      // npos is the largest size_t, so min picks the call that is present, or the earlier of two,
      // and gives npos only if both are missing.
      const size_t begin = std::min(line.find("Translate("), line.find("ShowPrompt("));
      if (begin == line.npos) continue;
      // Starts at the call, so strings before it on the line are ignored, while all later ones on
      // that line are checked.
      for (std::sregex_iterator at(line.begin() + std::ptrdiff_t(begin), line.end(), text), end; at != end; ++at) {
        if ((*at)[1].matched || (*at)[3].matched) continue;
        EXPECT_TRUE(known.contains((*at)[2])) << path << ": " << (*at)[2];
        count++;
      }
    }
  }
  EXPECT_GT(count, 20);
}

TEST_F(TranslationsTest, LeavesUnknownTextsAlone) {
  ChooseLanguage("de");
  // The lookup is case-sensitive: "LEVEL _N_" and "Level _N_" have separate translations.
  EXPECT_EQ(Translate("LEVEL _N_"), "EBENE _N_");
  EXPECT_EQ(Translate("LEVEL _N_", 12), "EBENE 12");
  EXPECT_EQ(Translate("If you like the game,\nPlease rate it."), "Wenn dir das Spiel gefällt,\nbewerte es bitte.");
  EXPECT_EQ(Translate("Egg is hatching..."), "Egg is hatching...");  // in the table, this text ends with a space
  EXPECT_EQ(Translate("Darts"), "Darts");
  ChooseLanguage("en-GB");
  EXPECT_EQ(Translate("Save"), "Save");
  // English locales use the column "English", which corrects this typo.
  EXPECT_EQ(Translate("GRETAT JOB!"), "GREAT JOB!");
}
