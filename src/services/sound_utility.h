// Whether the player can hear the game at all.
#ifndef SERVICES_SOUND_UTILITY_H
#define SERVICES_SOUND_UTILITY_H

#include "services/outside.h"

namespace SoundUtility {

inline float GetSystemVolume() { return The<Device>().MediaVolume().value_or(1); }  // 0: muted

}  // namespace SoundUtility

// CheckSoundSwitchStatus calls back with 0 (not muted) at once. On devices with a mute switch, it calls back again when
// the switch's state is known.
namespace AudioSilenceChecker {

inline Callback<int> whenKnown;

inline void MuteStatusHandler(int isMuted) { std::exchange(whenKnown, {})(isMuted); }
inline void CheckSoundSwitchStatus(Callback<int> callback) {
  whenKnown = callback;
  callback(0);
}

}  // namespace AudioSilenceChecker

#endif
