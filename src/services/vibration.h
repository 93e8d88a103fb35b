// What the player feels. It may be asked for at any time: nothing happens while the player has switched it off.
#ifndef SERVICES_VIBRATION_H
#define SERVICES_VIBRATION_H

#include "engine/engine.h"

namespace Vibration {

void VibratePeek();           // a tap, a match, a hit
void VibratePop();            // longer
void VibratePeekLoop();       // shorter, for one after another
Lasting VibrateSoftRepeat();  // a tool runs, as long as this is kept

void Vibrate(std::chrono::milliseconds, int amplitude);  // up to 255
void Vibrate(std::vector<std::chrono::milliseconds> pattern, int repeat);

void Cancel();

}  // namespace Vibration
#endif
