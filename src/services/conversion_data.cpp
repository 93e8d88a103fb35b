#include "services/conversion_data.h"

#include "data/engine_setting.h"
#include "data/game_setup.h"
#include "engine/messages.h"
#include "services/outside.h"

namespace MonetizationAppsFlyer {

namespace {

constexpr char kLocalConversionData[] = "engine_attribution_conversion_data";
constexpr char kLocalAppsflyerDeviceId[] = "key_engine_attribution_local_device_id";

using Info = AppsFlyerConversionInfo;
constexpr std::pair<const char*, std::string Info::*> members[] = {
    {"af_status", &Info::UserCategory},       {"af_channel", &Info::AFChannel}, {"media_source", &Info::MediaSource},
    {"campaign_id", &Info::CampaignID},       {"af_siteid", &Info::AFSiteId},   {"campaign", &Info::Campaign},
    {"is_first_launch", &Info::IsFirstLaunch}};

Info Read(const std::string& conversionData) {
  std::string message;
  auto json = Json::Parse(conversionData, "conversion data", message);
  Info info;
  if (!json || !json->IsObject()) return info;
  info.IsFirstLaunch = "false";
  for (auto [name, member] : members)
    if (const Json* said = json->Find(name); said && !said->IsNull())
      info.*member = said->Text() ? *said->Text() : said->ToText();
  return info;
}

}  // namespace

MonetizationAppsFlyerManager::MonetizationAppsFlyerManager()
    : conversionInfo_(Read(EngineSetting::GetString(kLocalConversionData))),
      appsflyerDeviceId_(EngineSetting::GetString(kLocalAppsflyerDeviceId)) {
  if (!appsflyerDeviceId_.empty()) return;
  appsflyerDeviceId_ = The<ConversionService>().DeviceId();
  EngineSetting::SetString(kLocalAppsflyerDeviceId, appsflyerDeviceId_);
}

void MonetizationAppsFlyerManager::Init(std::string appsflyerKey, std::string iosAppID, std::string abGroup) {
  The<ConversionService>().Start({.key = std::move(appsflyerKey),
                                  .iosAppId = std::move(iosAppID),
                                  .userGroup = std::move(abGroup),
                                  .customerUserId = The<OurLogger>().GetCustomerUserId(),
                                  .deviceId = The<Device>().DeviceId(),
                                  .isDebug = GameSetup::appConfig().InDebugMode},
                                 [](std::string data) { Instance().onConversionDataSuccess(data); });
}

void MonetizationAppsFlyerManager::onConversionDataSuccess(const std::string& conversionData) {
  const std::string before = std::exchange(conversionInfo_, Read(conversionData)).UserCategory;
  EngineSetting::SetString(kLocalConversionData, conversionData);
  EngineSetting::Save();
  if (conversionInfo_.UserCategory != before) Send("UserCategoryChanged", conversionInfo_.UserCategory);
}

void MonetizationAppsFlyerManager::Track(std::string_view eventName,
                                         const std::map<std::string, std::string>& eventValues) const {
  The<ConversionService>().LogEvent(eventName, {eventValues.begin(), eventValues.end()});
}

}  // namespace MonetizationAppsFlyer
