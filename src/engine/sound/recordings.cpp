#include "engine/sound/recordings.h"

#include <cmath>
#include <map>
#include <sstream>

#include "engine/assets/package.h"
#include "engine/run/posted.h"
#include "engine/store/latest.h"

namespace engine::inside {

namespace {

constexpr Seconds shortestLong = 15s;

// Each line of the list contains a sound's name, its length in seconds, and its file. "pop_b" and "pop_c" are variants
// of "pop".
std::map<std::string, Recording, std::less<>> ReadList() {
  std::map<std::string, Recording, std::less<>> all;
  std::istringstream list(ReadText("sounds/list.txt", IfMissing::Fine));
  std::string name, file;
  for (float length; list >> name >> length >> file;) all[name] = {name, file, Seconds(length)};
  for (const auto& [other, recording] : all) {
    const size_t end = other.size() - std::min<size_t>(other.size(), 2);
    auto first = other[end] == '_' && other.back() > 'a' ? all.find(other.substr(0, end)) : all.end();
    if (first != all.end()) first->second.others.push_back(&recording);
  }
  if (all.empty()) LogWarning("The package has no sounds");
  return all;
}

}  // namespace

void Samples::Read(std::vector<std::uint8_t> file, Seconds length) {
  constexpr size_t rounding = samplesPerSecond / 1000;  // inaccuracy of the lengths in the list
  constexpr size_t joint = 2 * samplesPerSecond / 40;
  auto decoder = std::make_unique<Decoder>(std::move(file));
  if (!*decoder) return;
  decoder_ = std::move(decoder);
  const size_t all = decoder_->Length();
  length_ = std::min(size_t(std::lround(length.count() * samplesPerSecond)), all);
  canLoop_ = all > length_ + rounding;
  if (canLoop_) {
    decoder_->GoTo(length_);
    while (after_.size() < joint && decoder_->ReadOn(after_)) continue;
    decoder_->GoTo(0);
  }
  if (length >= shortestLong) return;
  while (ReadOn()) continue;
  if (End() < length_) length_ = 0;  // the file is damaged
  part_.resize(part_.size() + 2);    // adds a silent pair of samples at the end, for interpolation
  decoder_ = nullptr;
}

// Decodes the next part. The beginning of a looping sound is cross-faded with what follows the loop's end in the file,
// because a hard cut would click.
bool Samples::ReadOn() {
  size_t i = part_.size();
  const bool isRead = decoder_->ReadOn(part_);
  for (; i < part_.size() && 2 * begin_ + i < after_.size(); i++) {
    const size_t place = 2 * begin_ + i;
    part_[i] = std::int16_t(std::lerp(float(after_[place]), float(part_[i]), float(place) / float(after_.size())));
  }
  return isRead;
}

Pair Samples::At(size_t place) {
  if (place < begin_) {
    decoder_->GoTo(begin_ = 0);
    part_.clear();
  }
  while (place >= End()) {
    // Keeps the last pair, which may be requested again
    const size_t heard = std::max<size_t>(part_.size() / 2, 1) - 1;
    part_.erase(part_.begin(), part_.begin() + std::ptrdiff_t(2 * heard));
    begin_ += heard;
    if (!ReadOn()) part_.resize(part_.size() + 1000);  // a damaged part of the file becomes silence
  }
  const std::int16_t* pair = &part_[2 * (place - begin_)];
  return {float(pair[0]), float(pair[1])};
}

const Recording* FindRecording(std::string_view name) {
  static const auto all = ReadList();
  auto found = all.find(name);
  if (found != all.end()) return &found->second;
  if (!all.empty()) LogError("Unknown sound \"" + std::string(name) + "\"");
  return nullptr;
}

const Recording& AnotherOf(const Recording& sound, float fraction) {
  const size_t others = sound.others.size();
  if (others == 0) return sound;
  sound.latest = (sound.latest + 1 + std::min(size_t(fraction * float(others)), others - 1)) % (others + 1);
  return sound.latest == 0 ? sound : *sound.others[sound.latest - 1];
}

std::shared_ptr<Samples> SamplesOf(const Recording& recording) {
  std::shared_ptr<Samples> samples = recording.samples.lock();
  if (!samples) {
    samples = std::make_shared<Samples>();
    InBackground([samples, length = recording.length, path = "sounds/" + recording.file] {
      samples->Read(ReadBytes(path), length);
      if (samples->Length() == 0) LogError("Can't read the sound " + path);
      samples->isReady = true;
    });
  }
  if (recording.length >= shortestLong) return samples;
  // Keeps the last 40 short sounds decoded, because they are often repeated. All of them would take about 50 MB.
  static Latest<Samples> latest(40);
  latest.Keep(samples);
  recording.samples = samples;
  return samples;
}

}  // namespace engine::inside
