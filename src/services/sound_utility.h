// Whether the player could hear the game at all.
#ifndef SERVICES_SOUND_UTILITY_H
#define SERVICES_SOUND_UTILITY_H

#include "services/outside.h"

namespace SoundUtility {

inline float GetSystemVolume() { return The<Device>().MediaVolume().value_or(1); }  // 0: nothing can be heard

}  // namespace SoundUtility

// For devices with a switch that silences them: they answer once more when they know. Others are never silent.
namespace AudioSilenceChecker {

inline Callback<int> whenKnown;

inline void MuteStatusHandler(int isMuted) { std::exchange(whenKnown, {})(isMuted); }
inline void CheckSoundSwitchStatus(Callback<int> callback) {
  whenKnown = callback;
  callback(0);
}

}  // namespace AudioSilenceChecker

#endif
