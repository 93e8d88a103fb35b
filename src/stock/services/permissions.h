// Permissions for tracking and notifications. The desktop has neither, so these functions return fixed values.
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
inline void JumpNotification(const std::string& /*bundleid*/) {}  // there is no settings page for notifications
}  // namespace SevenDayNotification

#endif
