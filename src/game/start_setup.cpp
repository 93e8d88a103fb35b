#include "game/start_setup.h"

#include "data/env.h"
#include "data/release_mode_tool.h"
#include "data/sr_options.h"
#include "engine/log.h"
#include "engine/store/web.h"
#include "foundation/engine_main_thread_dispatcher.h"
#include "game/ads_play_controller.h"
#include "game/services.h"
#include "services/ad_reports.h"
#include "services/adjust_sdk.h"
#include "services/app_tracking.h"
#include "services/conversion_data.h"
#include "services/event_back_ends.h"
#include "services/event_logger.h"
#include "services/facebook_init.h"
#include "services/launch_control.h"
#include "services/logger_sdk.h"
#include "services/user_client.h"
#include "services/user_info_cache.h"

namespace GameSetup {

namespace {

bool hasSetup = false, waitAdInit = false;

std::string UserGroup() { return std::string(NameOf(Env::ABMode())); }

void configDebugMode() {
  Global::UseLogAndTest = Env::TestMode = InDebugMode();
  isDebugLogOn = InDebugMode() || (UserData::OpenTextLogForRelease && Global::RemoteConfig().OpenTestLog);
  SROptions::isPanelOffered = isDebugLogOn;
  The<CrashReporter>().Start(InDebugMode());
}

void configAds() {
  The<AdNetwork>().standIn = AdsPlayController::Panel();
  The<AdNetwork>().paid = [](AdFormat format, AdInfo ad) { AdReports::LogAdImpression(format, ad); };
  The<AdNetwork>().clicked = [](AdFormat format, AdInfo ad) { AdReports::LogAdClick(format, ad); };
  The<AdNetwork>().Start(appConfig().MaxSdkKey, [] {
    AdsPlayController::Init(AdLoader::AsUnit(AdFormat::rewarded), AdLoader::AsUnit(AdFormat::interstitial));
  });
}

void RequestAppTrackingCallback() {
  EngineMainThreadDispatcher::Enqueue([] { EventLogger::LogEvent("IDFAResult", {{"status", isATTUserAuthorized()}}); },
                                      true);
  if (isATTUserAuthorized()) {
    EngineMainThreadDispatcher::Enqueue([] { EventLogger::LogEvent("AllowIDFA1"); }, true);
    EngineSetting::SetInt("isAllowIDFAForFirstLaunch", 1);
  }
  if (std::exchange(waitAdInit, false)) configAds();
}

void RequestAppTracking() {
  AppTrackingHelper::RequestAppTracking([] { RequestAppTrackingCallback(); });
  recordRequestIDFA();
}

// New players are asked for the tracking permission before any ad is loaded.
void configIDFA() {
  waitAdInit = Global::IsFirstLaunch;
  if (waitAdInit) RequestAppTracking();
  else configAds();
}

void configClient() {
  const std::string& name = appConfig().ClientName;
  AppName = name.substr(name.find('_') + 1);
}

void configMediationSDK() {
  Env::ABTestEnabled = true;
  using namespace QZLogger;
  QZLoggerSDK::SetIsDebugMode(InDebugMode());
  QZLoggerSDK::SetBaseUrlString(Global::Base_Url());
  QZLoggerSDK::SetUserGroup(UserGroup());
  QZLoggerSDK::SetUserId(QZVClient::QZVUserInfoCache::Instance().CurrentUser().user_id);
  QZLoggerSDK::SetVerboseLogging(true);
  QZLoggerSDK::SetAdMediation(LoggerMediationProvider::max);
  QZLoggerSDK::InitializeSDK();
}

void configEventLoggers() {
  if (!appConfig().EngineUmengEventLoggerType) return;
  const std::string& channel = MonetizationAppsFlyer::MonetizationAppsFlyerManager::Instance().MediaSource();
  UmengEventLogger::ConfigUmeng(appConfig().UmengAppKey, channel, InDebugMode());
  EventLogger::AddEventLogger<UmengEventLogger>();
}

void initFacebook() {
  const FacebookInit init(appConfig().FacebookId);
  Log("fbinit create : " + init.facebookId.value_or("none"));
}

void checkFirebase() {
  The<AnalyticsService>().CheckDependencies([](std::string result) {
    firebaseIsReady = result == "available";
    if (firebaseIsReady) Log("Firebase is ready");
    else LogError("Could not resolve all Firebase dependencies: " + result);
  });
}

}  // namespace

Lasting GoOnline() {
  using QZUserService::IQZUserServiceSDK, QZUserService::Editor::QZUserServiceSDKEditor;
  auto web = std::make_unique<HostedWeb>(appConfig().Hosts, appConfig().TrustedCertificates);
  if (web->Knows(QZUserServiceSDKEditor::Address(Global::Base_Url())))
    Use<IQZUserServiceSDK>(std::make_unique<QZUserServiceSDKEditor>());
  UseWeb(std::move(web));
  return Lasting([] {
    UseWeb(std::make_unique<ScriptedWeb>());
    Use<IQZUserServiceSDK>();
  });
}

void StartSetup() {
  if (std::exchange(hasSetup, true)) return;
  Log("will start set up " + appConfig().ClientName + (InDebugMode() ? ", for testers" : ""));
  configDebugMode();
  configIDFA();
  configClient();
  configMediationSDK();
  configEventLoggers();
  initFacebook();
  QZVEngineLaunch::QZVAppLaunchControl::Instance()->StartLaunch();
  AdjustSDK::Init(appConfig().AdjustToken, InDebugMode(), UserGroup(), appConfig().FacebookId.value_or(""));
  checkFirebase();
}

void ResetSetup() {
  hasSetup = false;
  AppTrackingHelper::RequestStatusCallback.clear();
}

void releaseModePopupIDFA() {
  bool isAsked = Global::IsFirstLaunch && ReleaseModeTool::IsReleaseMode();
  if (isAsked && IsIosHighVersionReleaseMode && !IsIosHighVersion) RequestAppTracking();
}

void recordRequestIDFA() { EngineSetting::SetInt("HadRequestedIDFA", 1); }

}  // namespace GameSetup
