/*
 * Chooses, plays and accounts for full-screen ads, and switches the bottom banner.
 * StartPlayRewarded and StartPlayInterstitial first decide whether an ad may run, then hand its
 * unit to the Ads component, whose Play sequence pauses the game, waits for one result and answers
 * the caller. The result comes from the ad unit through Show, or from EndWhenSilent if the ad
 * stays silent. The shared state lies in the one Ads component: isShowing_ admits one ad at a
 * time, lastPlayTime_ spaces the interstitials, and three flags follow the banner. Init must
 * supply the units before an ad can be ready.
 */
#include "game/ads_play_controller.h"

#include "data/game_setup.h"
#include "data/release_mode_tool.h"
#include "data/sr_options.h"
#include "engine/messages.h"
#include "engine/random.h"
#include "engine/time.h"
#include "foundation/engine_main_thread_dispatcher.h"
#include "game/dot_event.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "game/ui_extension.h"
#include "game/view.h"
#include "services/event_logger.h"
#include "services/outside.h"

namespace AdsPlayController {

namespace {

// Shows the screen AdForm in place of an ad. AdForm reports the reward when it closes.
struct AdPanel : AdUnit {
  bool IsReady() const override { return true; }
  std::optional<AdInfo> LastLoaded() const override { return AdInfo{.networkName = "Calmo"}; }
  Answer<AdResult> Show(AdEvents events) override {
    PendingAnswer<AdResult> result;
    Answer<AdResult> answer = result.Ask();
    // If the form can't be opened, the answer is given at once, so that the waiting sequence goes
    // on and the game resumes.
    if (ViewController::ShowTopView("AdForm", 900, {result, events})) events.displayed(*LastLoaded());
    else result.Give({AdResult::nothingToShow});
    return answer;
  }
};

struct Asked {
  std::string place;                            // where in the game the ad was requested, for analytics
  bool isRewarded = false, isReplaced = false;  // isReplaced: an interstitial is shown in place of the rewarded video
  Callback<> start;                             // called once the game is paused
  PendingAnswer<bool> answer;
};

// Shared by Play, Show, EndWhenSilent and the callbacks of the ad. The callbacks hold it by
// shared_ptr, so a late event still finds its own record and can't change that of the next ad.
struct Shown {
  Asked asked;
  bool hasAppeared = false, hasServed = false;  // hasServed: an interstitial was seen, or a video watched to its end
  PendingAnswer<AdResult> end;
};

constexpr Seconds longestWait = 10s;  // time in which an ad must appear
constexpr RealTime lastWord{2s};  // once the player is back in the game, the ad's result may take this long to arrive

struct Ads : Component {
  std::shared_ptr<AdUnit> rewarded_, interstitial_;  // empty until the ad network is ready
  std::int64_t lastPlayTime_ = UnixMilliseconds();   // starts now, so that the first interstitial is delayed, too
  // True from Begin until the result is in. New requests are refused meanwhile.
  bool isShowing_ = false;
  // In order: a banner was requested from the network, its first load was reported, and the game
  // wants it on screen. Global::IsBannerActive is set once the last two are both true, whichever
  // comes second.
  bool isBannerCreate_ = false, hasLoadedBanner_ = false, hasCallShownBanner_ = false;

  // Runs on even if the caller is destroyed: the game must be resumed in any case.
  Sequence Play(std::shared_ptr<AdUnit> unit, Asked asked) {
    // Holds the pause until this sequence ends, so each way out of it resumes the game.
    const Lasting standstill = PauseGame();
    const auto ad = std::make_shared<Shown>(Shown{asked});
    // Asked for before the ad starts, since Show may give the result at once.
    Answer<AdResult> end = ad->end.Ask();
    // Comes before Show, so that the start is reported ahead of the finish and a second request is
    // already refused.
    Begin(asked, unit->LastLoaded().value_or(AdInfo()).revenue);
    Run(Show(unit, ad));
    Sequence silence = EndWhenSilent(ad);
    const AdResult result = co_await end;
    // The result is in, so the watcher must stop listening for the player's return.
    silence.Stop();

    // Without an error, the interval until the next interstitial counts from the end of the ad. A
    // rewarded ad restarts it only if RewardAdHasInterval is set.
    if (result.errorCode) ReportFailure(asked.isRewarded, *result.errorCode);
    else if (!asked.isRewarded || Global::RemoteConfig().RewardAdHasInterval) lastPlayTime_ = UnixMilliseconds();
    // Cleared before the answer is given, so that the caller can ask for another ad as soon as it
    // hears the outcome.
    isShowing_ = false;
    SetInputEnabled(true);
    // Also covers a video closed too early: it brings no error, but hasServed is still false. Such
    // ads aren't counted.
    if (result.errorCode || !ad->hasServed) {
      asked.answer.Give(false);
      co_return;
    }
    CountAd(asked.isRewarded);
    // A success is answered only after the ends of two frames, a refusal without this delay.
    co_await AtEndOfFrame;
    co_await AtEndOfFrame;
    asked.answer.Give(true);
  }

