#include "services/launch_control.h"

#include "data/env.h"
#include "data/game_setup.h"
#include "data/global.h"
#include "engine/messages.h"
#include "services/conversion_data.h"
#include "services/logger_sdk.h"
#include "services/user_info_cache.h"
#include "services/user_service.h"

namespace QZVEngineLaunch {

using MonetizationAppsFlyer::MonetizationAppsFlyerManager;
using namespace QZUserService;

namespace {

struct LoginAPOutput {
  std::optional<QZVClient::QZVUser> user;
  std::optional<QZVClient::QZVRemoteConfig> remote_config;
  std::int64_t utc_time = 0;
  RECORD(user, remote_config, utc_time)
};

// Applies the player's record and the remote config of a login reply. If one of them is missing, the present one is
// kept.
bool RefreshConfig(const Reply& reply) {
  bool isGood = reply.code == QZUserServiceCode::SUCCESS || reply.code == QZUserServiceCode::USER_FORCE_SIGNUP;
  std::string message;
  auto json = isGood ? Json::Parse(reply.text, "login", message) : std::nullopt;
  LoginAPOutput output;
  if (!json || !FromJson(*json, output)) return false;
  QZVClient::QZVUserInfoCache::Instance().ReloadUser(output.user, output.utc_time);
  if (output.remote_config && output.remote_config->switchers_config) {
    bool isVaried = Global::SetRemoteConfig(*output.remote_config->switchers_config);
    if (isVaried) EventLogger::LogFirstEvent(Env::ABMode() == AB_MODE_TYPE::B ? "is_b" : "is_a");
    else Log("Close ABTest!");
    Global::SaveRemoteConfig();
  }
  Log("login success : " + std::to_string(reply.code));
  return true;
}

void Report(const char* key, std::initializer_list<std::array<std::string, 3>> events) {
  if (!QZV3LaunchEventHelper::EventLogger || EngineSetting::Has(key)) return;
  for (const auto& [category, name, value] : events) QZV3LaunchEventHelper::EventLogger(category, name, value);
  EngineSetting::SetInt(key, 1);
  EngineSetting::Save();
}

}  // namespace

void QZVAppLaunchControl::StartLaunch() {
  category_ = Listen<bool>("UserCategoryChanged", {this, &QZVAppLaunchControl::AppFlyerCategoryDidConfirmed});
  Run(login());
}

Sequence QZVAppLaunchControl::login() {
  const QZUserServiceSDK& users = QZUserServiceSDK::Instance();
  users->SetBaseUrlString(Global::Base_Url());
  users->SetForceDefineEnv(GameSetup::appConfig().InDebugMode ? QZForceDefineEnv::Debug : QZForceDefineEnv::Prod);
  users->SetAppsflyerDeviceId(MonetizationAppsFlyerManager::Instance().AppsflyerDeviceId());
  users->SetCustomerUserId(QZLogger::QZLoggerSDK::GetCustomerUserId());
  Reply reply = co_await users->Login();
  if (!RefreshConfig(reply)) {
    Send("LoginFailed", std::to_string(reply.code));
    co_return;
  }
  QZLogger::QZLoggerSDK::SetUserId(QZVClient::QZVUserInfoCache::Instance().CurrentUser().user_id);
  Send("LoginSuccess");
}

void QZVAppLaunchControl::AppFlyerCategoryDidConfirmed(bool changed) {
  if (changed) Run(relogin());
}

Sequence QZVAppLaunchControl::relogin() {
  Log("will relogin");
  Reply reply = co_await QZUserServiceSDK::Instance()->Login();
  if (!RefreshConfig(reply)) {
    Log("Relogin Fail: " + std::to_string(reply.code));
    co_return;
  }
  Log("Relogin Success");
  QZV3LaunchEventHelper::LogUserModeChange("g", MonetizationAppsFlyerManager::Instance().UserCategory());
  Send("ReLoginSuccessOnChannelChanged");
}

void QZV3LaunchEventHelper::LogAppsflyerCategoryAndMediaSource(const std::string& category,
                                                               const std::string& mediaSource) {
  Report("LogAppsflyerCategory", {{"appsflyer", "category", category}, {"appsflyer", "media_source", mediaSource}});
}
void QZV3LaunchEventHelper::LogUserModeChange(const std::string& oldUserMode, const std::string& newUserMode) {
  Report("LogUserModeChange", {{"appsflyer", "user_mode_change", oldUserMode + "->" + newUserMode}});
}
void QZV3LaunchEventHelper::LogLoadingSceneShow() {
  Report("LogLoadingSceneShow", {{"user_path", "path", "loading_scene"}});
}
void QZV3LaunchEventHelper::LogMainSceneShow() { Report("LogMainSceneShow", {{"user_path", "path", "main_scene"}}); }

}  // namespace QZVEngineLaunch
