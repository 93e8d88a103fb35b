#include "engine/sound.h"

#include <cmath>
#include <random>
#include <ranges>

#include "engine/assets/package.h"
#include "engine/objects/component_state.h"
#include "engine/run/clock.h"
#include "engine/run/process.h"
#include "engine/sound/track.h"
#include "engine/time.h"

namespace engine {

using inside::Voice;

// ---- Clips

SoundClip::SoundClip(std::string_view path) : recording_(inside::FindRecording(inside::NameIn(path))) {}
std::string_view SoundClip::Name() const { return recording_ ? std::string_view(recording_->name) : ""; }
Seconds SoundClip::Length() const { return recording_ ? recording_->length : Seconds(); }

// ---- Players

namespace {

std::vector<const SoundPlayer*> players;

// A random number from 0 to 1. This isn't the game's random generator, whose results must not depend on the sounds that
// are played.
float RandomFraction() {
  static std::minstd_rand next;
  return float(next() - next.min()) / float(next.max() - next.min());
}

// The name without its number: "pop" for "pop_1", "pop_2" and "pop_3".
std::string_view KindOf(SoundClip clip) {
  return clip.Name().substr(0, clip.Name().find_last_not_of("0123456789_") + 1);
}

std::shared_ptr<Voice> NewVoice(const inside::Recording& recording) {
  auto voice = std::make_shared<Voice>();
  voice->samples = inside::SamplesOf(recording);
  return voice;
}

void EndVoice(const std::shared_ptr<Voice>& voice) {
  std::lock_guard lock(inside::mixing);
  if (voice && voice->state != Voice::Over) voice->state = Voice::Ending;
}

// A clip that is played once. Stopping this process fades out the sound.
struct Playing : inside::Process {
  std::shared_ptr<Voice> voice;
  void WhenStopped() override { EndVoice(voice); }

  // If a sound ends while the game is paused, only coroutines of screens continue at once. Those of the level continue
  // when the game does.
  void WhenEnded() override {
    if (inside::clock.IsRunning()) return;
    const auto nextGameFrame = inside::Timer(0s, false);
    for (auto& function : std::exchange(awaitedBy, {})) {
      const bool isOnScreen = inside::ComponentState::Of(function->owner).object->isOnScreen;
      (isOnScreen ? awaitedBy : nextGameFrame->awaitedBy).push_back(function);
    }
  }
};

}  // namespace

SoundPlayer::SoundPlayer() : track_(inside::NewTrack()) { players.push_back(this); }
SoundPlayer::~SoundPlayer() { std::erase(players, this); }

void SoundPlayer::SetClip(SoundClip clip) {
  clip_ = clip;
  isPlaying_ = false;
  std::shared_ptr<Voice> voice;
  if (clip && inside::isMixHeard) {
    voice = NewVoice(*clip.recording_);
    voice->isLooping = true;
    voice->state = Voice::Paused;
  }
  std::lock_guard lock(inside::mixing);
  if (track_->clip) {
    track_->clip->state = Voice::Ending;
    track_->Add(track_->clip);
  }
  track_->clip = voice;
}

void SoundPlayer::Play() {
  if (!isPlaying_) begin_ = TimeSinceStart();
  isPlaying_ = bool(clip_);
  std::lock_guard lock(inside::mixing);
  if (track_->clip) track_->clip->state = Voice::Heard;
}

void SoundPlayer::Pause() {
  isPlaying_ = false;
  std::lock_guard lock(inside::mixing);
  if (track_->clip) track_->clip->state = Voice::Paused;
}

void SoundPlayer::Stop() {
  SetClip(clip_);
  once_.clear();
  std::lock_guard lock(inside::mixing);
  for (const auto& voice : track_->others)
    if (voice->state != Voice::Over) voice->state = Voice::Ending;
}

// A clip that starts again within 60 ms isn't played twice: that would only be louder and harsher. Similar sounds at
// the same time are played more quietly: ten pins that fall are not ten times as loud as one.
Awaitable SoundPlayer::PlayOnce(SoundClip clip, float volume) {
  constexpr Seconds atOnce = 0.06s;
  std::erase_if(once_, [](const Once& once) { return !once.playing.IsRunning(); });
  // Sum of the remaining fractions of similar sounds. A sound near its end counts little, as most sounds fade out.
  float alike = 0;
  bool isHeard = clip && isEnabled_;
  for (const HeardSound& other : once_ | std::views::transform(&Once::sound)) {
    const Seconds since = TimeSinceStart() - other.begin;
    if (KindOf(other.clip) == KindOf(clip)) alike += std::max(1 - since / other.clip.Length(), 0.f);
    if (other.clip == clip && since < atOnce) isHeard = false;
  }
  auto playing = std::make_shared<Playing>();
  if (isHeard && inside::isMixHeard) {
    playing->voice = NewVoice(inside::AnotherOf(*clip.recording_, RandomFraction()));
    playing->voice->volume = volume / std::sqrt(1 + alike);
    std::lock_guard lock(inside::mixing);
    track_->Add(playing->voice);
  }
  inside::Delay(clip.Length(), true, [playing] { playing->End(); });
  if (isHeard) once_.push_back({{clip, false, TimeSinceStart()}, Awaitable(playing)});
  return Awaitable(playing);
}

// ---- Volume and pitch

std::vector<HeardSound> SoundsHeard() {
  std::vector<HeardSound> heard;
  for (const SoundPlayer* player : players) {
    if (!player->isEnabled_) continue;
    if (player->isPlaying_) heard.push_back({player->clip_, true, player->begin_});
    for (const SoundPlayer::Once& once : player->once_)
      if (once.playing.IsRunning()) heard.push_back(once.sound);
  }
  return heard;
}

float SoundPlayer::Volume() const {
  if (fade_.time <= Seconds()) return fade_.to;
  float fraction = std::clamp((TimeSinceStart() - fade_.begin) / fade_.time, 0.f, 1.f);
  return std::lerp(fade_.from, fade_.to, fraction);
}

void SoundPlayer::SetVolume(float volume) { FadeTo(volume, {}); }

Awaitable SoundPlayer::FadeTo(float volume, Seconds time) {
  constexpr Seconds shortest = 0.01s;  // shortest fade: a sudden change of volume would click
  fading_.Stop();
  fade_ = {Volume(), volume, TimeSinceStart(), time};
  {
    std::lock_guard lock(inside::mixing);
    track_->target = volume;
    const float samples = std::max(time, shortest).count() * inside::samplesPerSecond;
    track_->change = std::abs(volume - track_->volume) / samples;
  }
  return fading_ = inside::Delay(time, true, [] {});
}

void SoundPlayer::SetPitch(float pitch) {
  std::lock_guard lock(inside::mixing);
  track_->pitch = pitch;
}

void SoundPlayer::SetEnabled(bool isEnabled) {
  if (std::exchange(isEnabled_, isEnabled) == isEnabled) return;
  std::lock_guard lock(inside::mixing);
  track_->isEnabled = isEnabled;
}

}  // namespace engine
