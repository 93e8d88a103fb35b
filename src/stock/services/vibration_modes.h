// More that the player can feel, and what the device is able to do.
#ifndef STOCK_SERVICES_VIBRATION_MODES_H
#define STOCK_SERVICES_VIBRATION_MODES_H

#include "services/vibration.h"

namespace Vibration {

void VibrateNope();  // twice, softly: that was wrong
inline Lasting VibrateMoreSoftRepeat() { return VibrateSoftRepeat(); }

void Vibrate();  // as testers have set it
inline void VirbrateMode(int) { Vibrate(); }
inline float VibrateInterval = 0;  // seconds that Vibrate() lets pass at least

bool HasVibrator();
int AndroidSDKInit();  // the phone's level, which tells how it can vibrate
inline void CancelAllVibrate() { Cancel(); }

}  // namespace Vibration
#endif
