#include "services/vibration.h"

#include "data/global.h"
#include "services/outside.h"

namespace Vibration {

static int running = 0;  // number of VibrateSoftRepeat handles

void VibratePeek() { Vibrate(50ms, 255); }
void VibratePop() { Vibrate(100ms, 255); }
void VibratePeekLoop() { Vibrate(15ms, 255); }

Lasting VibrateSoftRepeat() {
  running++;
  // Every handle starts the vibration, not only the first: the player may have turned vibration on since the first one.
  Vibrate({0ms, 5ms, 5ms, 5ms}, 1);
  return Lasting([] {
    if (--running == 0) Cancel();
  });
}

void Vibrate(std::chrono::milliseconds time, int amplitude) {
  if (Global::IsActiveVibrate) The<Vibrator>().Vibrate(time, amplitude);
}
void Vibrate(std::vector<std::chrono::milliseconds> pattern, int repeat) {
  if (Global::IsActiveVibrate) The<Vibrator>().Vibrate(std::move(pattern), repeat);
}

void Cancel() { The<Vibrator>().Cancel(); }

}  // namespace Vibration
