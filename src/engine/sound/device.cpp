#include "engine/sound/device.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_mixer.h>

#include "engine/sound/track.h"

namespace engine::inside {

namespace {

constexpr int pairsAtOnce = 512;  // 11 ms: a tap is heard when it is seen

bool isOpen = false;

void Fill(void*, Uint8* stream, int bytes) { Mix(reinterpret_cast<std::int16_t*>(stream), bytes / 4); }

}  // namespace

bool OpenSoundDevice() {
  if (isOpen) return true;
  Mix_Init(MIX_INIT_OGG | MIX_INIT_OPUS);  // or the first file would do it, on any thread
  // Converted by SDL if the device wants something else
  isOpen = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
           Mix_OpenAudioDevice(samplesPerSecond, AUDIO_S16SYS, 2, pairsAtOnce, nullptr, 0) == 0;
  if (!isOpen) return LogWarning(std::string("There is no sound device. ") + SDL_GetError()), false;
  RestSoundDevice(false);
  std::atexit(CloseSoundDevice);  // before the tracks are gone
  return true;
}

void CloseSoundDevice() {
  if (!std::exchange(isOpen, false)) return;
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void RestSoundDevice(bool isResting) {
  if (isOpen) Mix_HookMusic(isResting ? nullptr : Fill, nullptr);
}

bool IsSoundDeviceOpen() { return isOpen; }

std::vector<std::int16_t> Decode(const std::vector<std::uint8_t>& file) {
  Mix_Chunk* chunk = Mix_LoadWAV_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1);
  if (!chunk) {
    LogError(std::string("A sound can't be read: ") + Mix_GetError());
    return {};
  }
  const auto* values = reinterpret_cast<const std::int16_t*>(chunk->abuf);
  std::vector<std::int16_t> samples(values, values + chunk->alen / 2);
  Mix_FreeChunk(chunk);
  return samples;
}

}  // namespace engine::inside
