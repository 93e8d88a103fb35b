#include "game/ads_play_controller.h"

#include "data/game_setup.h"
#include "data/release_mode_tool.h"
#include "data/sr_options.h"
#include "engine/random.h"
#include "engine/time.h"
#include "game/dot_event.h"
#include "game/level_overlay.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "game/ui_extension.h"
#include "services/event_logger.h"
#include "services/outside.h"

namespace AdsPlayController {

namespace {

struct AdPanel : AdUnit {
  std::optional<AdInfo> Ready() const override { return AdInfo{.networkName = "Calmo"}; }
  Answer<AdResult> Show() override {
    Later<AdResult> result;
    Answer<AdResult> answer = result.Ask();
    if (!ViewController::ShowTopView("AdForm", 900, {result})) result.Give({AdEnd::Failed});
    return answer;
  }
};

struct Asked {
  std::string place;                            // as it is reported
  bool isRewarded = false, isReplaced = false;  // an interstitial stands in for a video
  Later<bool> answer;
};

struct Ads : Component {
  std::shared_ptr<AdUnit> rewarded = Panel(), interstitial;
  Seconds lastPlayTime = TimeSinceStart();  // the first interstitial, too, has to wait for its time
  bool isShowing = false;
  bool isBannerCreate = false, HasLoadedBanner = false, HasCallShownBanner = false;

  // It goes on when whoever has asked is gone: the game has to be given back in any case.
  Sequence Play(std::shared_ptr<AdUnit> unit, Asked asked) {
    double revenue = unit->Ready()->revenue;
    isShowing = true;
    SetInputEnabled(false);
    UserData::TotalAdValue = UserData::TotalAdValue + float(revenue);
    QZCommon::DotEvent::StartWatchVideo(asked.place, asked.isRewarded, revenue);
    AdResult result = co_await unit->Show();
    bool isVideo = asked.isRewarded && !asked.isReplaced;  // the others need only be seen
    bool isWatched = result.end == AdEnd::Watched || (result.end == AdEnd::Closed && !isVideo);
    if (isWatched) QZCommon::DotEvent::FinishWatchVideo(asked.place, asked.isRewarded, revenue);
    if (result.end == AdEnd::Failed) ReportFailure(asked.isRewarded, result.errorCode);
    bool delaysNext = result.end != AdEnd::Failed && Global::RemoteConfig().RewardAdHasInterval;
    if (!asked.isRewarded || delaysNext) lastPlayTime = TimeSinceStart();
    isShowing = false;
    SetInputEnabled(true);
    if (!isWatched) {
      asked.answer.Give(false);
      co_return;
    }
    CountAd(asked.isRewarded);
    co_await AtEndOfFrame;
    co_await AtEndOfFrame;
    asked.answer.Give(true);
  }

