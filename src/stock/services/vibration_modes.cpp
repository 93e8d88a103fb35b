/*
 * Sends a fixed pattern, the strength set in the debug panel, and questions about the device to
 * the vibration functions.
 */
#include "stock/services/vibration_modes.h"

#include "data/sr_options.h"
#include "engine/time.h"
#include "services/outside.h"

namespace Vibration {

// Starts without a pause, then 5 ms on, 5 ms off and 5 ms on; -1 plays it once.
void VibrateNope() { Vibrate({0ms, 5ms, 5ms, 5ms}, -1); }

void Vibrate() {
  static Seconds lastVibrateTime{};
  // Stores the time of skipped calls too. With an interval of 1 s, calls at 5.0, 5.6 and 6.2 s
  // vibrate only at 5.0.
  Seconds last = std::exchange(lastVibrateTime, GameTime());
  if (GameTime() - last >= Seconds(VibrateInterval))
    Vibrate(std::chrono::milliseconds(SROptions::VibrationValue), SROptions::AmplitudeValue);
}

bool HasVibrator() { return The<Vibrator>().IsThere(); }
int AndroidSDKInit() { return The<Vibrator>().SdkLevel(); }

}  // namespace Vibration