 private:
  void Begin(const Asked& asked, double expectedRevenue) {
    isShowing_ = true;
    SetInputEnabled(false);
    asked.start();
    // Grows at the start by the revenue of the loaded ad, whether or not the ad is then watched.
    UserData::TotalAdValue = UserData::TotalAdValue + float(expectedRevenue);
    QZCommon::DotEvent::StartWatchVideo(asked.place, asked.isRewarded, expectedRevenue);
    // Set here as well as on display and at the end, so an interstitial that fails to appear also
    // delays the next one.
    if (!asked.isRewarded) lastPlayTime_ = UnixMilliseconds();
  }

  // A rewarded video counts when it was watched to its end, an interstitial as soon as it appears.
  Sequence Show(std::shared_ptr<AdUnit> unit, std::shared_ptr<Shown> ad) {
    // An interstitial in place of a video never reports a reward, so it must count on display
    // although isRewarded is true.
    const bool isVideo = ad->asked.isRewarded && !ad->asked.isReplaced;
    auto displayed = [=, this](const AdInfo& info) {
      ad->hasAppeared = true;
      if (!isVideo) Serve(*ad, info);
    };
    auto rewarded = [=, this](const AdInfo& info) {
      if (isVideo) Serve(*ad, info);
    };
    ad->end.Give(co_await unit->Show({.displayed = {this, displayed}, .rewarded = {this, rewarded}}));
  }

  // Some ads never report that they have closed. Ends the wait when the player is back in the game, or if no ad
  // appears.
  Sequence EndWhenSilent(std::shared_ptr<Shown> ad) {
    bool isBack = false;
    // A message with false means that the player has returned. A later pause doesn't undo this.
    const Lasting listening = Listen<bool>("ApplicationPause", {this, [&](bool isAside) { isBack |= !isAside; }});
    const Seconds asked = TimeSinceStart();
    // An ad that has appeared may run for any time, until the player returns. One that never
    // appears is given up after 10 s and the last word of 2 s, so after about 12 s.
    co_await Until{[&] {
      if (ViewController::FindTopView("AdForm")) return false;  // our own panel always reports its end
      return isBack || (!ad->hasAppeared && TimeSinceStart() - asked > longestWait);
    }};
    co_await lastWord;
    // An empty AdResult carries no error, so Play grants what was served. Otherwise the error
    // makes Play answer false.
    ad->end.Give(ad->hasServed ? AdResult() : AdResult{AdResult::nothingToShow});
  }

  // Called by Show's callbacks while the ad may still be open. A rewarded ad gives touches and
  // music back already here; the answer waits for the end. The revenue is that of the ad actually
  // shown, which may differ from the one expected in Begin.
  void Serve(Shown& ad, const AdInfo& info) {
    ad.hasServed = true;
    if (ad.asked.isRewarded) SetInputEnabled(true);
    else lastPlayTime_ = UnixMilliseconds();
    QZCommon::DotEvent::FinishWatchVideo(ad.asked.place, ad.asked.isRewarded, info.revenue);
  }

  void CountAd(bool isRewarded) {
    UserData::TotalAdCount = UserData::TotalAdCount + 1;
    // An interstitial that replaced a video has isRewarded set, so it doesn't count here.
    if (!isRewarded) UserData::StartIntAdCount = UserData::StartIntAdCount + 1;
    GameController::curLevelAdCount++;
    GameController::curLevelTotalAdCount++;
  }

