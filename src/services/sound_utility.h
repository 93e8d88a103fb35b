// How loud the device plays what the game gives it.
#ifndef SERVICES_SOUND_UTILITY_H
#define SERVICES_SOUND_UTILITY_H

namespace SoundUtility {

inline float mediaVolume = 1;            // as the device tells it: up to its own maximum. Desktops don't tell
inline float GetSystemVolume() { return mediaVolume; }  // 0: nothing can be heard

}  // namespace SoundUtility

#endif
