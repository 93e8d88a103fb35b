// When ads are shown, when the player gets a reward, and that the game always resumes.
#include "game/ads_play_controller.h"

#include "data/game_setup.h"
#include "data/player_test.h"
#include "data/sr_options.h"
#include "engine/messages.h"
#include "engine/run/frames_test.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "game/view.h"
#include "services/logger_stand_in.h"
#include "services/outside_test.h"
#include "stock/game/review_ads.h"

namespace {

// Failed: never displayed, ends with an error. Closed: displayed, but without a reward. Watched:
// displayed and rewarded.
enum class AdEnd { Failed, Closed, Watched };

// An ad unit under the control of the test. Show only records the callbacks and leaves the result
// open, so the test decides if and when the ad appears, gives its reward and closes.
struct ScriptedUnit : AdUnit {
  AdInfo ad{.revenue = 0.5};
  bool isReady = true;
  AdEvents events;
  PendingAnswer<AdResult> result;
  int shown = 0;
  bool IsReady() const override { return isReady; }
  std::optional<AdInfo> LastLoaded() const override { return ad; }
  Answer<AdResult> Show(AdEvents recorded) override {
    shown++;
    events = recorded;
    return result.Ask();
  }
};

// Stands for the code that asks for ads. Answers are noted as they arrive, so their order may
// differ from that of the requests.
struct Player : Component {
  std::vector<bool> answers;
  Sequence Note(Answer<bool> answer) { answers.push_back(co_await answer); }
};
COMPONENT(Player);

class AdsTest : public PlayerTest {
 protected:
  AdsTest() {
    SetSwitches([](auto&) {});
    // Ties the wall clock, by which intervals between ads are measured, to the time that Wait
    // advances.
    SetWallClock([] { return std::int64_t(TimeSinceStart() / 1ms); });
    AdsPlayController::Init(video, other);
    SoundMgr::PlayBGM();
    Wait(60s);  // an earlier test may have shown an ad, which delays the next one
  }
  ~AdsTest() override { player.Destroy(); }

  // Starts from a fresh configuration, so that no switch set by an earlier call remains.
  static void SetSwitches(auto change) {
    QZVClient::QZVSwitcherConfig config;
    config.onlineVersion = "9";  // this version is published, not under review
    change(config);
    Global::SetRemoteConfig(config);
  }
  // The :: is needed, since testing::Test has a member Run that hides the function.
  void Ask(Answer<bool> answer) { ::Run(player->Note(answer)); }
  // Reports in the order of a real ad: displayed, rewarded, closed. The short wait at the end
  // covers the two frames after which a success is answered.
  void End(std::shared_ptr<ScriptedUnit> unit, AdEnd end) {
    if (end != AdEnd::Failed) unit->events.displayed(unit->ad);
    if (end == AdEnd::Watched) unit->events.rewarded(unit->ad);
    unit->result.Give(end == AdEnd::Failed ? AdResult{7} : AdResult());
    unit->events = {};
    Wait(0.1s);
  }
  const std::vector<bool>& Answers() { return player->answers; }
  using All = std::vector<bool>;

  const std::shared_ptr<ScriptedUnit> video = std::make_shared<ScriptedUnit>();
  const std::shared_ptr<ScriptedUnit> other = std::make_shared<ScriptedUnit>();
  const Ref<Player> player = Scene().Create("Player").Add<Player>();
};

}  // namespace

TEST_F(AdsTest, RewardsOnlyWatchedVideos) {
  // The three ads run one after the other, which also shows that each end lets the next request
  // through.
  for (AdEnd end : {AdEnd::Watched, AdEnd::Closed, AdEnd::Failed}) {
    Ask(AdsPlayController::StartPlayRewarded(REWARDED_PLACE::UNDO));
    EXPECT_FALSE(SoundMgr::BGMPlayer().IsPlaying());
    End(video, end);
    EXPECT_TRUE(SoundMgr::BGMPlayer().IsPlaying());
  }
  EXPECT_EQ(Answers(), (All{true, false, false}));
  // Only the watched video is counted.
  EXPECT_EQ(UserData::TotalAdCount, 1);
  EXPECT_EQ(UserData::TotalAdValue, 2.5f);
}

