// Tells where players come from: from an ad, or by themselves.
#ifndef SERVICES_ADJUST_SDK_H
#define SERVICES_ADJUST_SDK_H

#include "services/outside.h"

namespace AdjustSDK {

// Whoever waits for the answer listens to "AttributionChanged", which brings true. It may come more than once.
void Init(std::string token, bool isDebug, std::string abGroup, std::string fbAppId);
const std::optional<AttributionService::Attribution>& Attribution();  // the latest since Init
bool IsAdUser();  // until there is one, as it was told at an earlier start

}  // namespace AdjustSDK

#endif
