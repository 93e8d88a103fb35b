// Global settings and the remote config.
#include "stock/data/values_as_text.h"

#include "data/env.h"
#include "data/player_test.h"
#include "data/sr_options.h"
#include "data/user_data.h"
#include "engine/messages.h"
#include "stock/data/build_info.h"
#include "stock/data/login_reply.h"

namespace {

using QZVClient::QZVSwitcherConfig;
using GlobalTest = PlayerTest;

// Short name for the function that reads a config from JSON text.
constexpr auto Switches = ReadRecord<QZVSwitcherConfig>;

}  // namespace

TEST_F(GlobalTest, MusicAndSoundAreOnUntilThePlayerTurnsThemOff) {
  EXPECT_TRUE(Global::IsActiveBgm);
  Global::IsActiveBgm = false;
  EXPECT_FALSE(Global::IsActiveBgm);
  // The flag is saved as a number, and 2 doesn't count as on.
  EngineSetting::SetInt("SoundOn", 2);
  EXPECT_FALSE(Global::IsActiveSound);
}

TEST_F(GlobalTest, BannerChangesNotifyListeners) {
  // Static, so that the lambdas can use it without a capture.
  static std::string heard;
  Lasting listening = Listen<bool>("ShowBanner", [](bool isShown) { heard += isShown ? "on " : "off "; });
  // The repeated true is heard twice: listeners get each assignment, not only changes.
  for (bool isShown : {true, true, false}) Global::IsBannerActive = isShown;
  EXPECT_EQ(heard, "on on off ");
  EXPECT_FALSE(Global::IsBannerActive);
  Lasting following = Global::FollowBanner([](bool isShown) { heard += isShown ? "here " : "gone "; });
  Global::IsBannerActive = true;
  // FollowBanner() reports the hidden banner at once as "gone". The assignment then reaches both
  // listeners, the older one first.
  EXPECT_EQ(heard, "on on off gone on here ");
  Global::IsBannerActive = false;
}

TEST_F(GlobalTest, BannerHeightDependsOnTheScreen) {
  // Taken before the screen changes, because the first call fixes the value for the whole run.
  const float first = Global::BannerHeight();
  for (auto [width, height, banner] :
       {std::tuple(1080, 2400, 190), {1080, 1920, 180}, {1000, 1400, 110}, {1536, 2048, 110}}) {
    SetScreen(width, height);
    EXPECT_EQ(Global::BannerHeightOn(Screen()), banner) << width << " x " << height;
    EXPECT_EQ(Global::BannerHeight(), first);
  }
}

TEST_F(GlobalTest, EachPlayerKeepsARandomABTestGroup) {
  int players[2] = {};
  for (int i = 0; i < 200; i++) {
    // Without a saved group the next call has to draw again.
    EngineSetting::Remove("ABMODE");
    AB_MODE_TYPE drawn = Env::ABMode();
    players[int(drawn)]++;
    EXPECT_EQ(Env::ABMode(), drawn);
    EXPECT_EQ(EngineSetting::GetInt("ABMODE"), int(drawn));
  }
  // An even draw gives about 100 of 200, with a standard deviation of 7, so a count of 50 or less
  // is practically impossible.
  EXPECT_GT(players[0], 50);
  EXPECT_GT(players[1], 50);
  EngineSetting::SetInt("ABMODE", 1);
  // The saved 1 means B, and the prefix "B_" and suffix "_B" each bring their own underscore.
  EXPECT_EQ(Global::GetABModePrefix() + Global::GetABModeSuffix(), "B__B");
}