TEST_F(AdsTest, ReportsAVideoWhenItsRewardIsEarned) {
  struct Ours : QZLogger::Editor::QZLoggerSdkEditor {
    void LogEvent(std::string_view name, const std::string& parameters) override {
      const Json values = ReadRecord<Json>(parameters);
      // Keeps the revenue by event name. Events without an adValue are left out.
      if (const Json* value = values.Find("adValue")) revenues[std::string(name)] = value->Double().value();
    }
    std::map<std::string, double> revenues;
  };
  Instead<QZLogger::IQZLoggerSDK, Ours> ours;
  Ask(AdsPlayController::StartPlayRewarded(REWARDED_PLACE::UNDO));
  video->events.rewarded({.revenue = 0.75});  // earns more than the loaded ad, whose revenue is 0.5
  EXPECT_EQ(ours->revenues, (std::map<std::string, double>{{"StartWatchVideo", 0.5}, {"FinishWatchVideo", 0.75}}));
  // The reward alone turns the music on again, before the ad has closed.
  EXPECT_TRUE(SoundMgr::BGMPlayer().IsPlaying());
  Wait(0.1s);
  EXPECT_EQ(Answers(), All{});  // the ad is still open
  End(video, AdEnd::Closed);
  EXPECT_EQ(Answers(), All{true});
}

TEST_F(AdsTest, ResumesTheGameWhenAnAdNeverReportsItsEnd) {
  for (bool isWatched : {false, true}) {
    Ask(AdsPlayController::StartPlayRewarded(REWARDED_PLACE::UNDO));
    video->events.displayed(video->ad);
    // Far beyond the 10 s in which an ad must appear. That limit no longer applies, as this one
    // was displayed.
    Wait(60s);
    EXPECT_EQ(Answers(), All{}) << "the ad is still running";
    if (isWatched) video->events.rewarded(video->ad);
    // The player leaves the game and returns, which starts the last 2 s for the result. The wait
    // of 3 s covers them.
    Send("ApplicationPause", true);
    Send("ApplicationPause", false);
    Wait(3s);
    // The answer follows from whether the reward had arrived before the player returned. The
    // exchange empties the list for the next round.
    EXPECT_EQ(std::exchange(player->answers, {}), All{isWatched});
  }
  Ask(AdsPlayController::StartPlayRewarded(REWARDED_PLACE::UNDO));
  // Covers the 10 s for the ad to appear and the 2 s for its last word.
  Wait(15s);
  EXPECT_EQ(Answers(), All{false}) << "the ad was never displayed";
  EXPECT_TRUE(SoundMgr::BGMPlayer().IsPlaying());
  EXPECT_TRUE(IsClockRunning());
  // Must change only the record of the abandoned ad. Otherwise the next one, closed without a
  // reward, would be answered with true.
  video->events.rewarded(video->ad);  // the game has given up on this ad already
  Ask(AdsPlayController::StartPlayRewarded(REWARDED_PLACE::UNDO));
  End(video, AdEnd::Closed);
  EXPECT_EQ(Answers(), (All{false, false}));
}

TEST_F(AdsTest, RefusesASecondAdWhileOneIsShown) {
  Ask(AdsPlayController::StartPlayRewarded(REWARDED_PLACE::UNDO));
  Ask(AdsPlayController::StartPlayRewarded(REWARDED_PLACE::UNDO));
  Ask(AdsPlayController::StartPlayInterstitial(INTERSTITIAL_PLACE::BackToHome));
  // The refusals arrive first, though the running ad was requested before them.
  EXPECT_EQ(Answers(), (All{false, false}));
  End(video, AdEnd::Watched);
  EXPECT_EQ(Answers(), (All{false, false, true}));  // the refused requests haven't disturbed the running ad
}

TEST_F(AdsTest, ResumesTheGameWhenTheCallerWasDestroyed) {
  Ask(AdsPlayController::StartPlayRewarded(REWARDED_PLACE::UNDO));
  // Nobody waits for the answer now, but the sequence that holds the pause must still reach its
  // end.
  player.Destroy();
  End(video, AdEnd::Watched);
  EXPECT_TRUE(SoundMgr::BGMPlayer().IsPlaying());
}

