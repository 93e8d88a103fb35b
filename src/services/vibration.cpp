#include "services/vibration.h"

#include "data/global.h"
#include "data/sr_options.h"
#include "engine/time.h"
#include "services/outside.h"

namespace Vibration {

namespace {
const std::vector<std::chrono::milliseconds> soft{0ms, 5ms, 5ms, 5ms};
int running = 0;  // tools
}  // namespace

void VibratePeek() { Vibrate(50ms, 255); }
void VibratePop() { Vibrate(100ms, 255); }
void VibratePeekLoop() { Vibrate(15ms, 255); }
void VibrateNope() { Vibrate(soft, -1); }

Lasting VibrateSoftRepeat() {
  running++;
  Vibrate(soft, 1);  // once more does no harm, and the device may have been silenced meanwhile
  return Lasting([] {
    if (--running == 0) Cancel();
  });
}

void Vibrate() {
  static Seconds lastVibrateTime{};
  Seconds last = std::exchange(lastVibrateTime, GameTime());
  if (GameTime() - last >= Seconds(VibrateInterval))
    Vibrate(std::chrono::milliseconds(SROptions::VibrationValue), SROptions::AmplitudeValue);
}

void Vibrate(std::chrono::milliseconds time, int amplitude) {
  if (Global::IsActiveVibrate) The<Vibrator>().Vibrate(time, amplitude);
}
void Vibrate(std::vector<std::chrono::milliseconds> pattern, int repeat) {
  if (Global::IsActiveVibrate) The<Vibrator>().Vibrate(std::move(pattern), repeat);
}

bool HasVibrator() { return The<Vibrator>().IsThere(); }
int AndroidSDKInit() { return The<Vibrator>().SdkLevel(); }
void Cancel() { The<Vibrator>().Cancel(); }

}  // namespace Vibration
