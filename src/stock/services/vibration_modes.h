// Further vibration patterns, and the device's abilities.
#ifndef STOCK_SERVICES_VIBRATION_MODES_H
#define STOCK_SERVICES_VIBRATION_MODES_H

#include "services/vibration.h"

namespace Vibration {

void VibrateNope();  // two soft pulses, for a mistake
inline Lasting VibrateMoreSoftRepeat() { return VibrateSoftRepeat(); }

void Vibrate();  // uses the strength and duration from the debug panel
inline void VirbrateMode(int) { Vibrate(); }
inline float VibrateInterval = 0;  // minimum time between two Vibrate() calls, in seconds

bool HasVibrator();
int AndroidSDKInit();  // Android API level, which determines the available effects
inline void CancelAllVibrate() { Cancel(); }

}  // namespace Vibration
#endif
