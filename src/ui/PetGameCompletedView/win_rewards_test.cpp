// Tests after which won levels an ad plays, and how levels lead to eggs.
#include "ui/PetGameCompletedView/win_rewards.h"

#include "data/egg.h"
#include "data/global.h"
#include "data/pet_data.h"
#include "data/player_test.h"
#include "data/user_data.h"

namespace {

using QZVClient::QZVSwitcherConfig;
using enum GameCategoryEnum;

class WinRewardsTest : public PlayerTest {
 protected:
  WinRewardsTest() {
    GameData::UserPetInfo() = {};
    GameData::GetPetData(R"({"PetEggInfos": [{"EggID": "A", "GainNeedLevelNum": 2}, {"EggID": "B"}]})");
  }
  ~WinRewardsTest() override { Global::SetRemoteConfig({}); }
};

}  // namespace

TEST(NextAdTest, DependsOnLevelCategoryAndRemoteConfig) {
  auto set = [](auto change) {
    QZVSwitcherConfig config;
    change(config);
    return config;
  };
  const QZVSwitcherConfig usual;
  const auto byClock = set([](auto& config) { config.CompleteViewNextBtnAdModeUseTimeForOtherCategory = true; });
  const auto mainByClock = set([](auto& config) { config.CompleteViewNextBtnAdModeUseTimeForCalmoCategory = true; });
  const auto long60 = set([](auto& config) { config.IsOpenPlayAdsMoreThanSeconds = true; });
  const auto noCycle = set([](auto& config) { config.NextBtnAdCycleLevel_WaterSort = 0; });
  const auto always = set([](auto& config) { config.NextBtnAdCycleLevel_WaterSort = -1; });
  constexpr auto never = NextAd::Never, now = NextAd::Always, perhaps = NextAd::WhenItIsTime;

  struct Case {
    const char* what;
    const QZVSwitcherConfig& config;
    WonLevel won;
    NextAd ad;
  };
  const Case cases[] = {
      {"early level with its own ad", usual, {CalmoGame, 10, true}, {now}},
      {"early level without its own ad", mainByClock, {CalmoGame, 10}, {never}},
      {"the first of a cycle", usual, {CalmoGame, 11}, {now}},
      {"the second of a cycle", usual, {CalmoGame, 12, true}, {never}},
      {"the next cycle", usual, {CalmoGame, 13}, {now}},
      {"by the clock", mainByClock, {CalmoGame, 12}, {perhaps}},
      {"a long level", long60, {CalmoGame, 12, false, 60}, {now, true}},
      {"a short level", long60, {CalmoGame, 12, false, 59}, {never}},
      {"a short first level of a cycle", long60, {CalmoGame, 11, false, 5}, {now, true}},
      {"counted from the last ad", long60, {CalmoGame, 15, false, 5, 14}, {never}},
      {"two after the last ad", long60, {CalmoGame, 16, false, 5, 14}, {now, true}},
      {"an earlier level, played after the last ad", long60, {CalmoGame, 12, false, 5, 14}, {now, true}},
      {"before a category's first ad", byClock, {TapAway, 2}, {never}},
      {"a category's first ad", usual, {TapAway, 3}, {now}},
      {"none in the level after a category's first ad", usual, {OneLine, 4}, {never}},
      {"by the clock", byClock, {PolySphere, 4}, {perhaps}},
      {"water sort begins earlier", usual, {WaterSort, 2}, {now}},
      {"rise up: an ad after the third level", usual, {RiseUp, 3}, {now}},
      {"rise up: none after the first level", usual, {RiseUp, 1}, {never}},
      {"jigsaw: an ad already after the first level", usual, {Jigsaw, 1}, {now}},
      {"domino: no ads", usual, {Domino, 3}, {never}},
      {"triple match: by the clock", byClock, {TripleMatch, 1}, {perhaps}},
      {"without a cycle: one ad", noCycle, {WaterSort, 2}, {now}},
      {"without a cycle: no second ad", noCycle, {WaterSort, 4}, {never}},
      {"-1 is always", always, {WaterSort, 5}, {now}},
  };
  for (const Case& each : cases) EXPECT_EQ(ChooseNextAd(each.won, each.config), each.ad) << each.what;
}

