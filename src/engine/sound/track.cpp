#include "engine/sound/track.h"

#include <cmath>

namespace engine::inside {

namespace {

constexpr float glideLength = 0.02f * samplesPerSecond;

std::vector<std::weak_ptr<Track>> tracks;

void Approach(float& value, float target, float by) {
  value = value < target ? std::min(value + by, target) : std::max(value - by, target);
}

// Many sounds at once get denser, not harsher.
float Soften(float sum) {
  float size = std::abs(sum);
  return size <= knee ? sum : std::copysign(knee + (1 - knee) * std::tanh((size - knee) / (1 - knee)), sum);
}

// What is stopped would break off, maybe where it is loudest.
float FadeLength(const Voice& voice) {
  if (voice.state == Voice::Heard) return glideLength;
  return (voice.samples->IsLong() ? 0.4f : 0.2f) * samplesPerSecond;
}

void AddVoice(Voice& voice, const Track& track, std::vector<float>& sum) {
  if (voice.state == Voice::Over || !voice.samples->isReady) return;
  Samples& samples = *voice.samples;
  const double length = double(samples.Length()), pitch = voice.pitch * track.pitch;
  const bool endsByItself = !voice.isEndless && !samples.GoesRound();
  if (length == 0) voice.state = Voice::Over;
  float target = voice.state == Voice::Heard && track.isEnabled ? voice.volume : 0;
  if (voice.gain < 0) voice.gain = target;
  if (endsByItself && (length - voice.at) / pitch < glideLength + double(sum.size()) / 2) target = 0;
  const float by = target < voice.gain ? 1 / FadeLength(voice) : 1 / glideLength;

  for (size_t i = 0; i < sum.size() && voice.state != Voice::Over; i += 2) {
    Approach(voice.gain, target, by);
    if (voice.gain == 0) {
      if (voice.state == Voice::Ending || !voice.isEndless) voice.state = Voice::Over;
      return;
    }
    const size_t place = size_t(voice.at);
    const Pair here = samples.At(place), next = samples.At(place + 1);
    for (size_t side : {0, 1})
      sum[i + side] += voice.gain * std::lerp(here[side], next[side], float(voice.at - double(place)));
    voice.at += pitch;
    if (voice.at < length) continue;
    voice.at = std::fmod(voice.at, length);
    if (!voice.isEndless) voice.state = endsByItself ? Voice::Over : Voice::Ending;
  }
}

}  // namespace

std::shared_ptr<Track> NewTrack() {
  auto track = std::make_shared<Track>();
  std::lock_guard lock(mixing);
  std::erase_if(tracks, [](const auto& old) { return old.expired(); });
  tracks.push_back(track);
  return track;
}

void Track::Add(std::shared_ptr<Voice> voice) {
  std::erase_if(others, [](const auto& other) { return other->state == Voice::Over; });
  others.push_back(std::move(voice));
}

void Track::AddTo(std::vector<float>& sum) {
  std::vector<float> own(sum.size());
  if (clip) AddVoice(*clip, *this, own);
  for (const auto& voice : others) AddVoice(*voice, *this, own);
  for (size_t i = 0; i < sum.size(); i++) {
    if (i % 2 == 0) Approach(volume, target, change);
    sum[i] += own[i] * volume;
  }
}

void Mix(std::int16_t* to, int pairs) {
  std::vector<float> sum(size_t(pairs) * 2);
  {
    std::lock_guard lock(mixing);
    for (const auto& known : tracks)
      if (auto track = known.lock()) track->AddTo(sum);
  }
  for (float value : sum) *to++ = std::int16_t(Soften(value / 32768) * 32767);
}

}  // namespace engine::inside
