/*
 * Sends an event without parameters to the social network, and drops it if it has no name or the
 * service is not initialized yet.
 */
#include "stock/services/init_demo.h"

#include "services/outside.h"

void LogAppEvent(const std::string& eventName) {
  if (!eventName.empty() && The<SocialService>().IsInitialized()) The<SocialService>().LogEvent(eventName, {});
}

COMPONENT(InitDemo);
