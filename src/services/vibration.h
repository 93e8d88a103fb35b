// What the player feels. It may be asked for at any time: nothing happens while the player has switched it off.
#ifndef SERVICES_VIBRATION_H
#define SERVICES_VIBRATION_H

#include "engine/engine.h"

namespace Vibration {

void VibratePeek();           // a tap, a match, a hit
void VibratePop();            // longer
void VibratePeekLoop();       // shorter, for one after another
void VibrateNope();           // twice, softly: that was wrong
Lasting VibrateSoftRepeat();  // a tool runs, as long as this is kept
inline Lasting VibrateMoreSoftRepeat() { return VibrateSoftRepeat(); }

void Vibrate();  // as testers have set it
inline void VirbrateMode(int) { Vibrate(); }
void Vibrate(std::chrono::milliseconds, int amplitude);  // up to 255
void Vibrate(std::vector<std::chrono::milliseconds> pattern, int repeat);
inline float VibrateInterval = 0;  // seconds that Vibrate() lets pass at least

bool HasVibrator();
int AndroidSDKInit();  // the phone's level, which tells how it can vibrate
void Cancel();
inline void CancelAllVibrate() { Cancel(); }

}  // namespace Vibration
#endif
