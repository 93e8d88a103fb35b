// The machine's loudspeaker.
#ifndef ENGINE_SOUND_DEVICE_H
#define ENGINE_SOUND_DEVICE_H

namespace engine::inside {

bool OpenSoundDevice();  // before the first sound; without it the game is silent
void CloseSoundDevice();
void RestSoundDevice(bool isResting);  // all stands still, and goes on afterwards

}  // namespace engine::inside
#endif
