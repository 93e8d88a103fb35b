#include "game/start_gate.h"

#include "data/release_mode_tool.h"
#include "engine/messages.h"
#include "engine/time.h"
#include "foundation/engine_main_thread_dispatcher.h"
#include "game/dot_event.h"
#include "game/services.h"
#include "game/start_setup.h"
#include "services/adjust_sdk.h"
#include "services/event_back_ends.h"
#include "services/event_logger.h"
#include "services/notifications.h"

namespace {

Saved<int> PlayerFirstLaunch{"PlayerFirstLaunch"}, PlayerSecondLaunch{"PlayerSecondLaunch"};
Saved<std::string> FistLaunchTime{SevenDayNotification::FistLaunchTime};

// Sends events only after the game has launched, when all analytics back ends have been added.
void ReportLater(std::function<void()> report) { EngineMainThreadDispatcher::Enqueue(std::move(report), true); }

}  // namespace

SDKManager::SDKManager()
    : splashStartTime_(TimeSinceStart()),
      loginSuccess_(Listen("LoginSuccess", {this, &SDKManager::AppLaunchLoginCompleteHandler})),
      loginFailed_(Listen<std::string>("LoginFailed", {this, &SDKManager::AppLaunchLoginFailedCompleteHandler})),
      attributionChanged_(Listen<bool>("AttributionChanged", {this, &SDKManager::AppFlyerCategoryDidConfirmed})) {
  EventLogger::AddEventLogger<AppsFlyerEventLogger>();
  EventLogger::AddEventLogger<FacebookEventLogger>();
  EventLogger::AddEventLogger<MediationEventLogger>();
  EventLogger::AddEventLogger<QZCommon::AdjustEventLogger>();
  EventLogger::AddEventLogger<FirebaseEventLogger>();
  SevenDayNotification::RegisterForNotifications();
}

int SDKManager::SecondsSinceStart() const { return int((TimeSinceStart() - splashStartTime_).count()); }

Sequence SDKManager::Start() {
  Global::IsFirstLaunch = PlayerFirstLaunch == 0;
  Global::IsSecondLaunch = !Global::IsFirstLaunch && PlayerSecondLaunch == 0;
  (Global::IsFirstLaunch ? PlayerFirstLaunch : PlayerSecondLaunch) = 1;
  if (FistLaunchTime == "") FistLaunchTime = std::to_string(UnixSeconds());
  EngineMainThreadDispatcher::Instance();
  Run(CheckRelease());
  SevenDayNotification::UpdateSevenDaysNotification(false);
  GameSetup::StartSetup();

  co_await RealTime{Global::IsFirstLaunch ? 10s : 5s};
  if (isAllFinish_) co_return;
  Log("Login Timeout !");
  FinishCheck();
}

// ---- The three answers

Sequence SDKManager::CheckRelease() {
  ReleaseModeTool::IpState = co_await The<StoreLookUp>().Ask();
  IsReleaseCheckComplete = true;
  Log("ReleaseCheckComplete");
  CheckEnterGameCondition();
}

void SDKManager::AppLaunchLoginCompleteHandler() {
  loginSuccess_.Stop();
  Log("qz login ok");
  IsLoginSuccess = IsLoginComplete = true;
  CheckEnterGameCondition();
  ReportLater([time = SecondsSinceStart()] {
    QZCommon::DotEvent::ReceiveAppConfig(float(time), QZCommon::DotEvent::Result::success, "");
  });
}

void SDKManager::AppLaunchLoginFailedCompleteHandler(std::string errorMsg) {
  loginFailed_.Stop();
  Log("qz login fail");
  IsLoginComplete = true;
  CheckEnterGameCondition();
  ReportLater([=, time = SecondsSinceStart()] {
    EventLogger::LogEvent("AppLaunchLoginFailed");
    QZCommon::DotEvent::ReceiveAppConfig(float(time), QZCommon::DotEvent::Result::failure, errorMsg);
  });
}

void SDKManager::AppFlyerCategoryDidConfirmed(bool) {
  attributionChanged_.Stop();
  IsAppflyerComplete = true;
  if (const auto& told = AdjustSDK::Attribution()) {
    if (!told->network.empty()) UserData::AdjustNetwork = told->network;
    if (!told->campaign.empty()) UserData::AdjustCampaign = told->campaign;
    if (!told->adgroup.empty()) UserData::AdjustAdgroup = told->adgroup;
  }
  Log("AppflyerComplete === " + std::to_string(GameTime().count()));
  CheckEnterGameCondition();
  ReportLater([time = SecondsSinceStart()] {
    EventLogger::LogEvent("ReceiveAdjustCallback", {{"adid", UserData::AdjustAdid},
                                                    {"network", UserData::AdjustNetwork},
                                                    {"adgroup", UserData::AdjustAdgroup},
                                                    {"campaign", UserData::AdjustCampaign},
                                                    {"time", time}});
  });
}

// Also runs for answers that arrive after the start, since the remote config can depend on the ad that the player came
// from.
void SDKManager::CheckEnterGameCondition() {
  const std::string network = UserData::AdjustNetwork, campaign = UserData::AdjustCampaign;
  if (auto matchKey = IsLoginComplete ? Global::UpdateConfigWithMediaConfig(network, campaign) : std::nullopt)
    ReportLater([=] { EventLogger::LogEvent("MatchMedia", {{"matchKey", *matchKey}}); });
  if (isAllFinish_) return;
  progress_ += 0.3f;
  if (!IsLoginComplete || !IsAppflyerComplete || !IsReleaseCheckComplete) return;
  Log("All Login Finish");
  FinishCheck();
}

void SDKManager::FinishCheck() {
  isAllFinish_ = true;
  EngineMainThreadDispatcher::Instance()->DelayLaunch = true;
  progress_ = 1;
  Log("SDKFinish");
  Send("QzLoginFinish");
}
