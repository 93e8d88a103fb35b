// The basic types of sound recipes: waves, and values that change over the length of a sound.
#ifndef SOUNDS_SOUND_H
#define SOUNDS_SOUND_H

#include <cstdint>
#include <stdexcept>
#include <vector>

namespace sounds {

constexpr int samplesPerSecond = 48000;  // sample rate of all sounds

inline size_t Samples(float seconds) { return seconds > 0 ? size_t(seconds * samplesPerSecond + 0.5f) : 0; }

using Wave = std::vector<float>;

struct Sound {
  std::vector<Wave> sides = std::vector<Wave>(1);  // a single wave for mono; left and right for stereo
  bool isEndless = false;                          // a seamless loop
  float level = 0;                                 // decibels above the usual loudness

  Sound() = default;
  Sound(Wave wave) { sides[0] = std::move(wave); }
  size_t Length() const { return sides[0].size(); }
  float Seconds() const { return float(Length()) / samplesPerSecond; }
  void Resize(size_t length) {
    for (Wave& side : sides) side.resize(length);
  }
  void Widen() {
    if (sides.size() == 1) sides.push_back(sides[0]);
  }
};

// A number, or several values that a sound runs through from its beginning to its end: "300>500>200".
struct Curve {
  std::vector<float> points;

  Curve(float value = 0) : points{value} {}
  explicit Curve(std::vector<float> values) : points(std::move(values)) {}
  float At(float fraction) const;
};

// Random numbers for the sound that this thread makes. Seeded for each sound, so all builds make the same.
void BeginRandom(std::uint32_t seed);
float Random();  // 0 to 1

}  // namespace sounds
#endif
