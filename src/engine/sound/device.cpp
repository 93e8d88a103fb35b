#include "engine/sound/device.h"

#include <SDL2/SDL.h>

#include "engine/sound/track.h"

namespace engine::inside {

namespace {

constexpr int pairsAtOnce = 512;  // 11 ms, so that a tap is heard at the same time as it is seen

SDL_AudioDeviceID device = 0;  // 0: none is open

void Fill(void*, Uint8* stream, int bytes) { Mix(reinterpret_cast<std::int16_t*>(stream), bytes / 4); }

}  // namespace

bool OpenSoundDevice() {
  if (device) return true;
  const SDL_AudioSpec spec{
      .freq = samplesPerSecond, .format = AUDIO_S16SYS, .channels = 2, .samples = pairsAtOnce, .callback = Fill};
  // SDL converts the samples if the device needs another format
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) device = SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
  if (!device) return LogWarning(std::string("Can't open a sound device: ") + SDL_GetError()), false;
  isMixHeard = true;
  RestSoundDevice(false);
  std::atexit(CloseSoundDevice);  // closes the device before the tracks are destroyed
  return true;
}

void CloseSoundDevice() {
  if (!device) return;
  SDL_CloseAudioDevice(std::exchange(device, 0));
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
  isMixHeard = false;
}

void RestSoundDevice(bool isResting) {
  if (device) SDL_PauseAudioDevice(device, isResting);
}

}  // namespace engine::inside
