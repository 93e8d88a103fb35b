// The player's progress, and which level comes next.
#include "stock/data/player_extras.h"

#include "data/data_manager.h"
#include "data/game_setup.h"
#include "data/pet_data.h"
#include "data/player_test.h"
#include "data/sr_options.h"
#include "data/version.h"
#include "engine/store/prefs.h"
#include "stock/data/kept_objects.h"

namespace {

using UserDataTest = PlayerTest;

// These tests use TapAway as the sample category, as BindTapAwayLevelData gives it a level list of
// any length.
constexpr GameCategoryEnum tapAway = GameCategoryEnum::TapAway;

}  // namespace

TEST_F(UserDataTest, NewPlayersHaveDefaultValues) {
  EXPECT_EQ(UserData::GetCategoryLevel("WaterSort"), 1);
  EXPECT_EQ(UserData::GetCategoryLastLevel("WaterSort"), 1);
  EXPECT_TRUE(UserData::GetCategoryLevelFinishedList("WaterSort").empty());
  EXPECT_EQ(UserData::StartIntAdCount, 1);
  EXPECT_EQ(UserData::TotalAdValue, 1.0f);
  EXPECT_EQ(UserData::OneLineTipCount, 2);
  EXPECT_EQ(UserData::GetLatestDollName(), "1");
  EXPECT_EQ(UserData::tripleMatchData_Version, -1);
  EXPECT_EQ(UserData::GetCurrentBeginCategory(), "");
  EXPECT_FALSE(UserData::HasShownRate);
}

// The keys must not change, or older saved games lose their data.
TEST_F(UserDataTest, SavesValuesUnderFixedKeys) {
  // A finished list is saved as one text with commas between the ids, in the order of finishing,
  // so 3 and then 12 become "3,12".
  UserData::SetCategoryLevelFinished("WaterSort", "3");
  UserData::SetCategoryLevelFinished("WaterSort", "12");
  UserData::SetCurrentLevelStartedCategoryLevelId("CalmoGame", "LightOn");
  UserData::SetLevelUnlockCategoryLevelId("CalmoGame", "LightOn");
  UserData::SetRandomChosen(GameCategoryEnum::WaterSort, 1);
  UserData::SetPetItemCount("Carrot", 4);
  UserData::SetPropDataDefaultCount("Magnet", 5);
  GameData::BaseRes hat;
  hat.Name = "Hat";
  hat.State = "ad";
  // The state "ad" alone doesn't unlock the item; it counts as unlocked once UnlockRes has saved
  // the key res_unlock_Hat.
  EXPECT_FALSE(UserData::HasUnlockRes(hat));
  UserData::UnlockRes(hat);
  EXPECT_TRUE(UserData::HasUnlockRes(hat));
  UserData::HasTapRandomBtn = false;  // a SavedFlag becomes true, whatever is assigned

  EngineSetting::Reopen();
  // These checks read with literal keys instead of the UserData getters. If a key were renamed in
  // both getter and setter, the pair would still agree, and only a check like this would fail.
  EXPECT_EQ(EngineSetting::GetString("CategoryLevelFinishedList_WaterSort"), "3,12");
  // The ids are part of the keys. Most prefixes end with an underscore, but IsRandomChosen is
  // followed directly by the category.
  std::pair<const char*, int> kept[] = {{"CurrentLevelStartedCategoryLevelID_CalmoGame_LightOn", 1},
                                        {"LevelUnlockedCategoryLevelID_CalmoGame_LightOn", 1},
                                        {"IsRandomChosenWaterSort", 1},
                                        {"Egg_Item_COUNT_Carrot", 4},
                                        {"TripleMatchPropData_Magnet", 5},
                                        {"res_unlock_Hat", 1},
                                        {"User_K_HasTapRandomBtn", 1}};
  for (auto [key, value] : kept) EXPECT_EQ(EngineSetting::GetInt(key), value) << key;
}

TEST_F(UserDataTest, ListsHoldEachLevelOnce) {
  // The second "7" adds nothing. "a,b" is kept out, as its comma would split it into two ids when
  // the saved text is read.
  for (const char* id : {"7", "7", "a,b"}) UserData::AddCategoryLevelHintedList("OneLine", id);
  EXPECT_EQ(UserData::GetCategoryLevelHintedList("OneLine"), std::vector<std::string>{"7"});
  EXPECT_FALSE(complaints.empty());
  // Setting a whole list keeps an empty id in its place, so the ids after it don't move up.
  UserData::SetCategoryLevelHintedList("OneLine", {"7", "", "9"});
  EXPECT_EQ(UserData::GetCategoryLevelHintedList("OneLine"), (std::vector<std::string>{"7", "", "9"}));
  EXPECT_TRUE(UserData::GetCategoryLevelHinted("OneLine", "9"));
  EXPECT_FALSE(UserData::GetCategoryLevelFinished("OneLine", "9"));
}

