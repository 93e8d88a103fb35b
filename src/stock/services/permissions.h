// What devices that ask their player would be told: whether ads may know who that is, and whether notices may be shown.
#ifndef STOCK_SERVICES_PERMISSIONS_H
#define STOCK_SERVICES_PERMISSIONS_H

#include "data/engine_setting.h"
#include "game/start_setup.h"
#include "services/app_tracking.h"
#include "services/notifications.h"

enum class AppTrackingStatus { not_determined, restricted, denied, authorized, unknown };

namespace AppTrackingHelper {
constexpr AppTrackingStatus TrackingStatus() { return AppTrackingStatus::unknown; }
constexpr bool Valid() { return false; }
constexpr bool NeedExlicitRequest() { return false; }
constexpr bool CanGetIDFA() { return true; }
inline void AppTrackingRequestCallback(const std::string& /*answer*/) {}
inline void OpenAppSettings() {}
}  // namespace AppTrackingHelper

namespace AdvertiserTrackingSettings {
inline void SetAdvertiserTracking() {}
}  // namespace AdvertiserTrackingSettings

namespace GameSetup {
inline bool hadRequestedIDFA() { return EngineSetting::Has("HadRequestedIDFA"); }
}  // namespace GameSetup

namespace SevenDayNotification {
constexpr bool IsOpenNotification() { return true; }
inline void JumpNotification(const std::string& /*bundleid*/) {}  // there is no page of settings for them
}  // namespace SevenDayNotification

#endif
