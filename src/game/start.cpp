#include "game/start.h"

#include "data/data_manager.h"
#include "data/egg.h"
#include "data/env.h"
#include "data/pet_data.h"
#include "data/release_mode_tool.h"
#include "data/server_config.h"
#include "data/sr_options.h"
#include "engine/assets/scene.h"
#include "engine/random.h"
#include "engine/run/posted.h"
#include "engine/run/window.h"
#include "game/check_notify_helper.h"
#include "game/dot_event.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "game/start_gate.h"
#include "game/view.h"
#include "services/adjust_sdk.h"
#include "services/event_logger.h"
#include "services/notifications.h"

namespace {

void ReportToAll(const char* name, const char* onlyOnceKey = "") {
  if (*onlyOnceKey && EngineSetting::GetInt(onlyOnceKey) == 1) return;
  EventLogger::OtherLogEvent(name);
  EventLogger::QzLogEvent(name, {}, onlyOnceKey);
}

}  // namespace

// ---- Preloading

void PreloadManager::OnBundleReady() {
  packageReady_.Stop();
  StartMainPrefab(0.2f);
  StartPreload();
}

void PreloadManager::StartPreload() {
  SoundMgr::Init();
  StartMainPrefab(0.3f);
  for (const char* screen : {"HomeView_v2", "Tile"}) screens_.push_back(inside::ReadAhead(screen));
  StartMainPrefab(0.7f);
}

void PreloadManager::StartMainPrefab(float fraction) {
  progress_ = std::min(progress_ + fraction, 1.f);
  if (progress_ == 1) Log("PreloadFinish");
}
COMPONENT(PreloadManager);

// ---- The start

GameLauncher::GameLauncher() {
  ClassifyScreen();
  WhenPutAside(HandlePause);
}

void GameLauncher::ClassifyScreen() {
  float scale = Screen().height / Screen().width;
  Log("scale = " + std::to_string(scale));
  Global::IS_IPHONEX = scale > 2;
  Global::IS_IPAD = scale < 1.4;
}

void GameLauncher::BeforeFirstFrame() {
  const std::vector<IProgress> progressDic = {
      {"Res", ResManager::GetProgress},
      {"SDK", [gate = SDKManager::Instance()] { return gate->GetProgress(); }},
      {"Data", DataManager::GetProgress},
      {"Config", [config = ConfigManager::Instance()] { return config->GetProgress(); }},
      {"Preload", [this] { return preload_->GetProgress(); }}};
  ViewController::ShowTopView("SplashView", 1, {progressDic});
  ResManager::Initialization();
  DataManager::Start();
  ConfigManager::Instance()->Initialization();
}

Sequence GameLauncher::OnLoadFinish() {
  ConfigManager::Instance()->FetchAndFillOnlineData();
  StartFirstLaunchEvent();
  GameData::LoadUserPetInfo();
  Egg::HatchIfTimeIsLost(GameConfig::Name::PET_CAPYBARA);
  UserData::PayPromisedCoins();  // pays the coins of a level whose completion screen was open when the game was closed
  if (Global::RemoteConfig().NoNeedHatch && Egg::HasBegun()) Egg::Shorten(GameData::HATCH_TOTAL_TIME);
  co_await NextFrame;
  ViewController::ShowTopView("BannerView", 100);
  if (SROptions::isPanelOffered) OpenDebugPanel();
  GameController::EnterHome("launch");
  if (Global::IsFirstLaunch) ReportToAll("FinishFirstLaunch", "FinishFirstLaunch");
  else ReportToAll("FinishLaunch");
  CheckNotifyHelper::Instance()->RequestAppNotifyAuthority();
  preload_->Release();
}

void GameLauncher::OpenDebugPanel() {
  if (!ViewController::FindTopView("DebugPanel")) ViewController::ShowTopView("DebugPanel", 1000);
}

void GameLauncher::StartFirstLaunchEvent() {
  Ref<SDKManager> gate = SDKManager::Instance();
  bool isRelease = ReleaseModeTool::IsReleaseMode(), isAdUser = AdjustSDK::IsAdUser();
  Log("test " + std::to_string(Env::TestMode) + ", variant " + std::string(NameOf(Env::ABMode())) + ", login " +
      std::to_string(gate->IsLoginSuccess) + ", release " + std::to_string(isRelease));
  if (Global::IsFirstLaunch) {
    QZCommon::DotEvent::FirstLaunchUserState({.hasAFStatus = gate->IsAppflyerComplete,
                                              .isAdUser = isAdUser,
                                              .hasConfig = gate->IsLoginSuccess,
                                              .isRelease = isRelease,
                                              .ipconfig = ReleaseModeTool::IpState,
                                              .waitTime = gate->SecondsSinceStart()});
    if (!gate->IsAppflyerComplete) EventLogger::LogEvent("AFStatusNotReady");
    if (isAdUser) EventLogger::LogEvent("FirstLaunchAsAdUser");
    if (isRelease) EventLogger::LogEvent("FirstLaunchAsRelease");
    ReleaseModeTool::MatchEventLog();
  }
  if (Global::IsSecondLaunch) EventLogger::LogEvent("SecondLaunch");

  if (UserData::CurrentUserIsAllocationQZLogTask) return;
  UserData::CurrentUserIsAllocationQZLogTask = true;
  UserData::CurrentUserIsExecuteQZLog = Random::Int(0, 100) < Global::RemoteConfig().QZLogRatio;
  EventLogger::LogEvent("ExecuteQZLog", {{"execute", std::string(UserData::CurrentUserIsExecuteQZLog ? "yes" : "no")}});
}

void GameLauncher::HandlePause(bool isPaused) {
  Send("ApplicationPause", isPaused);
  if (!isPaused) return;
  if (EngineSetting::Has(SevenDayNotification::FistLaunchTime)) SevenDayNotification::UpdateSevenDaysNotification(true);
  RunPosted();  // posted work would otherwise wait for the next frame, which comes only when the player is back
  if (!Global::RemoteConfig().IsOpenPet_v2 || !UserData::IsOpenPetNotification) return;
  SevenDayNotification::CleanNotification();  // the pets' notifications replace these, and reuse their ids
  Send("ConfigPetNotification");
  RunPosted();
}
