// The machine's loudspeaker.
#ifndef ENGINE_SOUND_DEVICE_H
#define ENGINE_SOUND_DEVICE_H

#include <cstdint>
#include <vector>

namespace engine::inside {

bool OpenSoundDevice();  // before the first sound; without it the game is silent
void CloseSoundDevice();
void RestSoundDevice(bool isResting);  // all stands still, and goes on afterwards

// An Opus file as left and right samples; nothing if it is broken. Any thread may ask.
std::vector<std::int16_t> Decode(const std::vector<std::uint8_t>& file);

}  // namespace engine::inside
#endif