TEST_F(UserDataTest, ContinuesWithTheNextUnfinishedLevel) {
  struct Case {
    const char* levels;
    std::vector<std::string> finished;
    int last, next;
  };
  const char *three = R"({"Levels": ["A", "B", "C"]})", *none = R"({"Levels": []})";
  // An unfinished level comes first: with A and C finished, the next is 2. When all are finished,
  // the results follow last % count + 1: 1 gives 2, 3 wraps round to 1, and 7 gives 7 % 3 + 1 = 2.
  // A finished id that isn't in the list, such as "Gone", changes nothing. An empty list has no
  // count to divide by, and gives last + 1.
  const Case cases[] = {
      {three, {}, 1, 1},
      {three, {"A", "C"}, 3, 2},
      {R"({"Levels": ["A", "", "C"]})", {"A"}, 1, 3},  // the second level is missing
      {three, {"A", "B", "C"}, 1, 2},
      {three, {"C", "B", "A", "Gone"}, 3, 1},
      {three, {"A", "B", "C"}, 7, 2},  // the last level finished was number 7 of a longer list
      {none, {}, 1, 2},
  };
  for (const Case& given : cases) {
    ASSERT_TRUE(GameData::BindTapAwayLevelData(given.levels));
    // The cases share one player, so each run replaces both the finished list and the last level.
    UserData::SetCategoryLevelFinishedList("TapAway", given.finished);
    UserData::SetCategoryLastLevel("TapAway", given.last);
    EXPECT_EQ(UserData::GetCategoryNextLevel(tapAway), given.next) << given.levels << " after " << given.last;
  }
  // The last case is still in force here, so this shows that a category without levels counts as
  // finished.
  EXPECT_TRUE(UserData::IsCategoryAllFinished(tapAway));
  ASSERT_TRUE(GameData::BindTapAwayLevelData(three));
  EXPECT_EQ(UserData::GetCurrentLevelIndexWithId(tapAway), -1);
  UserData::SetCurrentCategoryLevelId("TapAway", "B");
  EXPECT_EQ(UserData::GetCurrentLevelIndexWithId(tapAway), 2);

  UserData::SetCategoryLevelFinishedList("TapAway", {"B"});
  // IsPalyLastLevel has no effect outside debug mode: the next level is still 1, as only B is
  // finished. With both switches on it is 2, although A is unfinished.
  SROptions::IsPalyLastLevel = true;
  EXPECT_EQ(UserData::GetCategoryNextLevel(tapAway), 1);
  GameSetup::appConfig().InDebugMode = true;
  EXPECT_EQ(UserData::GetCategoryNextLevel(tapAway), 2);
  // Both switches live outside the test, so they are put back for the tests that follow.
  SROptions::IsPalyLastLevel = GameSetup::appConfig().InDebugMode = false;
}

TEST_F(UserDataTest, SpendingCoinsKeepsTheTotalEarned) {
  UserData::AddMoney(100);
  // Spending lowers the balance to 100 - 30 = 70, but only positive amounts count as earned.
  UserData::AddMoney(-30);
  EXPECT_EQ(UserData::Money, 70);
  EXPECT_EQ(UserData::TotalGetMoney, 100);
}