  void ReportFailure(bool isRewarded, int errorCode) {
    const char* name = isRewarded ? "RewardedDidFailed" : "InterstitialDidFailed";
    LogWarning(name + (" : errorCode : " + std::to_string(errorCode)));
    EventLogger::LogToAll(name, {{"reason", std::to_string(errorCode)}});
  }
};
COMPONENT(Ads);

// The component is created by the first call, which also starts the first interval in
// lastPlayTime_.
Ads& Instance() {
  static const Ref<Ads> ads = Scene().Create("Ads").Add<Ads>();
  return *ads.operator->();
}

// An empty pointer, as before Init, counts as not ready.
bool IsReady(const std::shared_ptr<AdUnit>& unit) { return unit && unit->IsReady(); }

Answer<bool> AnswerWith(bool value) {
  PendingAnswer<bool> answer;
  Answer<bool> asked = answer.Ask();
  answer.Give(value);
  return asked;
}

// The sequence runs on its own, not as part of the caller, so it goes on if nobody waits for the
// answer any more.
Answer<bool> Play(std::shared_ptr<AdUnit> unit, Asked asked) {
  Answer<bool> answer = asked.answer.Ask();
  Run(Instance().Play(unit, asked));
  return answer;
}

void SayNotReady() { QZCommon::UIExtension::OpenToast({.Msg = Translate("Video not available")}); }

// `values` is generic because the two loggers get isReward in different types. Only "nofill" adds
// gameType, and it must stand before level to keep the order of the parameters.
void SendSkip(const char* reason, INTERSTITIAL_PLACE place) {
  auto values = [=](auto isReward) {
    EventLogger::Parameters all{{"reason", reason}, {"where", std::string(NameOf(place))}, {"isReward", isReward}};
    if (std::string_view(reason) == "nofill") {
      std::string category = GameController::CurrentCategory().Name;
      all.push_back({"gameType", category.empty() ? "None" : category});
    }
    all.push_back({"level", GameController::CurrentLevelIndex()});
    return all;
  };
  EventLogger::QzLogEvent("SkipWatchVideo", values(false));
  EventLogger::LogEvent("SkipWatchVideo", values("false"));  // the text "false", since a bool would be sent as "False"
}

// Only the pointer `reason` is kept until then, so pass a string literal.
void ReportSkip(const char* reason, INTERSTITIAL_PLACE place) {  // sent in the next frame
  EngineMainThreadDispatcher::Enqueue([=] { SendSkip(reason, place); }, false);
}

void OnBannerAdLoadedEvent() {
  if (std::exchange(Instance().hasLoadedBanner_, true)) return;
  // The banner was asked for before it had loaded, so it becomes active only now.
  if (Instance().hasCallShownBanner_) Global::IsBannerActive = true;
}

// The chance, from 0 to 1, that an interstitial is played once its time has come. Places without a
// switch of their own get 1, so only the interval limits them.
double Probability(INTERSTITIAL_PLACE place) {
  const QZVClient::QZVSwitcherConfig& config = Global::RemoteConfig();
  auto choose = [](double usual, double inReleaseMode) {
    return ReleaseModeTool::IsReleaseMode() ? inReleaseMode : usual;
  };
  switch (place) {
    case INTERSTITIAL_PLACE::FinishViewReplay:
      return choose(config.Play_Interstitial_Radio_FinishViewReplay,
                    config.Release_Play_Interstitial_Radio_FinishViewReplay);
    case INTERSTITIAL_PLACE::CollectionToGame:
      return choose(config.Play_Interstitial_Radio_CollectionToGame,
                    config.Release_Play_Interstitial_Radio_CollectionToGame);
    case INTERSTITIAL_PLACE::ReplayInGame:
      return choose(config.Play_Interstitial_Radio_ReplayInGame, config.Release_Play_Interstitial_Radio_ReplayInGame);
    case INTERSTITIAL_PLACE::CompleteViewToPet:
      return choose(config.Play_Interstitial_Radio_CompleteViewToPet,
                    config.Release_Play_Interstitial_Radio_CompleteViewToPet);
    default: return 1;
  }
}

}  // namespace

std::shared_ptr<AdUnit> Panel() { return std::make_shared<AdPanel>(); }

// A running ad keeps its own pointer to its unit, so the units can be replaced meanwhile.
void Init(std::shared_ptr<AdUnit> rewarded, std::shared_ptr<AdUnit> interstitial) {
  Instance().rewarded_ = std::move(rewarded);
  Instance().interstitial_ = std::move(interstitial);
}

Answer<bool> StartPlayRewarded(REWARDED_PLACE place, Callback<> startAction) {
  Ads& ads = Instance();
  // Skipping ads still grants the reward here, whereas StartPlayInterstitial answers false, as no
  // ad was shown.
  if (SROptions::SkipAdBoolean) return AnswerWith(true);
  if (ads.isShowing_) return AnswerWith(false);
  // The interstitial must be ready to compete, but the video needn't be: the revenue of its last
  // load is compared then. With 0.5 for the video, an interstitial with 0.6 replaces it, one with
  // 0.5 doesn't.
  auto video = ads.rewarded_ ? ads.rewarded_->LastLoaded() : std::nullopt,
       other = IsReady(ads.interstitial_) ? ads.interstitial_->LastLoaded() : std::nullopt;
  bool isReplaced = Global::RemoteConfig().EnableAdValueCompare && video && other && other->revenue > video->revenue;
  if (!isReplaced && !IsRewardedReady()) {
    SayNotReady();
    return AnswerWith(false);
  }
  if (isReplaced)
    EventLogger::QzLogEvent("LogIntReplaceVideo", {{"int_value", other->revenue}, {"video_value", video->revenue}});
  return Play(
      isReplaced ? ads.interstitial_ : ads.rewarded_,
      {.place = std::string(NameOf(place)), .isRewarded = true, .isReplaced = isReplaced, .start = startAction});
}

bool IsRewardedReady() { return IsReady(Instance().rewarded_); }

Answer<bool> StartPlayInterstitial(INTERSTITIAL_PLACE place, AdFrequency often, bool saysWhenNotReady) {
  Ads& ads = Instance();
  if (SROptions::SkipAdBoolean || ads.isShowing_) return AnswerWith(false);
  // `Always` skips both the interval and the chance, but not the check that an ad is ready.
  if (often == AdFrequency::WhenItIsTime && !ShouldPlay(place, true)) return AnswerWith(false);
  if (IsReady(ads.interstitial_)) return Play(ads.interstitial_, {.place = std::string(NameOf(place))});
  ReportSkip("nofill", place);
  QZCommon::DotEvent::IntVideoNotReady();
  if (saysWhenNotReady) SayNotReady();
  return AnswerWith(false);
}

bool ShouldPlay(INTERSTITIAL_PLACE place, bool log) {
  const QZVClient::QZVSwitcherConfig& config = Global::RemoteConfig();
  int interval =
      ReleaseModeTool::IsReleaseMode() ? config.Rlease_Interstitial_Play_Interval : config.Interstitial_Play_Interval;
  // If the clock is set back by an hour, 3600 s count as passed. A negative difference would block
  // interstitials until the clock had caught up.
  const std::int64_t passed = std::abs(UnixMilliseconds() - Instance().lastPlayTime_);  // the clock may be set back
  // The interval is in seconds, and 30 becomes 30000 ms. The product is formed in 64 bits, so
  // large intervals don't overflow.
  bool isTime = passed >= interval * std::int64_t(1000);
  // The chance is drawn only when the time has come, so "prob" is reported for a lost draw and
  // "timelimit" for a call that came too early.
  bool isPlayed = isTime && Probability(place) > Random::Float(0, 1);
  if (!isPlayed && log) ReportSkip(isTime ? "prob" : "timelimit", place);
  return isPlayed;
}

void SetInputEnabled(bool enabled) {
  ViewController::EnableTouch(enabled);
  if (enabled) SoundMgr::ContinueBGM();
  else SoundMgr::PauseBGM();
}

// ---- The banner

void TryCreateBanner() {
  // The order matters: without a valid banner, the flag stays false, and a later call can still
  // create one. Once set, it prevents a second banner until DestroyBanner clears it.
  if (!Global::IsBottomBannerValid() || std::exchange(Instance().isBannerCreate_, true)) return;
  The<AdNetwork>().CreateBanner(GameSetup::appConfig().MaxBottomBannerAdUnitId, [] { OnBannerAdLoadedEvent(); });
}

void ShowBanner() {
  if (!Global::IsBottomBannerValid()) return;
  TryCreateBanner();
  Instance().hasCallShownBanner_ = true;
  The<AdNetwork>().ShowBanner(true);
  // Already loaded, so no load event will follow to set this.
  if (Instance().hasLoadedBanner_) Global::IsBannerActive = true;
}

void ShowBannerToPlayers() {
  if (!ReleaseModeTool::IsReleaseMode()) ShowBanner();
}

void HideBanner() {
  // Keeps a load event that arrives later from marking the hidden banner as active.
  Instance().hasCallShownBanner_ = false;
  The<AdNetwork>().ShowBanner(false);
  Global::IsBannerActive = false;
}

Lasting KeepBanner(Callback<bool> makeRoom) {
  // Follows before the banner is shown, so that makeRoom also hears of the change made by the next
  // line.
  Lasting following = makeRoom ? Global::FollowBanner(std::move(makeRoom)) : Lasting();
  ShowBannerToPlayers();
  return Lasting([following]() mutable {
    following.Stop();  // without this, a closing screen would move when the banner disappears
    HideBanner();
  });
}

void DestroyBanner() {
  HideBanner();
  The<AdNetwork>().DestroyBanner();
  // Lets the next ShowBanner create a new banner.
  Instance().isBannerCreate_ = false;
}

}  // namespace AdsPlayController
