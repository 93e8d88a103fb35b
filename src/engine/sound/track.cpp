#include "engine/sound/track.h"

#include <cmath>

namespace engine::inside {

namespace {

constexpr float glideLength = 0.02f * samplesPerSecond;

std::vector<std::weak_ptr<Track>> tracks;

void Approach(float& value, float target, float by) {
  value = value < target ? std::min(value + by, target) : std::max(value - by, target);
}

// A limiter: if all sounds together are too loud, it lowers the volume for a moment. Clipped peaks would sound harsh.
void KeepRoom(std::vector<float>& sum) {
  constexpr float highest = 0.8f * 32768, fall = 1 / (0.001f * samplesPerSecond), rise = 1 / (0.3f * samplesPerSecond);
  static float fraction = 1;
  // The highest allowed `fraction` for each pair of samples. It falls gradually before a peak, and is low enough when
  // the peak comes.
  std::vector<float> most(sum.size() / 2 + 1, 1);
  for (size_t i = most.size() - 1; i-- > 0;) {
    const float peak = std::max({std::abs(sum[2 * i]), std::abs(sum[2 * i + 1]), highest});
    most[i] = std::min(most[i + 1] + fall, highest / peak);
  }
  for (size_t i = 0; i < sum.size(); i++) {
    if (i % 2 == 0) fraction = std::min(fraction + rise, most[i / 2]);
    sum[i] *= fraction;
  }
}

// Samples until the gain has fallen from 1 to 0. A stopped sound fades out, because a sudden end would be heard as a
// click.
float FadeLength(const Voice& voice) {
  if (voice.state == Voice::Heard) return glideLength;
  return (voice.samples->IsLong() ? 0.4f : 0.2f) * samplesPerSecond;
}

void AddVoice(Voice& voice, const Track& track, std::vector<float>& sum) {
  if (voice.state == Voice::Over || !voice.samples->isReady) return;
  Samples& samples = *voice.samples;
  const double length = double(samples.Length()), pitch = track.pitch;
  const bool endsByItself = !voice.isLooping && !samples.CanLoop();
  if (length == 0) voice.state = Voice::Over;
  float target = voice.state == Voice::Heard && track.isEnabled ? voice.volume : 0;
  // A loop has no quiet beginning, so it is faded in
  if (voice.gain < 0) voice.gain = samples.CanLoop() ? 0 : target;
  if (endsByItself && (length - voice.at) / pitch < glideLength + double(sum.size()) / 2) target = 0;
  const float by = target < voice.gain ? 1 / FadeLength(voice) : 1 / glideLength;

  for (size_t i = 0; i < sum.size() && voice.state != Voice::Over; i += 2) {
    Approach(voice.gain, target, by);
    if (voice.gain == 0) {
      if (voice.state == Voice::Ending || !voice.isLooping) voice.state = Voice::Over;
      return;
    }
    const size_t place = size_t(voice.at);
    const Pair here = samples.At(place), next = samples.At(place + 1);
    for (size_t side : {0, 1})
      sum[i + side] += voice.gain * std::lerp(here[side], next[side], float(voice.at - double(place)));
    voice.at += pitch;
    if (voice.at < length) continue;
    voice.at = std::fmod(voice.at, length);
    if (!voice.isLooping) voice.state = endsByItself ? Voice::Over : Voice::Ending;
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
  KeepRoom(sum);
  for (float value : sum) *to++ = std::int16_t(value);
}

}  // namespace engine::inside
