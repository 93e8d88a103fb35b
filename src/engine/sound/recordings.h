// The sounds of the package: how long they are, and what they are made of.
#ifndef ENGINE_SOUND_RECORDINGS_H
#define ENGINE_SOUND_RECORDINGS_H

#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/values.h"

namespace engine::inside {

constexpr int samplesPerSecond = 48000;

struct Samples {
  std::vector<std::int16_t> values;   // left, right, left, right ...
  std::atomic<bool> isReady = false;  // they are read in the background
};

struct Recording {
  std::string name, file;
  Seconds length;
  mutable std::weak_ptr<Samples> samples;
};

const Recording* FindRecording(std::string_view name);
std::shared_ptr<const Samples> SamplesOf(const Recording&);

}  // namespace engine::inside
#endif