  void CountAd(bool isRewarded) {
    UserData::TotalAdCount = UserData::TotalAdCount + 1;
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

Ads& Instance() {
  static const Ref<Ads> ads = Scene().Create("Ads").Add<Ads>();
  return *ads.operator->();
}

std::optional<AdInfo> Ready(const std::shared_ptr<AdUnit>& unit) { return unit ? unit->Ready() : std::nullopt; }

Answer<bool> AnswerWith(bool value) {
  Later<bool> answer;
  Answer<bool> asked = answer.Ask();
  answer.Give(value);
  return asked;
}

Answer<bool> Play(std::shared_ptr<AdUnit> unit, Asked asked) {
  Answer<bool> answer = asked.answer.Ask();
  Run(Instance().Play(unit, asked));
  return answer;
}

void SayNotReady() { QZCommon::UIExtension::OpenToast({.Msg = Translate("Video not available")}); }

void ReportSkip(const char* reason, INTERSTITIAL_PLACE place) {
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
  EventLogger::LogEvent("SkipWatchVideo", values("false"));  // in other reports it would be "False"
}

void OnBannerAdLoadedEvent() {
  if (std::exchange(Instance().HasLoadedBanner, true)) return;
  if (Instance().HasCallShownBanner) Global::IsBannerActive = true;
}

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

void Init(std::shared_ptr<AdUnit> rewarded, std::shared_ptr<AdUnit> interstitial) {
  Instance().rewarded = std::move(rewarded);
  Instance().interstitial = std::move(interstitial);
}

Answer<bool> StartPlayRewarded(REWARDED_PLACE place, Callback<> startAction) {
  Ads& ads = Instance();
  if (SROptions::SkipAdBoolean) return AnswerWith(true);
  if (ads.isShowing) return AnswerWith(false);
  auto video = Ready(ads.rewarded), other = Ready(ads.interstitial);
  bool isReplaced = Global::RemoteConfig().EnableAdValueCompare && video && other && other->revenue > video->revenue;
  if (!video) {
    SayNotReady();
    return AnswerWith(false);
  }
  if (isReplaced)
    EventLogger::QzLogEvent("LogIntReplaceVideo", {{"int_value", other->revenue}, {"video_value", video->revenue}});
  startAction();
  return Play(isReplaced ? ads.interstitial : ads.rewarded,
              {.place = std::string(NameOf(place)), .isRewarded = true, .isReplaced = isReplaced});
}

bool IsRewardedReady() { return Ready(Instance().rewarded).has_value(); }

Answer<bool> StartPlayInterstitial(INTERSTITIAL_PLACE place, Often often, bool saysWhenNotReady) {
  Ads& ads = Instance();
  if (SROptions::SkipAdBoolean || ads.isShowing) return AnswerWith(false);
  if (often == Often::WhenItIsTime && !ShouldPlay(place, true)) return AnswerWith(false);
  if (Ready(ads.interstitial)) return Play(ads.interstitial, {.place = std::string(NameOf(place))});
  ReportSkip("nofill", place);
  QZCommon::DotEvent::IntVideoNotReady();
  if (saysWhenNotReady) SayNotReady();
  return AnswerWith(false);
}

Answer<bool> StartPlayIncentiveInterstitial(INTERSTITIAL_PLACE place) {
  return StartPlayInterstitial(place, Often::Always, true);
}

bool ShouldPlay(INTERSTITIAL_PLACE place, bool log) {
  const QZVClient::QZVSwitcherConfig& config = Global::RemoteConfig();
  int interval =
      ReleaseModeTool::IsReleaseMode() ? config.Rlease_Interstitial_Play_Interval : config.Interstitial_Play_Interval;
  bool isTime = TimeSinceStart() - Instance().lastPlayTime >= Seconds(interval);
  bool isPlayed = isTime && Probability(place) > Random::Real(0, 1);
  if (!isPlayed && log) ReportSkip(isTime ? "prob" : "timelimit", place);
  return isPlayed;
}

void SetInputEnabled(bool enabled) {
  ViewController::EnableTouch(enabled);
  if (enabled) SoundMgr::ContinueBGM();
  else SoundMgr::PauseBGM();
  Ref<LevelOverlay> overlay = LevelOverlay::Find();
  if (!overlay) return;
  if (enabled) overlay->StartCalmoCountdown();
  else overlay->StopCalmoCountdown();
}

// ---- The banner

void TryCreateBanner() {
  if (!Global::IsBottomBannerValid() || std::exchange(Instance().isBannerCreate, true)) return;
  The<AdNetwork>().CreateBanner(GameSetup::appConfig().MaxBottomBannerAdUnitId, [] { OnBannerAdLoadedEvent(); });
}

void ShowBanner() {
  if (!Global::IsBottomBannerValid()) return;
  TryCreateBanner();
  Instance().HasCallShownBanner = true;
  The<AdNetwork>().ShowBanner(true);
  if (Instance().HasLoadedBanner) Global::IsBannerActive = true;
}

void HideBanner() {
  Instance().HasCallShownBanner = false;
  The<AdNetwork>().ShowBanner(false);
  Global::IsBannerActive = false;
}

void DestroyBanner() {
  HideBanner();
  The<AdNetwork>().DestroyBanner();
  Instance().isBannerCreate = false;
}

float BannerHeight() { return Global::IsBannerActive ? Global::BannerHeight() : 0; }

// ---- While a new version is being reviewed, ads come from units of their own

void UpdateAdIds() {
  QZVGameSetup::GameSetupConfig& config = GameSetup::appConfig();
  config.MaxBottomBannerAdUnitId = config.MaxBottomBannerAdUnitIdReleaseMode;
  config.MaxInterstitialAdUnitId = config.MaxInterstitialAdUnitIdReleaseMode;
  config.MaxRewardedAdUnitId = config.MaxRewardedAdUnitIdReleaseMode;
}

}  // namespace AdsPlayController