TEST_F(AdsTest, ReturnsAtOnceWhenNoAdIsReady) {
  video->isReady = other->isReady = false;
  Ask(AdsPlayController::StartPlayRewarded(REWARDED_PLACE::UNDO));
  Ask(AdsPlayController::StartPlayInterstitial(INTERSTITIAL_PLACE::BackToHome));
  EXPECT_EQ(Answers(), (All{false, false}));
  // Removes the toast of the rewarded request, so that the next checks see only a new one.
  ViewController::CloseTopView(ViewController::FindTopView("ToastForm"));
  Ask(AdsPlayController::StartPlayInterstitial(INTERSTITIAL_PLACE::BackToHome, AdsPlayController::AdFrequency::Always));
  EXPECT_FALSE(ViewController::FindTopView("ToastForm")) << "only incentive interstitials may show a toast";
  Ask(AdsPlayController::StartPlayIncentiveInterstitial(INTERSTITIAL_PLACE::BackToHome));
  EXPECT_TRUE(ViewController::FindTopView("ToastForm"));
  player->answers.clear();
  // With ads skipped, the reward is granted without a video, while an interstitial counts as not
  // shown.
  SROptions::SkipAdBoolean = true;
  Ask(AdsPlayController::StartPlayRewarded(REWARDED_PLACE::UNDO));
  Ask(AdsPlayController::StartPlayInterstitial(INTERSTITIAL_PLACE::BackToHome));
  SROptions::SkipAdBoolean = false;
  EXPECT_EQ(Answers(), (All{true, false}));
}

TEST_F(AdsTest, ReportsWhyAnAdWasSkipped) {
  struct Ours : QZLogger::Editor::QZLoggerSdkEditor {
    // Joins the parameters of all skips, so the test checks their number and order, too.
    void LogEvent(std::string_view name, const std::string& values) override {
      if (name == "SkipWatchVideo") skips += values;
    }
    std::string skips;
  };
  Instead<QZLogger::IQZLoggerSDK, Ours> ours;
  other->isReady = false;
  // BackToHome has no switch and thus a chance of 1, so it gets as far as the missing ad.
  // CollectionToGame already fails the draw, as its default chance is 0, and never asks whether an
  // ad is ready.
  for (auto place : {INTERSTITIAL_PLACE::BackToHome, INTERSTITIAL_PLACE::CollectionToGame})
    Ask(AdsPlayController::StartPlayInterstitial(place));
  EXPECT_EQ(ours->skips, "") << "the events must be sent in the next frame";
  Wait(0.1s);
  EXPECT_EQ(ours->skips, R"({"reason":"nofill","where":"BackToHome","isReward":false,"gameType":"None","level":0})"
                         R"({"reason":"prob","where":"CollectionToGame","isReward":false,"level":0})");
}

TEST_F(AdsTest, LimitsHowOftenInterstitialsAreShown) {
  // Asks for an interstitial and plays it to its end. A refusal is answered at once and a shown ad
  // during End, so the last answer belongs to this request.
  auto show = [&](auto... often) {
    Ask(AdsPlayController::StartPlayInterstitial(INTERSTITIAL_PLACE::BackToHome, often...));
    End(other, AdEnd::Closed);  // an interstitial counts as soon as it has appeared
    return Answers().back();
  };
  EXPECT_TRUE(show());
  // The interval lies between the two waits: 40 s are too short, 46 s are enough.
  Wait(40s);
  EXPECT_FALSE(show());
  // Ignores the interval but starts it anew, so the full 46 s are needed after it.
  EXPECT_TRUE(show(AdsPlayController::AdFrequency::Always));
  Wait(46s);
  EXPECT_TRUE(show());

  Wait(46s);
  EXPECT_FALSE(AdsPlayController::ShouldPlay(INTERSTITIAL_PLACE::CollectionToGame, false));
  int played = 0;
  // ShouldPlay only draws and doesn't restart the interval, so it can be called again and again.
  for (int i = 0; i < 1000; i++) played += AdsPlayController::ShouldPlay(INTERSTITIAL_PLACE::FinishViewReplay, false);
  // With a chance of 0.5, 1000 draws give 500 on average with a standard deviation of about 16.
  // The tolerance of 80 is five times that, so chance alone hardly ever fails the test.
  EXPECT_NEAR(played, 500, 80);
}

