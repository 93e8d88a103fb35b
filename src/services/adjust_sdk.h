// Attribution: whether a player came through an ad, or by themselves.
#ifndef SERVICES_ADJUST_SDK_H
#define SERVICES_ADJUST_SDK_H

#include "services/outside.h"

namespace AdjustSDK {

// Sends "AttributionChanged" (with the value true) whenever the attribution arrives or changes.
void Init(std::string token, bool isDebug, std::string abGroup, std::string fbAppId);
const std::optional<AttributionService::Attribution>& Attribution();  // the latest attribution since Init
bool IsAdUser();  // uses the saved attribution until a new one arrives

}  // namespace AdjustSDK

#endif
