// Reading the tables, and whether the game's own ones are consistent.
#include "stock/data/table_entries.h"

#include <set>

#include "data/lists.h"
#include "data/pet_data.h"
#include "data/player_test.h"
#include "data/user_data.h"
#include "foundation/res_manager.h"
#include "game/level_table.h"
#include "stock/game/level_kinds.h"

using namespace GameData;

namespace {

// Adds nothing to PlayerTest; a class of its own only gives these tests their own suite name.
class GameDataTest : public PlayerTest {};

// Packed("Dot_Pos") loads Main/Json/Dot_Pos.json as plain text, which the bind functions then
// parse.
std::string Packed(std::string name) { return ResManager::Load<std::string>("Main/Json/" + name + ".json"); }

}  // namespace

// ---- Reading

TEST_F(GameDataTest, ReadsCategoriesAndUnlocksThoseWithoutUnlockLevel) {
  // Four entries give three categories: the null is dropped, while the unknown key and the id
  // without an enum value are tolerated.
  EXPECT_TRUE(BindGameCategoryData(R"([{"categoryId":"CalmoGame","defaultUnlock":true,"unknown":1},
                                       {"categoryId":"Domino","unLockLevel":12}, {"categoryId":"ComingSoon"}, null])"));
  ASSERT_EQ(categoryList().size(), 3u);
  EXPECT_EQ(categoryList()[1].gameCategoryEnumName, GameCategoryEnum::Domino);
  EXPECT_EQ(categoryList()[1].unLockLevel, 12);
  EXPECT_EQ(categoryList()[2].gameCategoryEnumName, GameCategoryEnum::None);
  // Binding also unlocks: CalmoGame through defaultUnlock, and ComingSoon because it names no
  // unlock level. Domino asks for level 12 and stays locked.
  EXPECT_TRUE(UserData::GetGameCategoryUnlock("CalmoGame"));
  EXPECT_TRUE(UserData::GetGameCategoryUnlock("ComingSoon"));
  EXPECT_FALSE(UserData::GetGameCategoryUnlock("Domino"));
}

TEST_F(GameDataTest, ReadsLevelsOfTheMainCollection) {
  // Of eight entries three remain. The empty id, the null, "../up", "a,b" and the unknown
  // "FromTheFuture" are skipped without failing the whole table.
  EXPECT_TRUE(BindCalmoGameData(R"({"Levels":[{"levelId":"LightOn","levelTime":90}, {"levelId":""}, null,
                                   {"levelId":"Vase1","isVaseCollection":true}, {"levelId":"../up"}, {"levelId":"a,b"},
                                   {"levelId":"FromTheFuture"}, {"levelId":"TurnOnLight"}]})"));
  EXPECT_EQ(LevelIds(GameCategoryEnum::CalmoGame), (std::vector<std::string>{"LightOn", "Vase1", "TurnOnLight"}));
  // The JSON has no canRevive here: the entry with a levelTime of 90 gets true, the one without a
  // time false.
  EXPECT_TRUE(calmoGameLevelList()[0].canRevive);
  EXPECT_FALSE(calmoGameLevelList()[1].canRevive);
  EXPECT_EQ(levelEnumName(calmoGameLevelList()[0]), CalmoGameEnum::LightOn);
  // A level can be playable without having an enum value, so None mustn't be taken as a sign of an
  // invalid entry.
  EXPECT_EQ(levelEnumName(calmoGameLevelList()[2]), CalmoGameEnum::None);
  EXPECT_EQ(vaseCollectionList(), std::vector<std::string>{"Vase1"});

  // A reference, not a copy: the checks after the second binding would read a dead object if
  // binding destroyed the old entries.
  const CalmoGameLevel& played = calmoGameLevelList()[1];
  EXPECT_TRUE(BindCalmoGameData(R"({"Levels":[{"levelId":"LightOn"}]})"));
  EXPECT_EQ(played.levelId, "Vase1");  // the old entry stays valid, as a running level may refer to it
  // The lookup by id still knows Vase1, although the list itself has been replaced and holds just
  // one level.
  EXPECT_TRUE(CalmoGameLevelsById().contains("Vase1"));
  EXPECT_EQ(calmoGameLevelList().size(), 1u);
}