TEST_F(AdsTest, PrefersTheAdWithTheHigherRevenueIfEnabled) {
  other->ad.revenue = 0.6;
  SetSwitches([](auto& config) { config.EnableAdValueCompare = true; });
  for (bool isVideoReady : {false, true}) {  // if no video is ready, the revenue of the last one is compared
    video->isReady = isVideoReady;
    Ask(AdsPlayController::StartPlayRewarded(REWARDED_PLACE::UNDO));
    // Closing is enough for the reward, because an interstitial in place of a video counts once it
    // is displayed.
    End(other, AdEnd::Closed);
  }
  EXPECT_EQ(Answers(), (All{true, true}));
  // Equal to the revenue of the video, which is then preferred. It is shown here for the first
  // time.
  other->ad.revenue = 0.5;
  Ask(AdsPlayController::StartPlayRewarded(REWARDED_PLACE::UNDO));
  EXPECT_EQ(video->shown, 1);
  End(video, AdEnd::Watched);
}

TEST_F(AdsTest, UsesOtherAdUnitsWhileTheVersionIsInReview) {
  // Kept to be restored at the end, since later tests share this configuration.
  const QZVGameSetup::GameSetupConfig usual = GameSetup::appConfig();
  std::shared_ptr<AdUnit> unit = AdLoader::AsUnit(AdFormat::rewarded);
  Wait(0.1s);
  EXPECT_EQ(unit->LastLoaded()->adUnitId, "rewarded");
  AdsPlayController::UpdateAdIds();
  // The ad loaded under the former id no longer counts; the unit is ready again once one has
  // loaded under the new id.
  EXPECT_FALSE(unit->IsReady());
  Wait(0.1s);
  EXPECT_TRUE(unit->IsReady());
  EXPECT_EQ(unit->LastLoaded()->adUnitId, "rewarded-review");
  GameSetup::appConfig() = usual;
}

TEST_F(AdsTest, ShowsTheBannerOnceItIsLoaded) {
  // Stands in for the ad network. It keeps the callback, so the test chooses when the banner has
  // loaded.
  struct Network : AdNetwork {
    void CreateBanner(std::string, Callback<> loaded) override { whenLoaded = loaded; }
    void ShowBanner(bool now) override { isShown = now; }
    Callback<> whenLoaded;
    bool isShown = false;
  };
  Instead<AdNetwork, Network> network;
  AdsPlayController::ShowBanner();  // has no effect: this build has no banner ads
  EXPECT_FALSE(network->isShown);
  GameSetup::appConfig().MaxBottomBannerAdUnitId = "banner";
  AdsPlayController::ShowBanner();
  EXPECT_TRUE(network->isShown);
  // Requested but not loaded yet, so the game must not make room for it.
  EXPECT_FALSE(Global::IsBannerActive);
  network->whenLoaded();
  EXPECT_TRUE(Global::IsBannerActive);
  AdsPlayController::HideBanner();
  EXPECT_FALSE(network->isShown);
  EXPECT_FALSE(Global::IsBannerActive);
  // No second load event comes: the banner is active at once, because it had loaded before.
  AdsPlayController::ShowBanner();
  EXPECT_TRUE(Global::IsBannerActive);
  AdsPlayController::DestroyBanner();
  // No banner is shown while only versions below 0.1 are published: then a store still reviews this version.
  for (auto [newest, isShown] : {std::pair{"0.1", false}, {"9", true}}) {
    SetSwitches([newest](auto& config) { config.onlineVersion = newest; });
    AdsPlayController::ShowBannerToPlayers();
    EXPECT_EQ(network->isShown, isShown);
  }
  AdsPlayController::DestroyBanner();
  GameSetup::appConfig().MaxBottomBannerAdUnitId = "";
}
