// Level lists from the server: which are requested, and what happens after invalid answers.
#include "data/server_config.h"

#include "data/global.h"
#include "data/player_test.h"
#include "data/user_data.h"
#include "engine/messages.h"
#include "engine/run/frames_test.h"
#include "engine/store/web.h"

namespace {

// A short list whose first level differs from the package's "LightOn", so FirstLevel() shows which
// list is in use.
const char newer[] = R"({"Levels":[{"levelId":"Darts"}]})";
// Counts "OnlineJsonReplaceOver". It is outside the fixture, so the constructor has to reset it
// for each test.
int replaced = 0;

class ServerConfigTest : public PlayerTest {
 protected:
  ServerConfigTest() { replaced = 0; }

  // Loads all lists, with a simulated server. `texts`: a part of an address, and the reply to requests for it. Returns
  // the addresses that were requested.
  std::vector<std::string> Start(std::vector<std::pair<std::string, std::string>> texts) {
    auto server = std::make_unique<ScriptedWeb>();
    // UseWeb takes over the server, so a reference is kept to read the requests afterwards. Each
    // Start has a new server with an empty record of requests, but saved versions and lists
    // remain: a second Start in a test acts like the next launch.
    const ScriptedWeb& web = *server;
    for (const auto& [address, text] : texts) server->replies.push_back({address, {.status = 200, .body = text}});
    UseWeb(std::move(server));
    ConfigManager::Instance()->FetchAndFillOnlineData();
    // Downloads continue over several frames, and a second address is only tried after the first
    // has failed. The requests are complete only after that.
    Frames(10);
    std::vector<std::string> addresses;
    for (const WebRequest& request : web.requests) addresses.push_back(request.url);
    return addresses;
  }
  std::string FirstLevel() { return GameData::calmoGameLevelList().at(0).levelId; }

  Lasting listening = Listen("OnlineJsonReplaceOver", [] { replaced++; });
};

// Compares the end of the address, so "CalmoGame_Level_v13.json" doesn't count the address that
// ends in "_v13_B.json".
size_t CountOf(const std::vector<std::string>& addresses, std::string_view part) {
  return std::ranges::count_if(addresses, [part](const std::string& address) { return address.ends_with(part); });
}

// Waits for answers and appends each as JSON text and a space, or "nothing" if it is empty. Texts
// therefore appear in quotation marks.
struct Reader : Component {
  template <class T> Sequence Take(Answer<std::optional<T>> answer) {
    std::optional<T> value = co_await answer;
    heard += (value ? ToJson(*value).ToText() : "nothing") + " ";
  }
  std::string heard;
};

struct Count {
  int count = 0;
  RECORD(count)
};

}  // namespace

TEST_F(ServerConfigTest, DownloadsEachNewerListOnlyOnce) {
  auto asked = Start({{"CalmoGame_Level", newer}});
  // One request for each type before eggInfo: without an A/B test, a list has a single address.
  EXPECT_EQ(asked.size(), 10u);
  EXPECT_EQ(CountOf(asked, "/Config/Android/v13/GameCategoryList_v13.json"), 1u);
  EXPECT_EQ(FirstLevel(), "Darts");
  EXPECT_EQ(replaced, 1);
  // The accepted list gets the newest version, by default 0. The category list got no usable reply
  // and keeps -1, which means that the package's list is in use.
  EXPECT_EQ(UserData::calmoGameLevelList_Version, 0);
  EXPECT_EQ(UserData::gameCategoryList_Version, -1);

  // Saved version 0 equals the newest one and the saved text is still valid, so this list isn't
  // requested again.
  EXPECT_EQ(CountOf(Start({}), "CalmoGame_Level_v13.json"), 0u);
  EXPECT_EQ(FirstLevel(), "Darts");

  UserData::RestJsonVersion();  // as after an update of the game, which has newer lists in its package
  // With version -1 the saved download is ignored. The list is requested again, and since this
  // server has no reply, the package's list stays.
  EXPECT_EQ(CountOf(Start({}), "CalmoGame_Level_v13.json"), 1u);
  EXPECT_EQ(FirstLevel(), "LightOn");
}

