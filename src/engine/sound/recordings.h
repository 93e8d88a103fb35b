// The sounds of the package, and their decoded samples.
#ifndef ENGINE_SOUND_RECORDINGS_H
#define ENGINE_SOUND_RECORDINGS_H

#include <array>
#include <atomic>
#include <string>
#include <string_view>

#include "engine/sound/decoder.h"
#include "engine/values.h"

namespace engine::inside {

constexpr int samplesPerSecond = 48000;

using Pair = std::array<float, 2>;  // left and right

// The decoded samples of a sound. A short sound is decoded completely. Of a long one, only the part that is being
// played is kept in memory: a minute would take 11 MB.
class Samples {
 public:
  void Read(std::vector<std::uint8_t> file, Seconds length);

  size_t Length() const { return length_; }  // in pairs of samples; 0 if the file can't be read
  bool CanLoop() const { return canLoop_; }  // whether the recording can loop without an audible gap
  bool IsLong() const { return bool(decoder_); }
  // `place` is from 0 to Length(). In a long sound, going back is slow: it decodes everything from the beginning.
  Pair At(size_t place);

  std::atomic<bool> isReady = false;  // set by the background thread when it has read the file

 private:
  bool ReadOn();
  size_t End() const { return begin_ + part_.size() / 2; }

  std::unique_ptr<Decoder> decoder_;
  std::vector<std::int16_t> part_;   // decoded samples: left, right, left, right ...
  std::vector<std::int16_t> after_;  // samples after the end of a looping sound, for a smooth transition
  size_t begin_ = 0, length_ = 0;    // position of `part_`, and length of the whole sound
  bool canLoop_ = false;
};

struct Recording {
  std::string name, file;
  Seconds length;
  std::vector<const Recording*> others = {};  // variants of the same sound
  mutable size_t latest = 0;                  // index of the variant that was played last; 0 is this recording
  mutable std::weak_ptr<Samples> samples = {};
};

const Recording* FindRecording(std::string_view name);
// A random variant of the sound, but not the one played last. `fraction` is a random number from 0 to 1.
const Recording& AnotherOf(const Recording&, float fraction);
// All players of a short sound share its samples; for a long sound, each call returns new ones
std::shared_ptr<Samples> SamplesOf(const Recording&);

}  // namespace engine::inside
#endif