TEST_F(GameDataTest, FindsEntriesById) {
  // The results of these bindings aren't checked, as a failed one shows in the lookups below.
  // Water sort uses the keys "levels" and "id", rise up "Levels" and "levelId".
  BindGameCategoryData(R"([{"categoryId":"Darts"}])");
  BindWaterSortLevelData(R"({"levels":[{"lanes":"1,1","id":"a"}]})");
  BindRiseUpLevelData(R"({"Levels":[{"levelGroup":"3,5","levelId":"b"}]})");
  EXPECT_TRUE(CategoriesById().contains("Darts"));
  EXPECT_EQ(WaterSortLevelsById().at("a").tubeData.size(), 1u);
  EXPECT_EQ(RiseUpLevelsById().at("b").levelGroupIdList.size(), 2u);
  // With a single category bound, the first entry is the same in whatever order the list comes.
  EXPECT_EQ(RandomCategoryList().at(0).categoryId, "Darts");
}

TEST_F(GameDataTest, KeepsTheOldListWhenTheNewOneIsInvalid) {
  ASSERT_TRUE(BindCalmoGameData(R"({"Levels":[{"levelId":"LightOn"}]})"));
  // Spaces, a plus sign and a line break around the numbers are accepted, so this text gives the
  // tubes 1,2,3 and 4,4.
  ASSERT_TRUE(BindWaterSortLevelData(R"({"levels":[{"id":"1","lanes":"1, 2,+3 ; 4,4\n"}]})"));
  EXPECT_EQ(waterSortLevelList()[0].tubeData, (std::vector<std::vector<int>>{{1, 2, 3}, {4, 4}}));
  // An empty text, a web page, JSON that breaks off, an object without "Levels" and an array in
  // place of the object: each must return false.
  for (const char* text : {"", "<html>Not found</html>", R"({"Levels":[{"levelId":"Li)", R"({"error":404})", "[]"}) {
    EXPECT_FALSE(BindCalmoGameData(text)) << text;
    EXPECT_FALSE(BindTripleMatchLevelData(text)) << text;
  }
  // Each text is the table's only level, so rejecting it leaves nothing to bind. 4294967297 is
  // 2^32 + 1 and would turn into the valid colour 1 if it were cut to 32 bits.
  for (const char* lanes : {"1,2;", "1,x", "1,2 3", "1, ", "4294967297", ""})
    EXPECT_FALSE(BindWaterSortLevelData(R"({"levels":[{"id":"2","lanes":")" + std::string(lanes) + "\"}]}")) << lanes;
  EXPECT_EQ(calmoGameLevelList().size(), 1u);
  EXPECT_EQ(waterSortLevelList()[0].id, "1");
}

TEST_F(GameDataTest, SkipsWaterSortLevelsWithInvalidTubes) {
  // A bad level is left out while its neighbours stay. "all" shows the limits: four slots a tube,
  // colours up to 9, and a 0 before the colours. "5slots", "color" and "below0" exceed them, and
  // "hole" has its 0 between two colours.
  ASSERT_TRUE(BindWaterSortLevelData(R"({"levels":[{"id":"small","lanes":"0;0,0"},
    {"id":"5slots","lanes":"1;0,0,1,1,1"}, {"id":"color","lanes":"1,10"}, {"id":"below0","lanes":"1,-1"},
    {"id":"hole","lanes":"1,0,1"}, {"id":"all","lanes":"0,9,5,1;2,3,4,6;7,8"}]})"));
  EXPECT_EQ(LevelIds(GameCategoryEnum::WaterSort), (std::vector<std::string>{"small", "all"}));
}

TEST_F(GameDataTest, ReadsTheLevelsOfPuzzleModes) {
  using Ids = std::vector<std::string>;
  // All modes read this same text but treat the blank entries and the unknown Level_99999
  // differently. OneLine and Domino drop them, Jigsaw and PaperFold keep one empty id, and TapAway
  // keeps two empty ids as well as Level_99999.
  const char* text = R"({"Levels":["Level_1","",null,"Level_2","Level_99999"],"Level_1":{"steps":3}})";
  struct Case {
    bool (*bind)(std::string_view, From);
    GameCategoryEnum category;
    Ids ids;
  } cases[] = {{BindDotLevelData, GameCategoryEnum::OneLine, {"Level_1", "Level_2"}},
               {BindDominoLevelData, GameCategoryEnum::Domino, {"Level_1", "Level_2"}},
               {BindJigsawLevelData, GameCategoryEnum::Jigsaw, {"Level_1", "", "Level_2"}},
               {BindPaperFoldLevelData, GameCategoryEnum::PaperFold, {"Level_1", "", "Level_2"}},
               {BindTapAwayLevelData, GameCategoryEnum::TapAway, {"Level_1", "", "", "Level_2", "Level_99999"}}};
  for (const Case& mode : cases) {
    // A function pointer carries no default argument, so From has to be passed here, unlike in the
    // direct calls.
    EXPECT_TRUE(mode.bind(text, From::Package));
    EXPECT_EQ(LevelIds(mode.category), mode.ids) << NameOf(mode.category);
  }
  // Tap away keeps the whole JSON object, as the content of a level stands beside the list under
  // the level's id.
  EXPECT_TRUE(tapAwayJsonData().Find("Level_1")->Find("steps"));
  EXPECT_TRUE(BindPolySphereLevelData(R"({"Levels":["pear","nothing","toucan"]})"));
  EXPECT_EQ(PolySphereLevelList(), (Ids{"pear", "toucan"}));

  EXPECT_TRUE(BindRiseUpLevelData(R"({"Levels":[{"levelId":"7","levelGroup":"3,5,9"}]})"));
  EXPECT_EQ(riseUpLevelList().at(0).levelGroupIdList, (Ids{"3", "5", "9"}));
}