TEST_F(ServerConfigTest, IgnoresInvalidAndEmptyLists) {
  // An error page, a wrong type at the top, lists without levels, and a level id that contains a
  // path.
  for (const char* text : {"<html>Please log in</html>", "[]", R"({"Levels":[],"levels":[]})",
                           R"({"Levels":[{"levelId":"../a"}],"LevelDataSource":"x"})"}) {
    // Each address contains ".json", so all the lists get this reply.
    Start({{".json", text}});
    EXPECT_EQ(FirstLevel(), "LightOn") << text;
    EXPECT_FALSE(GameData::categoryList().empty() || GameData::waterSortLevelList().empty()) << text;
    // The version must stay -1. If it were saved, the next launch would take the list for current
    // and not ask again.
    EXPECT_EQ(UserData::gameCategoryList_Version, -1) << text;
    EXPECT_EQ(UserData::calmoGameLevelList_Version, -1) << text;
    EXPECT_EQ(UserData::waterSortLevelList_Version, -1) << text;
    EXPECT_EQ(UserData::tripleMatchData_Version, -1) << text;
  }
  EXPECT_EQ(replaced, 0);
}

TEST_F(ServerConfigTest, KeepsTheOldListWhenTheNewOneIsUnplayable) {
  auto packed = [](const std::string& name) { return *ConfigManager::LoadLocalDatasSync<std::string>(name); };
  // Changes the first place where `part` occurs. If the package no longer contains it, replace
  // throws, so a case can't quietly send an unchanged list.
  auto with = [&](const std::string& name, std::string_view part, std::string_view instead) {
    std::string text = packed(name);
    return text.replace(text.find(part), part.size(), instead);
  };
  auto versions = [] {
    return std::vector<int>{UserData::waterSortLevelList_Version, UserData::tripleMatchData_Version,
                            UserData::tapAwayLevelList_Version, UserData::gameCategoryList_Version};
  };
  // Each text is valid JSON and breaks one rule. Three more of colour 1 leave a number that 4
  // doesn't divide. "1,1,2,2;2,2,1,1" has four of each colour but no 0. The single boards of water
  // sort and rise up fail because the main collection borrows others; "1,1,1,1;0,0,0,0" is whole
  // in itself. "Chess" has no mode and isn't "ComingSoon".
  struct Case {
    const char *name, *what;
    std::string text;
  } cases[] = {
      {"WaterSort_Level", "three of a colour", with("WaterSort_Level", "\"lanes\": \"", "\"lanes\": \"1,1,1;")},
      {"WaterSort_Level", "no room to pour", with("WaterSort_Level", "0,0,2,2;0,0,2,2", "1,1,2,2;2,2,1,1")},
      {"WaterSort_Level", "one board", R"({"levels":[{"id":"1","lanes":"1,1,1,1;0,0,0,0"}]})"},
      {"TripleMatch_Level", "an unknown toy", with("TripleMatch_Level", "\"duck\"", "\"dodo\"")},
      {"TripleMatch_Level", "no time", with("TripleMatch_Level", "\"Time\"", "\"Tim\"")},
      {"TapAway_Level", "one block", with("TapAway_Level", "\"Count_Object\":", "\"Count_Object\":1,\"Old\":")},
      {"TapAway_Level", "a missing board", with("TapAway_Level", "\"Main_level_9\":", "\"Main_level_x\":")},
      {"RiseUp_Level", "one course", R"({"Levels":[{"levelId":"1","levelGroup":"1"}]})"},
      {"GameCategoryList", "one category", R"([{"categoryId":"CalmoGame","defaultUnlock":true}])"},
      {"GameCategoryList", "no main collection", R"([{"categoryId":"Jigsaw"},{"categoryId":"WaterSort"}])"},
      {"GameCategoryList", "an unknown category",
       with("GameCategoryList", "\"RiseUp\"", "\"Chess\", \"defaultUnlock\": true")},
  };
  for (const Case& one : cases) {
    Start({{one.name, one.text}});
    // The loop's step starts the game again without replies, so the checks run after the bad
    // download and again after the next launch. The second round would fail if the rejected text
    // had been saved.
    for (int start = 1; start <= 2; start++, Start({})) {
      EXPECT_EQ(versions(), std::vector(4, -1)) << one.what;
      // From here on, the expectations are facts about the package's lists that the changed texts
      // would break.
      EXPECT_EQ(GameData::waterSortLevelList()[0].lanes, "0,0,2,2;0,0,2,2") << one.what;
      EXPECT_GE(GameData::tripleMatchLevelList().size(), 10u) << one.what;
      EXPECT_TRUE(GameData::tapAwayJsonData().Find("Main_level_9")) << one.what;
      EXPECT_GE(GameData::riseUpLevelList().size(), 50u) << one.what;
      EXPECT_EQ(GameData::categoryList().back().categoryId, "RiseUp") << one.what;
    }
  }
  // The rejected category had "defaultUnlock" set, and must not have left anything unlocked.
  EXPECT_FALSE(UserData::GetGameCategoryUnlock("Chess"));
  // The package's own texts now come as downloads. Version 0 proves that each was accepted, so the
  // rejections above are due to the changes.
  for (const char* name : {"WaterSort_Level", "TripleMatch_Level", "TapAway_Level", "RiseUp_Level", "GameCategoryList"})
    Start({{name, packed(name)}});
  EXPECT_EQ(versions(), std::vector(4, 0)) << "the lists in the package must pass the same checks";
}

