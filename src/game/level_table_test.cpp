// The table of levels is read by many and written by hand.
#include "game/level_table.h"

#include "data/player_test.h"

class LevelTableTest : public PlayerTest {};

TEST_F(LevelTableTest, KnowsEveryKindAndEveryWord) {
  std::string message;
  auto table = Json::Parse(inside::ReadText("LevelTable.json"), "LevelTable.json", message, Json::Comments::Allowed);
  ASSERT_TRUE(table) << message;
  const Json& levels = (*table)["levels"];
  EXPECT_EQ(levels.AllMembers().size(), 289u);
  for (const char* part : {"levels", "categories"})
    for (const Json::Member& row : (*table)[part].AllMembers()) {
      if (part == std::string("levels")) EXPECT_TRUE(ValueNamed<CalmoGameEnum>(row.name)) << row.name;
      else EXPECT_TRUE(ValueNamed<GameCategoryEnum>(row.name)) << row.name;
      for (const Json::Member& word : row.value.AllMembers()) {
        static const std::vector<std::string> words = {"scene",      "size",  "position",  "angles", "fieldOfView",
                                                       "background", "light", "tall",      "tablet", "hasHint",
                                                       "with",       "like",  "isNumbered"};
        EXPECT_TRUE(std::ranges::count(words, word.name)) << word.value.Where() << ": nobody knows " << word.name;
        if (word.name == "like") EXPECT_TRUE(levels.Find(*word.value.Text())) << word.value.Where();
      }
    }
}

TEST_F(LevelTableTest, FindsKindsByTheirScenes) {
  EXPECT_EQ(LevelTable::KindOf("TurnOnLight"), CalmoGameEnum::LightOn);
  EXPECT_EQ(LevelTable::KindOf("LightOn"), CalmoGameEnum::LightOn);
  EXPECT_EQ(LevelTable::KindOf("Fold"), CalmoGameEnum::PaperFold_5);
  EXPECT_EQ(LevelTable::KindOf("Carpet"), CalmoGameEnum::None);
  EXPECT_TRUE(LevelTable::HasHint(CalmoGameEnum::Paint2D));
  EXPECT_FALSE(LevelTable::HasHint(CalmoGameEnum::AlpacaBath));
}
