// The functions that recipes can use to make and change sounds. Pitches are in Hz, times in seconds.
#ifndef SOUNDS_SYNTH_H
#define SOUNDS_SYNTH_H

#include "sound.h"

namespace sounds {

// ---- Sources
Sound Ping(const Curve& pitch, float ring);    // a struck object: a sine tone that dies away within `ring`
Sound Tone(const Curve& pitch, float length);  // a steady sine tone
Sound Buzz(const Curve& pitch, float length, float softness);  // a tone with harmonics; softness 1 is bright, 2 round
Sound Pluck(float pitch, float length, float softness);        // a plucked string; softness 0 is steel, 1 is wool
Sound Noise(float length);
Sound Crackle(float length, float perSecond);

// ---- Filters
Sound LowPass(Sound, const Curve& pitch);                    // low-pass filter
Sound HighPass(Sound, const Curve& pitch);                   // high-pass filter
Sound BandPass(Sound, const Curve& pitch, float sharpness);  // band-pass filter
Sound Normalize(Sound);                                      // scales the peak to 1, for mixing

// State-variable filter: splits a wave into low, middle and high tones, sample by sample. It stays stable while its
// pitch changes.
struct Filter {
  float low = 0, band = 0;  // state
  float g = 0, k = 1, a = 0;

  void Tune(float pitch, float sharpness);
  struct Parts {
    float low, band, high;
  };
  Parts operator()(float in) {
    float rest = in - low, middle = a * (band + g * rest), lower = low + g * middle;
    band = 2 * middle - band;
    low = 2 * lower - low;
    return {lower, k * middle, in - k * middle - lower};
  }
};

// ---- Volume over time
Sound Shape(Sound, const Curve& strength);
Sound Fade(Sound, float in, float out);
Sound Decay(Sound, float time);                 // dies away within `time`, and ends then
Sound Until(Sound, float time, float release);  // held until `time`, then dies away within `release`
Sound Tremble(Sound, const Curve& perSecond, float depth);
Sound Wander(Sound, float perSecond, float depth);  // random changes of volume, like wind
Sound Repeat(Sound, float count, float gap);
Sound Cut(Sound, float length);

// ---- Stereo and reverb
Sound Pan(Sound, float where);  // -1 is left, 1 is right
Sound Sides(Sound left, Sound right);
Sound Middle(Sound);                              // mixes stereo to mono
Sound Reverb(Sound, float time, float fraction);  // reverb: its duration, and its volume from 0 to 1

// ---- Loops
Sound Seamless(Sound, float overlap);  // a loop whose end is crossfaded into its beginning
Sound Wrap(Sound, float length);       // a loop of this length; the rest of the sound is mixed into its beginning

Sound Level(Sound, float decibels);  // how much louder than usual Finish makes the sound; negative: quieter

void Add(Sound& sum, const Sound& other, size_t at = 0, float strength = 1);

}  // namespace sounds
#endif
