/*
 * Cuts a window of toneCount samples around `middle` out of a sound, fades it at both ends and
 * turns it into a spectrum with a recursive radix-2 FFT, which needs a power of two as size.
 */
#include "tones.h"

#include <cmath>
#include <numbers>

namespace sounds {

namespace {

void Transform(Tones& values) {
  const size_t size = values.size();
  if (size == 1) return;
  Tones even(size / 2), odd(size / 2);
  for (size_t i = 0; i < size; i++) (i % 2 ? odd : even)[i / 2] = values[i];
  Transform(even);
  Transform(odd);
  for (size_t i = 0; i < size / 2; i++) {
    auto turned = odd[i] * std::polar(1.f, -2 * std::numbers::pi_v<float> * float(i) / float(size));
    values[i] = even[i] + turned;
    values[i + size / 2] = even[i] - turned;
  }
}

}  // namespace

Tones TonesAt(const Wave& wave, size_t middle) {
  Tones tones(toneCount);
  for (size_t i = 0; i < toneCount; i++) {
    // Before the start of the sound this wraps around to a huge number, so one comparison catches
    // both ends; the tones there stay 0.
    size_t at = middle + i - toneCount / 2;
    if (at < wave.size())
      tones[i] = wave[at] * (0.5f - 0.5f * std::cos(2 * std::numbers::pi_v<float> * float(i) / toneCount));
  }
  Transform(tones);
  return tones;
}

}  // namespace sounds
