#include "finish.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "synth.h"

namespace sounds {

namespace {

constexpr float usual = -20, music = -26, highest = 0.8f;
constexpr float shortestMusic = 15;  // seconds; longer loops count as music

float Gain(float decibels) { return std::pow(10.f, decibels / 20); }

void TakeOutLowest(Sound& sound) {
  if (!sound.isEndless) sound = HighPass(std::move(sound), 35);
  for (Wave& side : sound.sides) {
    float middle = std::accumulate(side.begin(), side.end(), 0.f) / float(std::max<size_t>(side.size(), 1));
    for (float& value : side) value -= middle;
  }
}

// Removes silence, which would delay the sound and keep a channel busy.
void TrimEnds(Sound& sound) {
  const float heard = Peak(sound) * Gain(-46);
  auto IsHeard = [heard](float value) { return std::abs(value) > heard; };
  size_t begin = sound.Length(), end = 0;
  for (const Wave& side : sound.sides) {
    begin = std::min(begin, size_t(std::ranges::find_if(side, IsHeard) - side.begin()));
    end = std::max(end, size_t(side.rend() - std::find_if(side.rbegin(), side.rend(), IsHeard)));
  }
  begin -= std::min(begin, Samples(0.002f));
  for (Wave& side : sound.sides) {
    side.resize(std::max(end, begin));
    side.erase(side.begin(), side.begin() + std::ptrdiff_t(begin));
  }
  const float out = std::min(0.04f, sound.Seconds() / 3);
  sound = Fade(std::move(sound), 0.001f, out);
  // Seconds of silence before the sound, as the codec blurs a sharp start over this time
  constexpr float blurred = 0.005f;
  for (Wave& side : sound.sides) side.insert(side.begin(), Samples(blurred), 0);
}

// The loudness of the tones above `lowest`, as it is perceived: high tones count more, volumes are added up over 0.2
// seconds, and a sound that stays loud for longer counts as louder.
float LoudnessAbove(float lowest, const Sound& sound) {
  const size_t part = Samples(0.05f), count = sound.Length() / part + 1;
  std::vector<float> sums(count + 1);  // running totals: sums[i] is for all parts before part i
  for (const Wave& side : sound.sides) {
    Filter all, clear;
    all.Tune(lowest, 0.7f);
    clear.Tune(1500, 0.7f);
    for (size_t i = 0; i < side.size(); i++) {
      const float heard = all(side[i]).high + 0.5f * clear(side[i]).high;
      sums[i / part + 1] += heard * heard / float(sound.sides.size());
    }
  }
  std::partial_sum(sums.begin(), sums.end(), sums.begin());

  constexpr struct {
    float seconds, more;
  } spans[] = {{0.2f, 0}, {1, 3}, {20, 6}};
  float loudest = -90;
  for (auto [seconds, more] : spans) {
    const size_t window = std::min(size_t(seconds / 0.05f + 0.5f), count);
    float most = 1e-9f;
    for (size_t end = window; end <= count; end++) most = std::max(most, sums[end] - sums[end - window]);
    const float length = sound.isEndless ? std::min(seconds, sound.Seconds()) : seconds;
    loudest = std::max(loudest, more + 10 * std::log10(most / float(Samples(length))));
  }
  return loudest;
}

}  // namespace

Sound Finish(Sound sound) {
  TakeOutLowest(sound);
  if (!sound.isEndless) TrimEnds(sound);
  const float peak = Peak(sound);
  if (peak == 0) throw std::runtime_error("the sound is silent");
  const bool isMusic = sound.isEndless && sound.Seconds() > shortestMusic;
  float gain = Gain((isMusic ? music : usual) + sound.level - Loudness(sound));
  return Shape(std::move(sound), std::min(gain, highest / peak));
}

float Peak(const Sound& sound) {
  float peak = 0;
  for (const Wave& side : sound.sides)
    for (float value : side) peak = std::max(peak, std::abs(value));
  return peak;
}

// The mean loudness of two ranges: all tones, and only those that a phone's speaker can play, which lacks deep tones.
float Loudness(const Sound& sound) { return (LoudnessAbove(120, sound) + LoudnessAbove(500, sound)) / 2; }

}  // namespace sounds
