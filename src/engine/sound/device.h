// The sound device of the machine.
#ifndef ENGINE_SOUND_DEVICE_H
#define ENGINE_SOUND_DEVICE_H

namespace engine::inside {

bool OpenSoundDevice();  // to be called before the first sound; without a device the game is silent
void CloseSoundDevice();
void RestSoundDevice(bool isResting);  // true pauses all sounds, false continues them

}  // namespace engine::inside
#endif