TEST_F(GlobalTest, ClampsRemoteConfigValues) {
  // Values out of range move to the nearest bound instead of being rejected. The lower bound
  // differs by field: 0 for the coins, 1 for the jump target.
  Global::SetRemoteConfig({.PetClaimCoinCount = -5, .PickMushroomHardTargetNum = 2'147'483'647});
  EXPECT_EQ(Global::RemoteConfig().PetClaimCoinCount, 0);
  EXPECT_LT(Global::RemoteConfig().PickMushroomHardTargetNum, 10);
  Global::SetRemoteConfig({.PetClaimCoinCount = 50, .FlappyJumpTargetNum = 0});
  EXPECT_EQ(Global::RemoteConfig().PetClaimCoinCount, 50);
  EXPECT_EQ(Global::RemoteConfig().FlappyJumpTargetNum, 1);
}

TEST_F(GlobalTest, ShortensNumbers) {
  // The unit is chosen before rounding, so 999,999 becomes 1000.00K and not 1.00M. Negative
  // numbers aren't shortened.
  std::pair<int, const char*> cases[] = {{-1500, "-1500"},      {999, "999"},         {1000, "1.00K"},
                                         {999'999, "1000.00K"}, {2'345'678, "2.35M"}, {1'500'000'000, "1.00B"}};
  for (auto [number, text] : cases) EXPECT_EQ(Global::GetSimpleNumber(number), text);
  EXPECT_EQ(Global::GetSimpleNumber2(1500), "1.5K");
}

TEST_F(GlobalTest, RemembersTheRegistrationTime) {
  SetClock({2026, 12, 24});
  std::int64_t first = Global::GetRegisterTime();
  SetClock({2026, 12, 26});
  EXPECT_EQ(Global::GetRegisterTime(), first);
  // The time is kept in milliseconds, and the first call decides it: asking two days later changes
  // nothing.
  EXPECT_EQ(first, UnixSecondsOf({2026, 12, 24}) * 1000);
}

TEST_F(GlobalTest, TranslatesRemoteTextsWithEnglishAsFallback) {
  EXPECT_EQ(Global::GetLocalizationText("welcome"), "Take a deep breath.");
  Global::LoadRemoteLocalization(
      R"({"Text": {"hello": {"English": "Hello", "German": "Hallo"}, "bye": {"German": "Bis bald"}}})");
  EXPECT_EQ(Global::GetLocalizationText("hello"), "Hello");
  Global::TextLanguage = "German";
  EXPECT_EQ(Global::GetLocalizationText("hello"), "Hallo");
  Global::TextLanguage = "French";
  EXPECT_EQ(Global::GetLocalizationText("hello"), "Hello");
  // This text has neither French nor English, so there is nothing to fall back on, and the German
  // one isn't used instead.
  EXPECT_EQ(Global::GetLocalizationText("bye"), std::nullopt);
  EXPECT_EQ(Global::GetLocalizationText("none"), std::nullopt);
}

// ---- Remote config

TEST_F(GlobalTest, StoreGoodsHaveADefaultPrice) {
  auto store = ReadRecord<QZVClient::QZVStoreConfig>(R"({"goods_config": [{"default_price": 5}, {}]})");
  EXPECT_EQ(store.goods_config.at(0).default_price, 5);
  EXPECT_EQ(store.goods_config.at(1).default_price, 1200);
}

TEST_F(GlobalTest, ABTestGroupsOverrideRemoteConfig) {
  // The first entry has no group name and applies to nobody. Of the two entries for A the earlier
  // one wins, so the level is 8 and not 9.
  QZVSwitcherConfig config = Switches(R"({"RateShowingLevel": 6, "ListABTestKeys": [
      {"PetClaimCoinCount": 1},
      {"groupName": "B", "RateShowingLevel": 7},
      {"groupName": "A", "RateShowingLevel": 8, "LevelTimeRatio": 1.5, "QZLogWhiteList": ["x"],
       "PetClaimCoinCount": "many", "Unknown": 1},
      {"groupName": "A", "RateShowingLevel": 9}]})");
  // Applying a group changes the config in place, so each variant needs its own copy.
  QZVSwitcherConfig a = config, b = config;
  EXPECT_TRUE(a.UpdateConfigWithABTestConfig(AB_MODE_TYPE::A));
  EXPECT_EQ(a.RateShowingLevel, 8);
  EXPECT_EQ(a.LevelTimeRatio, 1.5f);
  EXPECT_EQ(a.QZLogWhiteList, std::vector<std::string>{"x"});
  // "many" isn't a number: this field keeps its default of 20, while the rest of the group still
  // applies.
  EXPECT_EQ(a.PetClaimCoinCount, 20);
  EXPECT_TRUE(b.UpdateConfigWithABTestConfig(AB_MODE_TYPE::B));
  EXPECT_EQ(b.RateShowingLevel, 7);
  EXPECT_FALSE(QZVSwitcherConfig().UpdateConfigWithABTestConfig(AB_MODE_TYPE::A));
}

