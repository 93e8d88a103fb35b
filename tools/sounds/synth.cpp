/*
 * Makes sounds sample by sample and changes them. Sources fill a new Wave; the functions that
 * change a Sound, apart from Add, take it by value and return it, so they can be chained. Many
 * share two helpers: Changed computes each sample from its value and index, and Filtered runs a
 * Filter over each side. Curves are followed by the share of the sound that has passed. Volumes
 * that die away multiply by exp(silence * share), which reaches -60 dB at the end of the given
 * time.
 */
#include "synth.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <complex>
#include <numbers>
#include <random>

namespace sounds {

namespace {

constexpr float turn = 2 * std::numbers::pi_v<float>;
constexpr size_t step = 16;       // samples between two evaluations of a curve
constexpr float silence = -6.9f;  // exp(silence) is -60 dB

thread_local std::minstd_rand random;

float Share(size_t at, size_t length) { return float(at) / float(std::max<size_t>(length, 1)); }
// In cycles per sample: 480 Hz is 0.01. The limit stays below half the sample rate, where the
// tangent in Filter::Tune would grow without bounds.
float Cycles(float pitch) { return std::min(pitch / samplesPerSecond, 0.45f); }

// A sine wave whose frequency follows a curve.
template <class Strength> Wave Turn(const Curve& pitch, size_t length, float phase, Strength strength) {
  Wave wave(length);
  std::complex<float> at = std::polar(1.f, phase), by;
  // Each sample turns `at` by the angle of `by`. A new pitch changes just this angle, so the wave
  // goes on without a jump.
  for (size_t i = 0; i < length; i++, at *= by) {
    if (i % step == 0) {
      by = std::polar(1.f, turn * Cycles(pitch.At(Share(i, length))));
      // Rounding errors would let the length of `at` drift away from 1, and the volume with it.
      at /= std::abs(at);
    }
    wave[i] = at.imag() * strength(i);
  }
  return wave;
}

// The index starts again at 0 for the second side, so `change` must not carry a state from one
// call to the next.
template <class Change> Sound Changed(Sound sound, Change change) {
  for (Wave& side : sound.sides)
    for (size_t i = 0; i < side.size(); i++) side[i] = change(side[i], i);
  return sound;
}

template <class Part> Sound Filtered(Sound sound, const Curve& pitch, float sharpness, Part part) {
  for (Wave& side : sound.sides) {
    Filter filter;
    for (size_t i = 0; i < side.size(); i++) {
      if (i % step == 0) filter.Tune(pitch.At(Share(i, side.size())), sharpness);
      side[i] = part(filter(side[i]));
    }
  }
  return sound;
}

// A delay line: each sample that is stored in it comes out again after wave.size() samples.
struct Delay {
  Wave wave;
  size_t at = 0;
  float keeps = 0, soft = 0;
  // Gives the oldest sample. Read it first, then store the new one in its place and call Go.
  float& Here() { return wave[at]; }
  void Go() { at = at + 1 == wave.size() ? 0 : at + 1; }
};

}  // namespace

void BeginRandom(std::uint32_t seed) { random.seed(seed); }
// The upper 24 of the generator's 31 bits fit a float exactly, so the result can't round up to 1.
float Random() { return float(random() >> 7) * 0x1p-24f; }

// Interpolates by ratio, as pitches and volumes are perceived, or linearly if a value is 0.
float Curve::At(float fraction) const {
  if (points.size() == 1) return points[0];
  float place = std::clamp(fraction, 0.f, 1.f) * float(points.size() - 1);
  // The limit lets a fraction of 1 end at the last point. For 300>500>200 at 0.75, place is 1.5,
  // index 1 and part 0.5, which gives about 316.
  size_t index = std::min(size_t(place), points.size() - 2);
  float from = points[index], to = points[index + 1], part = place - float(index);
  return from > 0 && to > 0 ? from * std::pow(to / from, part) : std::lerp(from, to, part);
}

// ---- Sources

Sound Ping(const Curve& pitch, float ring) {
  const size_t length = Samples(ring);
  const float soft = Samples(0.0015f), fall = std::exp(silence / float(std::max<size_t>(length, 1)));
  float strength = 1;
  // Needs Turn to call this once for each sample, in order, as strength is multiplied up. The
  // volume rises over the first 72 samples, because a sudden start would click.
  return Turn(pitch, length, 0, [&](size_t i) { return (strength *= fall) * std::min(float(i) / soft, 1.f); });
}

Sound Tone(const Curve& pitch, float length) {
  return Turn(pitch, Samples(length), 0, [](size_t) { return 1.f; });
}

Sound Buzz(const Curve& pitch, float length, float softness) {
  constexpr size_t size = 2048;
  constexpr float highest = 12000;
  std::array<float, size + 1> cycle{};
  const float top = *std::ranges::max_element(pitch.points);
  // Harmonics must stay below 12 kHz at the curve's highest pitch, since those above half the
  // sample rate would come back as false tones: 1000 Hz gets 11. The remainder makes the last
  // entry equal the first, so that index + 1 can be read below.
  for (int harmonic = 1; harmonic == 1 || (harmonic < 64 && harmonic * top < highest); harmonic++)
    for (size_t i = 0; i <= size; i++)
      cycle[i] += std::sin(turn * float(i * harmonic % size) / size) / std::pow(float(harmonic), softness);

  Wave wave(Samples(length));
  float at = Random(), by = 0;  // random phase: several tones of one pitch sound like a choir
  for (size_t i = 0; i < wave.size(); i++) {
    if (i % step == 0) by = Cycles(pitch.At(Share(i, wave.size())));
    float place = at * size;
    size_t index = size_t(place);
    wave[i] = std::lerp(cycle[index], cycle[index + 1], place - float(index));
    at += by;
    at -= std::floor(at);
  }
  return wave;
}

// Karplus-Strong synthesis: noise in a loop as long as one cycle is smoothed a little in each round.
Sound Pluck(float pitch, float length, float softness) {
  // The loop, the averaging and the all-pass filter together must delay by one cycle. At 440 Hz
  // that is 109.09 samples: 108 in the loop, 0.5 from the averaging and a rest of 0.59.
  const float cycle = 1 / Cycles(pitch), delay = 0.5f;  // the averaging below adds half a sample of delay
  const size_t size = size_t(cycle - delay);
  const float rest = cycle - delay - float(size), between = (1 - rest) / (1 + rest);
  const float loss = std::exp(silence * cycle / float(Samples(length)));
  Wave loop(size);
  float sum = 0, before = 0;
  for (float& value : loop) {
    // The softer the string, the more each value follows the one before, which takes high tones
    // out of the noise.
    before = std::lerp(2 * Random() - 1, before, 0.3f + 0.65f * softness);
    sum += value = before;
  }
  // Averaging doesn't smooth away a constant offset, so it is removed before the loop starts.
  for (float& value : loop) value -= sum / float(size);

  Wave wave(Samples(length));
  float last = 0, in = 0, out = 0;
  for (size_t i = 0; i < wave.size(); i++) {
    float& value = loop[i % size];
    wave[i] = value;
    float average = loss * (value + last) / 2;
    last = value;
    out = between * (average - out) + in;  // all-pass filter: delays by `rest`, a fraction of a sample, for exact pitch
    in = average;
    value = out;
  }
  return wave;
}

Sound Noise(float length) {
  Wave wave(Samples(length));
  for (float& value : wave) value = Random() + Random() - 1;
  return wave;
}

Sound Crackle(float length, float perSecond) {
  Wave wave(Samples(length));
  for (float at = 0;;) {
    // Random gaps with a mean of 1 / perSecond: at 10 per second, a Random of 0.5 gives 0.069 s.
    // Random stays below 1, so the logarithm is finite.
    at -= std::log(1 - Random()) / perSecond;
    if (Samples(at) >= wave.size()) return wave;
    float strength = 2 * Random() - 1;
    wave[Samples(at)] += strength * strength * strength;  // few crackles are loud
  }
}

// ---- Filters

void Filter::Tune(float pitch, float sharpness) {
  // Sets only the coefficients. The state in low and band goes on, so a wave can be tuned midway
  // without a restart.
  g = std::tan(turn / 2 * Cycles(pitch));
  k = 1 / sharpness;
  a = 1 / (1 + g * (g + k));
}

Sound LowPass(Sound sound, const Curve& pitch) {
  return Filtered(std::move(sound), pitch, 0.7f, [](Filter::Parts parts) { return parts.low; });
}
Sound HighPass(Sound sound, const Curve& pitch) {
  return Filtered(std::move(sound), pitch, 0.7f, [](Filter::Parts parts) { return parts.high; });
}
Sound BandPass(Sound sound, const Curve& pitch, float sharpness) {
  // The band part is scaled by k, so a tone at the pitch keeps its volume at any sharpness.
  return Filtered(std::move(sound), pitch, sharpness, [](Filter::Parts parts) { return parts.band; });
}

Sound Normalize(Sound sound) {
  // One peak for all sides keeps their balance, and its lower limit avoids a division by 0 in
  // silence.
  float peak = 1e-6f;
  for (const Wave& side : sound.sides)
    for (float value : side) peak = std::max(peak, std::abs(value));
  return Changed(std::move(sound), [=](float value, size_t) { return value / peak; });
}

// ---- Volume over time

Sound Shape(Sound sound, const Curve& strength) {
  const size_t length = sound.Length();
  return Changed(std::move(sound), [&](float value, size_t i) { return value * strength.At(Share(i, length)); });
}

Sound Fade(Sound sound, float in, float out) {
  const float length = float(sound.Length()), begin = float(Samples(in)), end = float(Samples(out));
  // Rises from 0 to 1 along half a cosine wave. A time of 0 gives 1 at once, before anything is
  // divided by it.
  auto Rise = [](float at, float time) { return at >= time ? 1 : (1 - std::cos(turn / 2 * at / time)) / 2; };
  return Changed(std::move(sound),
                 [=](float value, size_t i) { return value * Rise(float(i), begin) * Rise(length - float(i), end); });
}

Sound Decay(Sound sound, float time) {
  const float fall = silence / float(Samples(time));
  return Changed(Cut(std::move(sound), time), [=](float value, size_t i) { return value * std::exp(fall * float(i)); });
}

Sound Until(Sound sound, float time, float release) {
  const size_t end = Samples(time);
  const float fall = silence / float(Samples(release));
  return Changed(Cut(std::move(sound), time + release),
                 [=](float value, size_t i) { return i < end ? value : value * std::exp(fall * float(i - end)); });
}

Sound Tremble(Sound sound, const Curve& perSecond, float depth) {
  // Begins a quarter turn on, at the top of the wave, so the volume starts at full and dips to 1 -
  // depth.
  Wave waves = Turn(perSecond, sound.Length(), turn / 4, [](size_t) { return 1.f; });
  return Changed(std::move(sound), [&](float value, size_t i) { return value * (1 - depth * (1 - waves[i]) / 2); });
}

Sound Wander(Sound sound, float perSecond, float depth) {
  const float time = samplesPerSecond / perSecond;
  // Two more than the whole steps, as the value after the current one is read too: 48000 samples
  // at 4 per second need 6.
  std::vector<float> places(size_t(float(sound.Length()) / time) + 2);
  for (float& place : places) place = Random();
  return Changed(std::move(sound), [&](float value, size_t i) {
    float place = float(i) / time, part = place - std::floor(place);
    float here = std::lerp(places[size_t(place)], places[size_t(place) + 1], (1 - std::cos(turn / 2 * part)) / 2);
    return value * (1 - depth * here);
  });
}

Sound Repeat(Sound sound, float count, float gap) {
  Sound all;
  for (int i = 0; i < int(count); i++) Add(all, sound, Samples(float(i) * gap));
  return all;
}

Sound Cut(Sound sound, float length) {
  // A sound is never lengthened here. One that is cut gets a fade of up to 0.03 s, as an abrupt
  // end would click.
  if (sound.Length() <= Samples(length)) return sound;
  sound.Resize(Samples(length));
  return Fade(std::move(sound), 0, std::min(0.03f, length / 4));
}

// ---- Stereo and reverb

Sound Pan(Sound sound, float where) {
  sound.Widen();
  // Runs from 0 at the left to a quarter turn at the right, which keeps the power of both sides
  // together constant. In the middle, both factors are 1.
  const float angle = turn / 8 * (1 + where);
  for (float& value : sound.sides[0]) value *= std::cos(angle) * std::numbers::sqrt2_v<float>;
  for (float& value : sound.sides[1]) value *= std::sin(angle) * std::numbers::sqrt2_v<float>;
  return sound;
}

Sound Sides(Sound left, Sound right) {
  const size_t length = std::max(left.Length(), right.Length());
  left.Resize(length);
  right.Resize(length);
  // back() is the right side of a stereo sound and the only side of a mono one.
  left.sides = {left.sides[0], right.sides.back()};
  left.isEndless &= right.isEndless;
  return left;
}

Sound Middle(Sound sound) {
  Wave& one = sound.sides[0];
  for (size_t i = 0; i < one.size(); i++) one[i] = (one[i] + sound.sides.back()[i]) / 2;
  sound.sides.resize(1);
  return sound;
}

// A feedback delay network: eight delay lines, each of which feeds all others.
Sound Reverb(Sound sound, float time, float fraction) {
  constexpr std::array paths = {0.0113f, 0.0137f, 0.0161f, 0.0189f, 0.0211f, 0.0237f, 0.0263f, 0.0297f};
  constexpr std::array scatters = {0.0013f, 0.0023f, 0.0037f, 0.0051f};
  constexpr float scattered = 0.6f;
  const float size = std::clamp(time, 0.7f, 1.7f);  // scales all delays

  std::array<Delay, paths.size()> lines;
  for (size_t i = 0; i < paths.size(); i++) {
    lines[i].wave.resize(Samples(paths[i] * size));
    // Each line falls by 60 dB within `time`, however long it is: for 1 s, the first keeps about
    // 0.92 in each round.
    lines[i].keeps = std::exp(silence * paths[i] * size / time);
  }
  std::array<Delay, scatters.size()> walls;
  for (size_t i = 0; i < scatters.size(); i++) walls[i].wave.resize(Samples(scatters[i]));

  sound.Widen();
  const size_t length = sound.Length() + Samples(time);
  sound.Resize(length);
  // mute smooths the output of the lines, so tones above about 3800 Hz die sooner. A longer reverb
  // builds up more sound in the lines, which the root in wet balances.
  const float mute = 1 - std::exp(-turn * 3800 / samplesPerSecond),
              wet = fraction * std::sqrt(1 - lines[4].keeps) * 1.2f;
  Filter deep;  // keeps low tones out of the reverb, where they would boom
  deep.Tune(160, 0.7f);
  for (size_t i = 0; i < length; i++) {
    float in = deep((sound.sides[0][i] + sound.sides[1][i]) / 2).high;
    for (Delay& wall : walls) {
      // An all-pass filter, which spreads a click into many echoes without favouring a pitch.
      float late = wall.Here(), early = in - scattered * late;
      wall.Here() = early;
      wall.Go();
      in = late + scattered * early;
    }
    float sum = 0, left = 0, right = 0;
    for (size_t path = 0; path < lines.size(); path++) {
      Delay& line = lines[path];
      line.soft += mute * (line.Here() - line.soft);
      sum += line.soft * line.keeps;
      (path % 2 ? left : right) += path & 2 ? line.soft : -line.soft;
    }
    for (size_t path = 0; path < lines.size(); path++) {
      Delay& line = lines[path];
      // Subtracting a quarter of the sum mixes the lines without adding or losing energy, so only
      // keeps and mute make the echoes die. The sum needs the old output of every line, so writing
      // has to wait for this second loop.
      line.Here() = in + line.soft * line.keeps - sum * 2 / float(lines.size());
      line.Go();
    }
    sound.sides[0][i] += wet * left;
    sound.sides[1][i] += wet * right;
  }
  return sound;
}

// ---- Loops

Sound Seamless(Sound sound, float overlap) {
  const size_t fade = Samples(overlap), length = sound.Length() - std::min(fade, sound.Length());
  if (length < fade) throw std::runtime_error("a sound must be longer than two overlaps");
  for (Wave& side : sound.sides) {
    // The loop starts with the tail alone, which is what followed its last sample, so the jump
    // back is smooth. A sound of 10 s with an overlap of 1 s becomes a loop of 9 s.
    for (size_t i = 0; i < fade; i++) {
      float angle = turn / 4 * Share(i, fade);
      side[i] = side[i] * std::sin(angle) + side[length + i] * std::cos(angle);
    }
    side.resize(length);
  }
  sound.isEndless = true;
  return sound;
}

Sound Wrap(Sound sound, float seconds) {
  const size_t length = std::max<size_t>(Samples(seconds), 1);
  for (Wave& side : sound.sides) {
    // The tail lands where the next round would play over it: in a loop of 2 s, what sounds at 2.5
    // s is added at 0.5 s. The resize below also fills up a shorter sound with silence.
    for (size_t i = length; i < side.size(); i++) side[i % length] += side[i];
    side.resize(length);
  }
  sound.isEndless = true;
  return sound;
}

Sound Level(Sound sound, float decibels) {
  sound.level = decibels;
  return sound;
}

void Add(Sound& sum, const Sound& other, size_t at, float strength) {
  // A stereo sound makes the sum stereo, while a mono one goes to both sides of a stereo sum. The
  // sum grows when needed but isn't shortened.
  if (other.sides.size() > 1) sum.Widen();
  if (sum.Length() < at + other.Length()) sum.Resize(at + other.Length());
  for (size_t side = 0; side < sum.sides.size(); side++) {
    const Wave& from = other.sides[std::min(side, other.sides.size() - 1)];
    for (size_t i = 0; i < from.size(); i++) sum.sides[side][at + i] += strength * from[i];
  }
}

}  // namespace sounds
