/*
 * Turns each frame of the game into 1/60 s of stereo sound, and keeps both the samples and their
 * loudness. HearFrame() fills all the lists, one entry of power and loudness per frame; the other
 * methods only read them. An index into these lists is therefore also a time, which Clock() puts
 * into words.
 */
#include "play/ear.h"

#include <cmath>
#include <fstream>
#include <sstream>

#include "engine/run/posted.h"
#include "engine/sound/track.h"
#include "engine/time.h"

namespace play {

namespace {

constexpr int framesPerSecond = 60, pairsInFrame = inside::samplesPerSecond / framesPerSecond;
constexpr size_t framesOfMoment = 24;
constexpr int crowd = 7;  // a sound that begins this often within a second sounds like a machine

}  // namespace

// Tenths are cut off, not rounded: frame 75 gives "1.2 s".
std::string Clock(int frame) {
  std::string tenths = std::to_string(frame / 6 % 10);
  return std::to_string(frame / 60) + "." + tenths + " s";
}

// The two stored values carry the earlier samples over to the next call, so each side needs
// filters of its own, and the samples must come in order.
double Ear::Filter::operator()(double value) {
  const double heard = in[0] * value + first;
  first = in[1] * value - out[0] * heard + second;
  second = in[2] * value - out[1] * heard;
  return heard;
}

Ear::Ear() { inside::isMixHeard = true; }

void Ear::HearFrame() {
  FinishBackgroundWork();  // finishes loading new sounds, so that they are heard at once on every machine
  const size_t begin = mix_.size();
  mix_.resize(begin + 2 * pairsInFrame);
  inside::Mix(&mix_[begin], pairsInFrame);
  double power = 0;
  for (size_t i = begin; i < mix_.size(); i++) {
    const double value = mix_[i] / 32768.0;
    // Left and right samples alternate in the mix.
    Side& side = sides_[i % 2];
    power += std::pow(side.ear(side.head(value)), 2) / pairsInFrame;
  }
  power_.push_back(power);
  double sum = framesOfMoment * 1e-9;  // not 0, so that silence is -90 LUFS instead of minus infinity
  // Adds up the last 24 frames, or 0.4 s. The sum is divided by 24 even when fewer exist, so the
  // first frames measure quieter.
  for (size_t i = power_.size() - std::min(power_.size(), framesOfMoment); i < power_.size(); i++) sum += power_[i];
  loudness_.push_back(float(-0.691 + 10 * std::log10(sum / framesOfMoment)));
  for (const HeardSound& sound : SoundsHeard())
    if (!sound.isLooping && sound.begin == TimeSinceStart())
      begins_[sound.clip.Name()].push_back(int(loudness_.size()));
}

float Ear::Loudest() const { return loudness_.empty() ? -90 : *std::ranges::max_element(loudness_); }

std::string Ear::Told() const {
  std::ostringstream told;
  told.precision(1);
  told << std::fixed << Loudest() << " LUFS after "
       << Clock(int(std::ranges::max_element(loudness_) - loudness_.begin()));
  for (const auto& [name, frames] : begins_) {
    int most = 0, end = 0;
    // Moves a window of under 60 frames over the beginnings: with one every 10 frames from 0 to
    // 60, the window at 60 starts at 10 and holds 6.
    for (int i = 0, first = 0; i < int(frames.size()); i++) {
      while (frames[i] - frames[first] >= framesPerSecond) first++;
      if (i + 1 - first > most) most = i + 1 - first, end = frames[i];
    }
    if (most >= crowd) told << ", " << most << " " << name << " in the second before " << Clock(end);
  }
  return told.str();
}

bool Ear::Write(const std::string& file) const {
  const auto bytes = std::uint32_t(mix_.size() * 2), rate = std::uint32_t(inside::samplesPerSecond);
  // The words are written as they lie in memory, which gives the right file on little-endian
  // processors. 36 is the length of the header after its first 8 bytes, and a stereo pair takes 4
  // bytes.
  const std::uint32_t head[] = {0x46464952, 36 + bytes, 0x45564157, 0x20746d66, 16,  // "RIFF", "WAVE", "fmt "
                                0x00020001, rate,       4 * rate,   0x00100004, 0x61746164, bytes};  // "data"
  std::ofstream out(file, std::ios::binary);
  out.write(reinterpret_cast<const char*>(head), sizeof head);
  out.write(reinterpret_cast<const char*>(mix_.data()), bytes);
  return bool(out.flush());
}

}  // namespace play
