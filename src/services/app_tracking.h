// Whether ads may know who the player is. No device here asks the player that, so a request is answered at once.
#ifndef SERVICES_APP_TRACKING_H
#define SERVICES_APP_TRACKING_H

#include "engine/engine.h"

enum class AppTrackingStatus { not_determined, restricted, denied, authorized, unknown };

namespace AppTrackingHelper {

constexpr AppTrackingStatus TrackingStatus() { return AppTrackingStatus::unknown; }
constexpr bool Valid() { return false; }
constexpr bool NeedExlicitRequest() { return false; }
constexpr bool CanGetIDFA() { return true; }

inline std::vector<Callback<>> RequestStatusCallback;  // all who have ever asked hear each answer

inline void RequestAppTracking(Callback<> requestHandler) {
  Log("[IDFA] RequestAppTracking");
  RequestStatusCallback.push_back(std::move(requestHandler));
  for (const Callback<>& handler : std::vector(RequestStatusCallback)) handler();  // a copy: one may ask again
}

// For devices that do ask
inline void AppTrackingRequestCallback(const std::string& /*answer*/) {}
inline void OpenAppSettings() {}

}  // namespace AppTrackingHelper

namespace AdvertiserTrackingSettings {
inline void SetAdvertiserTracking() {}
}  // namespace AdvertiserTrackingSettings

#endif
