/*
 * Collects what the conversion service needs to start, and passes the game's events on to it.
 * Init() takes the keys and the A/B group from its caller, and the debug mode, customer id and
 * device id from elsewhere in the game. Conversion data comes back later through the callback,
 * which hands it to MonetizationAppsFlyerManager.
 */
#include "stock/services/conversion_service.h"

#include "services/logger_sdk.h"
#include "stock/services/device_info.h"
#include "stock/services/permissions.h"

// The start waits up to 180 s only where tracking needs an explicit request; NeedExlicitRequest()
// returns false here, which gives 0 s.
void MonetizationAppsFlyer::Init(std::string appsflyerKey, std::string iosAppID, std::string abGroup) {
  The<ConversionService>().Start(
      {.key = std::move(appsflyerKey),
       .iosAppId = std::move(iosAppID),
       .isDebug = GameSetup::appConfig().InDebugMode,
       .customerUserId = QZLogger::QZLoggerSDK::GetCustomerUserId(),
       .additionalData = {{"user_group", std::move(abGroup)}},
       .waitForTracking = AppTrackingHelper::NeedExlicitRequest() ? 180s : 0s,
       .deviceId = QZVDeviceInfo::QZVDeviceCommonInfoFetcher::OriginalDeviceId()},
      [](std::string data) { MonetizationAppsFlyerManager::Instance().onConversionDataSuccess(data); });
}

void MonetizationAppsFlyer::Track(std::string_view eventName, const std::map<std::string, std::string>& eventValues) {
  The<ConversionService>().LogEvent(eventName, {eventValues.begin(), eventValues.end()});
}
