// The permission to track the player for ads. The desktop has no such permission, so a request is answered at once.
#ifndef SERVICES_APP_TRACKING_H
#define SERVICES_APP_TRACKING_H

#include "engine/engine.h"

namespace AppTrackingHelper {

// The callbacks of all requests so far; each answer calls all of them
inline std::vector<Callback<>> RequestStatusCallback;

inline void RequestAppTracking(Callback<> requestHandler) {
  Log("[IDFA] RequestAppTracking");
  RequestStatusCallback.push_back(std::move(requestHandler));
  // Iterates over a copy, as a handler may make another request
  for (const Callback<>& handler : std::vector(RequestStatusCallback)) handler();
}

}  // namespace AppTrackingHelper

#endif
