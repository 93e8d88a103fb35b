// The words of recipes that make and change waves. Pitches are in Hz, times in seconds.
#ifndef SOUNDS_SYNTH_H
#define SOUNDS_SYNTH_H

#include "sound.h"

namespace sounds {

// ---- Sources
Sound Ping(const Curve& pitch, float ring);                    // something struck: one of its tones, dying away
Sound Tone(const Curve& pitch, float length);                  // the same, held
Sound Buzz(const Curve& pitch, float length, float softness);  // a tone with its harmonics; 1 is bright, 2 is round
Sound Pluck(float pitch, float length, float softness);        // a string; 0 is steel, 1 is wool
Sound Noise(float length);
Sound Crackle(float length, float perSecond);

// ---- Colour
Sound Low(Sound, const Curve& pitch);                    // what lies below
Sound High(Sound, const Curve& pitch);                   // what lies above
Sound Band(Sound, const Curve& pitch, float sharpness);  // what lies around
Sound Full(Sound);                                       // as loud as a ping, for mixing

// Parts a wave by pitch, value by value, and stays calm while its own pitch moves.
struct Filter {
  float low = 0, band = 0;  // what it remembers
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

// ---- Course
Sound Shape(Sound, const Curve& strength);
Sound Fade(Sound, float in, float out);
Sound Decay(Sound, float time);                 // dies away, and is gone after that time
Sound Until(Sound, float time, float release);  // held so long, then damped
Sound Tremble(Sound, const Curve& perSecond, float depth);
Sound Wander(Sound, float perSecond, float depth);  // comes and goes as the wind does
Sound Repeat(Sound, float count, float gap);
Sound Cut(Sound, float length);

// ---- Space
Sound Pan(Sound, float where);  // -1 is left, 1 is right
Sound Sides(Sound left, Sound right);
Sound Middle(Sound);                         // both sides as one
Sound Room(Sound, float time, float share);  // how long it answers, and how loudly

// ---- Ends that meet
Sound Seamless(Sound, float overlap);  // its last part goes over into its first
Sound Wrap(Sound, float length);       // what rings on is heard at the beginning

Sound Level(Sound, float decibels);  // louder or softer than is usual

void Add(Sound& sum, const Sound& other, size_t at = 0, float strength = 1);

}  // namespace sounds
#endif