TEST_F(WinRewardsTest, EggIsGivenAfterTheRequiredLevels) {
  SetClock({2026, 12, 26, 18});
  EggProgress first = TakeEggStep(false);
  EXPECT_EQ(first.steps, (EggSteps{0, 1, 2}));
  EXPECT_FALSE(first.IsGained());
  EXPECT_EQ(TakeEggStep(true).steps, (EggSteps{1, 1, 2}));  // the same level, won again
  EXPECT_TRUE(GameData::UserPetInfo().UserPetList.empty());

  EXPECT_TRUE(TakeEggStep(false).IsGained());
  const GameData::PetInfo& egg = GameData::UserPetInfo().UserPetList.at(0);
  EXPECT_TRUE(egg.ID == "A" && egg.IsEgg && !egg.IsHatchOver);
  for (double need : {egg.Intimacy, egg.Food, egg.Drink, egg.Wash}) EXPECT_TRUE(need >= 0 && need < 20) << need;
  EXPECT_EQ(UserData::GetLastEggID(), "A");
  EXPECT_EQ(UserData::GetHatchRetainTime(), GameData::HATCH_TOTAL_TIME);
}

TEST_F(WinRewardsTest, NewEggsKeepTheirHatchTimeAfterACrashAtAnyMoment) {
  SetClock({2026, 12, 26, 18});
  TakeEggStep(false);
  const size_t before = DataFolder().Read("prefs")->size();
  ASSERT_TRUE(TakeEggStep(false).IsGained());
  const std::string written = DataFolder().Read("prefs").value();
  FinishWriting();
  UseDataFolder(path + "/ended");
  constexpr size_t lessThanAnyEntry = 20;
  for (size_t length = before; length < written.size() + lessThanAnyEntry; length += lessThanAnyEntry) {
    EngineSetting::Reopen();
    DataFolder().Remove("Pet");
    DataFolder().Write("prefs", written.substr(0, length));
    GameData::LoadUserPetInfo();
    const bool hasEgg = GameData::GetPetInfoWithId("A");
    EXPECT_EQ(UserData::GetLastEggID(), hasEgg ? "A" : "") << length - before;
    EXPECT_EQ(UserData::GetHatchRetainTime(), hasEgg ? GameData::HATCH_TOTAL_TIME : 0) << length - before;
    FinishWriting();
  }
  EXPECT_TRUE(GameData::GetPetInfoWithId("A"));
}

TEST_F(WinRewardsTest, EachNewLevelShortensHatchingByAnHour) {
  SetClock({2026, 12, 26, 18});
  TakeEggStep(false);
  ASSERT_TRUE(TakeEggStep(false).IsGained());
  SetClock({2026, 12, 26, 19});
  EggProgress step = TakeEggStep(false);
  EXPECT_EQ(step.kind, EggProgress::Hatching);
  EXPECT_EQ(step.hatchSeconds, 23 * 3600);
  TakeEggStep(true);
  EXPECT_EQ(UserData::GetHatchRetainTime(), 22 * 3600);
  EXPECT_EQ(UserData::PlayGamesCount, 1);

  Egg::End();
  EXPECT_TRUE(GameData::GetPetInfoWithId("A")->IsHatchOver);
  EXPECT_FALSE(Egg::IsHatching());
  Egg::Shorten(60 * 60);                       // an ad to speed up the first egg ends after that egg has hatched
  EXPECT_TRUE(TakeEggStep(false).IsGained());  // the second egg needs no levels
  EXPECT_EQ(UserData::GetHatchRetainTime(), GameData::HATCH_TOTAL_TIME);
  Egg::End();
  EXPECT_EQ(TakeEggStep(false).kind, EggProgress::None);  // there are only two eggs
  EXPECT_EQ(GameData::UserPetInfo().UserPetList.size(), 2u);
}

TEST_F(WinRewardsTest, EggsHatchAtOnceWithNoNeedHatch) {
  QZVSwitcherConfig config;
  config.NoNeedHatch = true;
  Global::SetRemoteConfig(config);
  TakeEggStep(false);
  ASSERT_TRUE(TakeEggStep(false).IsGained());
  EXPECT_FALSE(Egg::IsHatching());
  EXPECT_EQ(UserData::GetHatchRetainTime(), 0);
}
