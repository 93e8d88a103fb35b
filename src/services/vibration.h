// Haptic feedback. Nothing vibrates while the player has turned vibration off.
#ifndef SERVICES_VIBRATION_H
#define SERVICES_VIBRATION_H

#include "engine/engine.h"

namespace Vibration {

void VibratePeek();           // for a tap, a match or a hit
void VibratePop();            // longer than VibratePeek
void VibratePeekLoop();       // shorter than VibratePeek, for repeated use
Lasting VibrateSoftRepeat();  // vibrates until the handle is destroyed, while a tool runs

void Vibrate(std::chrono::milliseconds, int amplitude);  // amplitude 1 to 255
void Vibrate(std::vector<std::chrono::milliseconds> pattern, int repeat);

void Cancel();

}  // namespace Vibration
#endif
