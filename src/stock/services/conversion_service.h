// Starts the conversion-data service, and sends events to it.
#ifndef STOCK_SERVICES_CONVERSION_SERVICE_H
#define STOCK_SERVICES_CONVERSION_SERVICE_H

#include <map>

#include "data/game_setup.h"
#include "services/conversion_data.h"

namespace MonetizationAppsFlyer {

// Passes new conversion data to MonetizationAppsFlyerManager
void Init(std::string appsflyerKey, std::string iosAppID, std::string abGroup);
void Track(std::string_view eventName, const std::map<std::string, std::string>& eventValues);

namespace MonetizationAppsFlyerLog {
inline void Log(const std::string& msg) { engine::Log("[AppsFlyer] " + msg); }
inline void LogError(const std::string& msg) { engine::LogError("[AppsFlyer] " + msg); }
}  // namespace MonetizationAppsFlyerLog

}  // namespace MonetizationAppsFlyer

namespace GameSetup {
inline std::string iOSAppId() { return appConfig().AppsFlyerIOSAppID; }
}  // namespace GameSetup

#endif