TEST_F(UserDataTest, EggsHatchInADay) {
  SetClock({2026, 12, 26, 18});
  // The same moment in both forms that a saved game can hold: Unix seconds, and a local date and
  // time.
  const std::string begin = std::to_string(UnixSeconds()), inOlderGames = DateTimeText(Now());
  SetClock({2026, 12, 26, 19});
  EXPECT_EQ(UserData::GetHatchRetainTime(), 0);
  for (const std::string& text : {begin, inOlderGames}) {
    UserData::SetHatchBeginTime(text);
    // One hour of the day has passed: 86,400 - 3,600 = 82,800 seconds.
    EXPECT_EQ(UserData::GetHatchRetainTime(), 82'800);
    // WEST5 is a zone five hours behind UTC, and tzset makes the C library notice it. A local date
    // and time that was read anew in another zone would mean another moment, so the start must be
    // settled by the first call.
    setenv("TZ", "WEST5", 1), tzset();
    EXPECT_EQ(UserData::GetHatchRetainTime(), 82'800) << "after a change of the time zone";
    unsetenv("TZ"), tzset();
  }
  // The reduction is larger than the 82,800 seconds left; the result stops at 0 and doesn't become
  // negative.
  UserData::SetReduceTime(90'000);
  EXPECT_EQ(UserData::GetHatchRetainTime(), 0);
  // Without this reset, the reduction alone would make the results below 0, whatever the damaged
  // texts did.
  UserData::SetReduceTime(0);
  // The first text has neither of the two forms. The second is a valid 64-bit number, but so low
  // that subtracting it from the present time would overflow.
  for (const char* damaged : {"26.12.2026 18:00", "-9223372036854775807"}) {
    UserData::SetHatchBeginTime(damaged);
    EXPECT_EQ(UserData::GetHatchRetainTime(), 0) << damaged;
  }
}

TEST_F(UserDataTest, EggsWithAFutureStartTimeHatchADayFromNow) {
  SetClock({2027, 12, 26});
  const std::string begin = std::to_string(UnixSeconds()), inOlderGames = DateTimeText(Now());
  for (const std::string& text : {begin, inOlderGames}) {
    UserData::SetHatchBeginTime(text);
    // The clock goes back by about a year, so that the saved start lies in the future.
    SetClock({2026, 12, 26, 18});
    EXPECT_EQ(UserData::GetHatchRetainTime(), 86'400);
    SetClock({2026, 12, 26, 19});
    // The wait has become an hour shorter, so the call before must have replaced the future start
    // with the present time. If it had only limited its result, this would still be 86,400.
    EXPECT_EQ(UserData::GetHatchRetainTime(), 82'800);
  }
}

TEST_F(UserDataTest, AppUpdatesResetTheVersionsOfAllLists) {
  SetClock({2026, 12, 24});
  DataManager::Start();
  EXPECT_TRUE(DataManager::isNewInstall);
  EXPECT_TRUE(DataManager::isNewVersionApp);
  // Stands for a downloaded list. The number must survive a restart of the same version, and fall
  // back to -1 after an update.
  UserData::riseUpLevelList_Version = 3;

  SetClock({2026, 12, 26});
  DataManager::Start();
  EXPECT_FALSE(DataManager::isNewInstall);
  EXPECT_FALSE(DataManager::isNewVersionApp);
  EXPECT_EQ(DataManager::GetInstallDays(), 2);
  EXPECT_EQ(UserData::riseUpLevelList_Version, 3);

  // A kept version that differs from appVersion makes the next start count as the first one after
  // an update.
  Preferences(path + "/install").SetText("LastInstallVersion", "0.9");
  DataManager::Start();
  EXPECT_TRUE(DataManager::isNewVersionApp);
  EXPECT_EQ(UserData::riseUpLevelList_Version, -1);
  // The install record holds its values encrypted and then written as Base64, so they are decoded
  // in the reverse order. The lambda shares ownership of the record, which keeps it open for all
  // three checks.
  auto kept = [record = std::make_shared<Preferences>(path + "/install")](const char* key) {
    return Decrypt(FromBase64(record->GetText(key)).value(), GameSetup::appConfig().InstallRecordKey);
  };
  // The first date stays that of the first start, while the version and the last date follow the
  // latest start.
  EXPECT_EQ(kept("FirstInstallDate"), "2026-12-24");
  EXPECT_EQ(kept("LastInstallVersion"), appVersion);
  EXPECT_EQ(kept("LastPlayDate"), "2026-12-26");
}

TEST_F(UserDataTest, ClearingPreferencesRemovesAllData) {
  UserData::Money = 5;
  // Start writes the install record, which is a store of its own beside the settings. Clearing has
  // to empty both.
  DataManager::Start();
  UserData::TestClearAllPreferences();
  EngineSetting::Reopen();
  EXPECT_EQ(UserData::Money, 0);
  EXPECT_FALSE(Preferences(path + "/install").Has("FirstInstallDate"));
}

TEST_F(UserDataTest, SavesAndLoadsRecords) {
  GameData::EggInfo egg{"Capybara", 5};
  EngineSetting::SetObject("egg", egg);
  EXPECT_EQ(EngineSetting::GetObject("egg", std::optional(GameData::EggInfo()))->GainNeedLevelNum, 5);
  // The second argument is what to return if nothing is saved, but without an object there the
  // result is empty even for a saved key.
  EXPECT_FALSE(EngineSetting::GetObject<GameData::EggInfo>("egg", std::nullopt));
  EXPECT_EQ(EngineSetting::GetObject("none", std::optional(egg))->EggID, "Capybara");
}
