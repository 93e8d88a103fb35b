// Tells where players come from: from an ad, or by themselves.
#ifndef SERVICES_ADJUST_SDK_H
#define SERVICES_ADJUST_SDK_H

namespace AdjustSDK {

bool IsAdUser();

}  // namespace AdjustSDK

#endif