TEST_F(ServerConfigTest, NewPlayersGetDefaultPropsWhenTheServerListIsRejected) {
  // The reply is a proper object without levels. Rejecting it must not cost new players their two
  // magnets.
  Start({{"TripleMatch_Level", R"({"LevelDataSource":[]})"}});
  EXPECT_GE(GameData::tripleMatchLevelList().size(), 10u);
  EXPECT_EQ(UserData::GetPropDataDefaultCount("Magnet"), 2);
}

TEST_F(ServerConfigTest, AcceptsListsWithFewerCategories) {
  // Two real modes with CalmoGame first are just enough, and "ComingSoon" may follow without a
  // mode.
  Start({{"GameCategoryList", R"([{"categoryId":"CalmoGame"},{"categoryId":"Jigsaw"},{"categoryId":"ComingSoon"}])"}});
  EXPECT_EQ(GameData::categoryList().size(), 3u);
}

TEST_F(ServerConfigTest, DownloadsTheListsOfTheABTestGroup) {
  // Mode 1 is variant B, whose addresses end in "_B". Both settings must be made before Start,
  // which builds the addresses from them.
  EngineSetting::SetInt(Global::ENGINE_KEY_AB_MODE, 1);
  Global::SetRemoteConfig({.OpenLevelListJson_ABTest = true});
  auto asked = Start({{"CalmoGame_Level_v13_B.json", newer}});
  EXPECT_EQ(CountOf(asked, "CalmoGame_Level_v13_B.json"), 1u);
  // The first valid reply ends the search, so the usual address isn't requested.
  EXPECT_EQ(CountOf(asked, "CalmoGame_Level_v13.json"), 0u);
  EXPECT_EQ(CountOf(asked, "Jigsaw_Level_v13_B.json"), 1u);
  EXPECT_EQ(CountOf(asked, "Jigsaw_Level_v13.json"), 1u);  // the server has no separate list for variant B
  EXPECT_EQ(FirstLevel(), "Darts");
}

TEST_F(ServerConfigTest, DownloadsConfigAndTriesTheFallbackAddress) {
  Start({{"/page", "no JSON"}, {"/record", R"({"count":3})"}});
  Ref<ConfigManager> config = ConfigManager::Instance();
  Ref<Reader> reader = Scene().Create("Reader").Add<Reader>();
  // "/page" replies, so the fallback isn't used: it is for failed requests, and any text is valid
  // as a string.
  engine::Run(reader->Take(config->LoadConfig<std::string>("/page", "/record")));
  Frames(5);
  // "/missing" has no reply, so the record comes from the fallback.
  engine::Run(reader->Take(config->LoadConfig<Count>("/missing", "/record")));
  Frames(5);
  // This request succeeds, but its text isn't a record. The next one fails and has no fallback.
  // Both give "nothing".
  engine::Run(reader->Take(config->LoadConfig<Count>("/page")));
  engine::Run(reader->Take(config->LoadConfig<std::string>("/missing")));
  Frames(5);
  EXPECT_EQ(reader->heard, R"("no JSON" {"count":3} nothing nothing )");
}

TEST_F(ServerConfigTest, LoadsFilesOfThePackage) {
  EXPECT_NE(ConfigManager::LoadLocalDatasSync<std::string>("PetConfig").value().find("PetEggInfos"), std::string::npos);
  EXPECT_TRUE(ConfigManager::LoadLocalDatasSync<Json>("PetConfig").value().Find("PetEggInfos"));
  Ref<Reader> reader = Scene().Create("Reader").Add<Reader>();
  engine::Run(reader->Take(ConfigManager::Instance()->LoadLocalData<std::string>("Missing")));
  // LoadLocalData waits for the next frame even if the file doesn't exist, so nothing is heard
  // yet.
  EXPECT_EQ(reader->heard, "");
  Frames(1);
  EXPECT_EQ(reader->heard, "nothing ");
  // The comparison is exact: the missing file causes one warning, and reading "PetConfig" twice
  // causes none.
  EXPECT_EQ(complaints, std::vector<std::string>{"load resources data error"});
}