TEST_F(GameDataTest, LoadsLevelListsOnFirstAccess) {
  // The reader captures this counter by reference, so it must not run after the test has ended.
  int reads = 0;
  auto read = [&reads] { reads++, BindTapAwayLevelData(R"({"Levels":["packed"],"packed":{}})"); };
  BindOnFirstUse("TapAway_Level", read);
  EXPECT_EQ(reads, 0);
  // Access through the JSON object triggers the reading too, not just access through the list. The
  // list then finds the data present, so the count stays at 1.
  EXPECT_TRUE(tapAwayJsonData().Find("packed"));
  EXPECT_EQ(tapAwayLevelList(), std::vector<std::string>{"packed"});
  EXPECT_EQ(reads, 1);

  // A list bound directly must win over a reader that was registered earlier; otherwise the packed
  // list would replace the newer one.
  BindOnFirstUse("TapAway_Level", read);
  BindTapAwayLevelData(R"({"Levels":["newer"]})");
  EXPECT_EQ(tapAwayLevelList(), std::vector<std::string>{"newer"});
}

TEST_F(GameDataTest, KnowsLevelsWithoutBanner) {
  EXPECT_FALSE(IsNoBannerLevel("CalmoGame", "Darts"));
  EXPECT_TRUE(GetNoBannerLevelData(R"({"NoBannerLevelInfos":[{"CategoryName":"CalmoGame","LevelID":"Darts"}]})"));
  EXPECT_TRUE(IsNoBannerLevel("CalmoGame", "Darts"));
  // Category and level must both match: the same level id in another category keeps its banner.
  EXPECT_FALSE(IsNoBannerLevel("TapAway", "Darts"));
}

TEST_F(GameDataTest, DerivesIconPathsAndNames) {
  EXPECT_EQ(AssembleIconPath("Main/{0}/Hat.png"), "Main/Common/Hat.png");
  // The name ends at the first underscore, not the last, which would give "Food_apple".
  EXPECT_EQ(GetIconNameWithLongName("Food_apple_2"), "Food");
  EXPECT_EQ(GetIconName02WithLongName("icon.png"), "icon");
}

// ---- Triple match

TEST_F(GameDataTest, GrantsDefaultPropsOnlyOnce) {
  // The tables differ only in the Magnet's default count. One prop has a number as its Id and the
  // other a name, and both forms must be read.
  auto table = [](int count) {
    return R"({"PropData":[{"Id":1,"name":"Magnet","defaultCount":)" + std::to_string(count) +
           R"(},{"Id":"Fan","name":"Fan"}],"LevelDataSource":[{"Level":12}]})";
  };
  EXPECT_TRUE(BindTripleMatchLevelData(table(2)));
  // The second table offers 5, but the player already got 2 from the first. Without this rule each
  // new binding would hand out props again.
  EXPECT_TRUE(BindTripleMatchLevelData(table(5)));
  EXPECT_EQ(UserData::GetPropDataDefaultCount("Magnet"), 2);
  EXPECT_EQ(GetPropData("Magnet")->Id, PropId::Magnet);
  EXPECT_EQ(GetPropData("Fan")->Id, PropId::Fan);
  EXPECT_EQ(GetPropData("magnet"), nullptr);
  // Triple match levels have numbers, which LevelIds returns as text.
  EXPECT_EQ(LevelIds(GameCategoryEnum::TripleMatch), std::vector<std::string>{"12"});
  EXPECT_EQ(tripleMatchData().LivesCount, 1);
}

