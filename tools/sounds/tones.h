// The tones that a wave is made of, for whoever looks at sounds.
#ifndef SOUNDS_TONES_H
#define SOUNDS_TONES_H

#include <complex>

#include "sound.h"

namespace sounds {

constexpr size_t toneCount = 2048;  // from 0 Hz to samplesPerSecond; what lies above its half is a mirror
using Tones = std::vector<std::complex<float>>;
Tones TonesAt(const Wave&, size_t middle);

}  // namespace sounds
#endif
