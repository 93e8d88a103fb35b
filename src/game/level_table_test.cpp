// Checks LevelTable.json, which is written by hand.
#include "game/level_table.h"

#include "data/player_test.h"
#include "stock/game/level_kinds.h"
#include "stock/game/prefabs.h"

namespace {

class LevelTableTest : public PlayerTest {};

}  // namespace

TEST_F(LevelTableTest, HasARowForEachKindAndOnlyKnownSettings) {
  std::string message;
  auto table = Json::Parse(inside::ReadText("LevelTable.json"), "LevelTable.json", message, Json::Comments::Allowed);
  ASSERT_TRUE(table) << message;
  const Json& levels = (*table)["levels"];
  std::vector<std::string_view> withoutRow;
  for (int kind = 1; !NameOf(CalmoGameEnum(kind)).empty(); kind++)
    if (std::string_view name = NameOf(CalmoGameEnum(kind)); !levels.Find(name)) withoutRow.push_back(name);
  // These two are unused, but kept in the enum so that the values after them don't change.
  EXPECT_EQ(withoutRow, (std::vector<std::string_view>{"TangHuLuSort_Fruit1", "TangHuLuSort_Fruit3"}));
  for (const char* part : {"levels", "categories"})
    for (const Json::Member& row : (*table)[part].AllMembers()) {
      if (part == std::string("categories")) EXPECT_TRUE(ValueNamed<GameCategoryEnum>(row.name)) << row.name;
      for (const Json::Member& word : row.value.AllMembers()) {
        static const std::vector<std::string> words = {
            "scene",         "size",        "position", "angles",   "fieldOfView", "background", "light",
            "tall",          "tablet",      "uiSize",   "hasHint",  "with",        "like",       "titleColor",
            "hasOwnOverlay", "hasOwnMusic", "gallery",  "winSound", "isNumbered"};
        EXPECT_TRUE(std::ranges::count(words, word.name)) << word.value.Where() << ": unknown setting " << word.name;
        if (word.name == "like") EXPECT_TRUE(levels.Find(*word.value.Text())) << word.value.Where();
      }
    }
}

TEST_F(LevelTableTest, FindsKindsByTheirScenes) {
  EXPECT_EQ(LevelTable::LevelOfScene("TurnOnLight"), "LightOn");
  EXPECT_EQ(LevelTable::LevelOfScene("LightOn"), "LightOn");
  EXPECT_EQ(LevelTable::LevelOfScene("Fold"), "PaperFold_5");
  EXPECT_EQ(LevelTable::LevelOfScene("Carpet"), "");
  EXPECT_TRUE(LevelTable::HasHint("Paint2D"));
  EXPECT_FALSE(LevelTable::HasHint("AlpacaBath"));
}

TEST_F(LevelTableTest, PrefabPathsNameTheScenesOfTheirKinds) {
  using namespace GameConfig::Prefab;
  for (auto [path, kind] : {std::pair<const char*, const char*>(XI_CHEN_QI_PREFAB, "DustCollector"),
                            {PUMP_STORAGE_PREFAB, "BalloonStorage"},
                            {NUTBOLTSORT_PREFAB, "NutBoltSort_3"},
                            {DOT, "OneLineDot_16"}})
    EXPECT_EQ(inside::NameIn(path), LevelTable::SceneOf(kind));
}
