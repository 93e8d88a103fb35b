// Tells where players come from: from an ad, or by themselves.
#ifndef SERVICES_ADJUST_SDK_H
#define SERVICES_ADJUST_SDK_H

namespace AdjustSDK {

void Init();      // whoever waits for the answer hears "AttributionChanged"
bool IsAdUser();  // until then, as it was told at an earlier start

}  // namespace AdjustSDK

#endif