TEST_F(GlobalTest, MediaSourceAndCampaignOverrideRemoteConfig) {
  const QZVSwitcherConfig config = Switches(R"({"mediaConfig": {
      "net": {"RateShowingLevel": 1}, "net#spring": {"RateShowingLevel": 2}, "Net": {"RateShowingLevel": 3}}})");
  struct Case {
    const char *source, *campaign;
    std::optional<std::string> matched;
    int level;
  };
  // A key matches if the source contains it, ignoring case, so "The Net" finds "net". A key with a
  // campaign goes before the plain one: "SPRING sale" gives 2, "summer" falls back to 1. Without a
  // match the default of 5 stays.
  for (auto [source, campaign, matched, level] : {Case{"The Net", "", "net", 1},
                                                  {"net", "SPRING sale", "net#spring", 2},
                                                  {"net", "summer", "net", 1},
                                                  {"friends", "spring", {}, 5},
                                                  {"", "spring", {}, 5}}) {
    QZVSwitcherConfig changed = config;
    EXPECT_EQ(changed.UpdateConfigWithMediaConfig(source, campaign), matched);
    EXPECT_EQ(changed.RateShowingLevel, level) << source << ", " << campaign;
  }
  // The empty key applies to any source and even goes before "net". Its result is an empty string,
  // which differs from nullopt, the sign for no match.
  QZVSwitcherConfig forAll = Switches(R"({"mediaConfig": {"net": {}, "": {"RateShowingLevel": 4}}})");
  EXPECT_EQ(forAll.UpdateConfigWithMediaConfig("net", ""), "");
  EXPECT_EQ(forAll.RateShowingLevel, 4);
}

TEST_F(GlobalTest, SavesRemoteConfigForTheNextStart) {
  EXPECT_EQ(Global::RemoteConfig().RateShowingLevel, 5);
  // Fixes the group to A, which would otherwise be drawn at random.
  EngineSetting::SetInt("ABMODE", 0);
  Global::SetRemoteConfig(Switches(R"({"ListABTestKeys": [{"groupName": "A", "RateShowingLevel": 8}],
                                       "mediaConfig": {"net": {"PetClaimCoinCount": 30}}})"));
  EXPECT_EQ(Global::RemoteConfig().RateShowingLevel, 8);
  EXPECT_EQ(Global::UpdateConfigWithMediaConfig("other", ""), std::nullopt);
  // Neither the login's config nor a source without a match has been saved so far.
  EXPECT_FALSE(EngineSetting::Has("REMOTECONFIG"));
  EXPECT_EQ(Global::UpdateConfigWithMediaConfig("net", ""), "net");
  EXPECT_EQ(Global::RemoteConfig().PetClaimCoinCount, 30);
  // The saved text holds the merged result: the variant's 8 as well as the 30 for the ad.
  QZVSwitcherConfig kept = Switches(EngineSetting::GetString("REMOTECONFIG"));
  EXPECT_EQ(kept.RateShowingLevel, 8);
  EXPECT_EQ(ToJson(kept).ToText(), ToJson(Global::RemoteConfig()).ToText());
}

TEST_F(GlobalTest, RecognisesPlayersWhoCameThroughAnAd) {
  Global::SetRemoteConfig(Switches(R"({"onlineVersion": "9"})"));  // this version is published, not under review
  for (auto [network, isAd] : {std::pair("", false), {"Organic", false}, {"No User Consent", false}, {"net", true}}) {
    UserData::AdjustNetwork = network;
    EXPECT_EQ(Global::IsADUser(), isAd) << network;
  }
  // The network is still "net" from the last pass of the loop, so the changed answer comes from
  // the config alone, which no longer names an online version.
  Global::SetRemoteConfig({});
  EXPECT_FALSE(Global::IsADUser());
  EXPECT_FALSE(ReleaseModeTool::NeedUpdateAdId());  // always false on Android
  SROptions::AdUserBoolean = true;
  EXPECT_TRUE(Global::IsADUser());
  // The switch is global and would otherwise stay on for later tests.
  SROptions::AdUserBoolean = false;
}
