// The sounds of the package: how long they are, and what they are made of.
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

// What a recording is made of. A short one is decoded as a whole. Of a long one there is only the part that is being
// heard: a minute of it would take 11 MB.
class Samples {
 public:
  void Read(std::vector<std::uint8_t> file, Seconds length);

  size_t Length() const { return length_; }      // in pairs; 0 if it can't be read
  bool GoesRound() const { return goesRound_; }  // its end leads into its beginning
  bool IsLong() const { return bool(decoder_); }
  Pair At(size_t place);  // up to its length. Of a long one they are asked for in their order, and then anew

  std::atomic<bool> isReady = false;  // it is read in the background

 private:
  bool ReadOn();
  size_t End() const { return begin_ + part_.size() / 2; }

  std::unique_ptr<Decoder> decoder_;
  std::vector<std::int16_t> part_;   // what is decoded: left, right, left, right ...
  std::vector<std::int16_t> after_;  // the file goes on for a moment after its end
  size_t begin_ = 0, length_ = 0;    // of that part, and of all
  bool goesRound_ = false;
};

struct Recording {
  std::string name, file;
  Seconds length;
  std::vector<const Recording*> others = {};  // of the same sound
  mutable size_t latest = 0;                  // of these; 0 is this one
  mutable std::weak_ptr<Samples> samples = {};
};

const Recording* FindRecording(std::string_view name);
const Recording& AnotherOf(const Recording&, float chance);  // of the same sound; the same one only if it has no others
std::shared_ptr<Samples> SamplesOf(const Recording&);        // of a long one, each who asks gets their own

}  // namespace engine::inside
#endif
