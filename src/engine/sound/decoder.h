// Reads Opus files, bit by bit.
#ifndef ENGINE_SOUND_DECODER_H
#define ENGINE_SOUND_DECODER_H

#include <cstdint>
#include <memory>
#include <vector>

struct OggOpusFile;

namespace engine::inside {

class Decoder {
 public:
  explicit Decoder(std::vector<std::uint8_t> file);
  explicit operator bool() const { return bool(sound_); }  // it is such a file

  size_t Length() const;  // in pairs of samples, left and right
  void GoTo(size_t pair);
  bool ReadOn(std::vector<std::int16_t>& to);  // adds some 20 ms. False: it is at its end, or broken here

 private:
  struct Close {
    void operator()(OggOpusFile*) const;
  };
  std::vector<std::uint8_t> file_;
  std::unique_ptr<OggOpusFile, Close> sound_;
};

}  // namespace engine::inside
#endif
