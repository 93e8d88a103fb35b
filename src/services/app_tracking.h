// Whether ads may know who the player is. No device here asks the player that, so a request is answered at once.
#ifndef SERVICES_APP_TRACKING_H
#define SERVICES_APP_TRACKING_H

#include "engine/engine.h"

namespace AppTrackingHelper {

inline std::vector<Callback<>> RequestStatusCallback;  // all who have ever asked hear each answer

inline void RequestAppTracking(Callback<> requestHandler) {
  Log("[IDFA] RequestAppTracking");
  RequestStatusCallback.push_back(std::move(requestHandler));
  for (const Callback<>& handler : std::vector(RequestStatusCallback)) handler();  // a copy: one may ask again
}

}  // namespace AppTrackingHelper

#endif
