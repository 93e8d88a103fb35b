// Decodes Opus files piece by piece.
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
  explicit operator bool() const { return bool(sound_); }  // false: it isn't an Opus file

  size_t Length() const;  // in pairs of samples, for left and right
  void GoTo(size_t pair);
  bool ReadOn(std::vector<std::int16_t>& to);  // appends about 20 ms; false at the end, or if the file is damaged here

 private:
  struct Close {
    void operator()(OggOpusFile*) const;
  };
  std::vector<std::uint8_t> file_;
  std::unique_ptr<OggOpusFile, Close> sound_;
};

}  // namespace engine::inside
#endif