TEST_F(GameDataTest, BuildsTheItemSequenceOfTripleMatchLevels) {
  // The sequence holds positions in the list of types, not names: three of A give 0,0,0 and two of
  // B give 1,1. Position 2 has no type yet, hence the nullptr.
  DataSource_LevelTable level = {.Level = 1, .AimType = {"A", "B"}, .AimNum = {3, 2}};
  level.RefreshData();
  EXPECT_EQ(level.Sequence, "0,0,0,1,1");
  EXPECT_EQ(level.GetItemConfig("2"), nullptr);

  level.Level = 2;
  // Model types are numbered after the aims, so C becomes 2. GetAllCount() gives 40, without the
  // five aims, although these are in the sequence too.
  level.ModelType = {"C"};
  level.ModelNum = {40};
  level.RefreshData();
  EXPECT_EQ(level.GetAllCount(), 40);
  EXPECT_EQ(std::ranges::count(level.Sequence, '0'), 3);
  EXPECT_EQ(std::ranges::count(level.Sequence, '2'), 40);
  // Level 1 lists its aims in order, level 2 must not. An even shuffle of these 45 items would
  // start this way about once in 12 million runs.
  EXPECT_FALSE(level.Sequence.starts_with("0,0,0,1,1"));
}

// ---- The game's own tables

TEST_F(GameDataTest, MainCollectionHasOnlyPlayableLevelsWithoutDuplicates) {
  ASSERT_TRUE(BindCalmoGameData(Packed("CalmoGame_Level")));
  std::set<std::string> ids;
  for (const CalmoGameLevel& level : calmoGameLevelList()) {
    // insert() reports false in its second member if the id is already in the set.
    EXPECT_TRUE(ids.insert(level.levelId).second) << level.levelId << " is listed twice";
    EXPECT_TRUE(LevelTable::Create(level.levelId)) << level.levelId;
  }
}

TEST_F(GameDataTest, EachCategoryHasLevelsWithoutDuplicates) {
  // Only registers the tables; each is read, and its EXPECT runs, when its list is first used
  // below. The lambdas refer to the entries of LevelLists(), which must therefore outlive this
  // loop.
  for (const LevelList& list : LevelLists())
    BindOnFirstUse(list.file, [&list] { EXPECT_TRUE(list.bind(Packed(list.file), From::Package)) << list.file; });
  EXPECT_TRUE(BindDotPosData(Packed("Dot_Pos")));
  EXPECT_TRUE(GetNoBannerLevelData(Packed("NoBanner_Level")));

  EXPECT_EQ(categoryList().at(0).gameCategoryEnumName, GameCategoryEnum::CalmoGame);
  EXPECT_TRUE(categoryList()[0].defaultUnlock);
  for (const GameCategory& category : categoryList()) {
    std::vector<std::string> ids = LevelIds(category.gameCategoryEnumName);
    EXPECT_FALSE(ids.empty()) << category.categoryId;
    // The set drops repeated ids, so a smaller size reveals a duplicate. The parentheses matter:
    // with braces this would be a set of the two iterators.
    EXPECT_EQ(std::set(ids.begin(), ids.end()).size(), ids.size()) << category.categoryId << " has a level twice";
  }
}

TEST_F(GameDataTest, WaterSortColoursFillWholeTubes) {
  ASSERT_TRUE(BindWaterSortLevelData(Packed("WaterSort_Level")));
  EXPECT_GE(waterSortLevelList().size(), 200u);
  for (const WaterSortLevel& level : waterSortLevelList()) {
    // Counts the slots of each colour over all tubes of a level. 0 is removed before the check, as
    // it stands for an empty slot. Eight slots of a colour fill two tubes of four, while six would
    // leave one tube half full and the level unsolvable.
    std::map<int, int> slots;
    for (const auto& tube : level.tubeData)
      for (int color : tube) slots[color]++;
    slots.erase(0);
    for (auto [color, count] : slots) EXPECT_EQ(count % 4, 0) << "colour " << color << " of level " << level.id;
  }
}

TEST_F(GameDataTest, EachEggHasAPetAndEachPetItemAPrice) {
  ASSERT_TRUE(GetPetData(Packed("PetConfig")));
  EXPECT_EQ(EggInfos().at(0).EggID, "Capybara");
  for (const EggInfo& egg : EggInfos()) {
    EXPECT_TRUE(std::ranges::count(PetList(), egg.EggID, &Pet::nameId)) << egg.EggID;
    EXPECT_GT(egg.GainNeedLevelNum, 0) << egg.EggID;
  }
  // One set for all three lists, so that a drink can't share its name with a food either.
  std::set<std::string> names;
  // Takes the addresses of the lists to go through them without copying, which requires that all
  // three have the same type.
  for (const auto* items : {&FoodList(), &DrinkList(), &WashToolList()}) {
    EXPECT_FALSE(items->empty());
    for (const PetResourceItem& item : *items) {
      EXPECT_TRUE(names.insert(item.name).second) << item.name << " is also the name of another item";
      EXPECT_TRUE(item.coins > 0 && item.StatusValue > 0) << item.name;
    }
  }
}
