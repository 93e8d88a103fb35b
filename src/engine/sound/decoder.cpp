#include "engine/sound/decoder.h"

#include <opusfile.h>

namespace engine::inside {

void Decoder::Close::operator()(OggOpusFile* sound) const { op_free(sound); }

Decoder::Decoder(std::vector<std::uint8_t> file)
    : file_(std::move(file)), sound_(op_open_memory(file_.data(), file_.size(), nullptr)) {}

size_t Decoder::Length() const { return size_t(op_pcm_total(sound_.get(), -1)); }
void Decoder::GoTo(size_t pair) { op_pcm_seek(sound_.get(), ogg_int64_t(pair)); }

bool Decoder::ReadOn(std::vector<std::int16_t>& to) {
  constexpr size_t most = 2 * 5760;  // 120 ms, the longest packet that an Opus file can have
  const size_t before = to.size();
  to.resize(before + most);
  const int pairs = op_read_stereo(sound_.get(), &to[before], int(most));
  to.resize(before + 2 * size_t(std::max(pairs, 0)));
  return pairs > 0;
}

}  // namespace engine::inside
