// The spectrum of a short part of a sound.
#ifndef SOUNDS_TONES_H
#define SOUNDS_TONES_H

#include <complex>

#include "sound.h"

namespace sounds {

constexpr size_t toneCount = 2048;  // frequencies from 0 Hz to samplesPerSecond; the upper half mirrors the lower
using Tones = std::vector<std::complex<float>>;
Tones TonesAt(const Wave&, size_t middle);

}  // namespace sounds
#endif
