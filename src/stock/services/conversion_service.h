// The service that knows in more detail through which ad a player came: it is started here, and told of events.
#ifndef STOCK_SERVICES_CONVERSION_SERVICE_H
#define STOCK_SERVICES_CONVERSION_SERVICE_H

#include <map>

#include "data/game_setup.h"
#include "services/conversion_data.h"

namespace MonetizationAppsFlyer {

void Init(std::string appsflyerKey, std::string iosAppID, std::string abGroup);  // its news go to the manager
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
