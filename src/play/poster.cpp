/*
 * Lays out the JPG pictures of the first levels as rounded tiles with shadows, 18 at most, draws
 * them into a texture on a hidden display and saves it.
 */
#include "play/poster.h"

#include "engine/assets/package.h"
#include "play/game.h"
#include "play/overlay.h"
#include "play/picture.h"

namespace play {

namespace {

constexpr int columns = 6, rows = 3;
constexpr float tile = 208, gap = 14, roundness = 26;
const Color ground("#F3ECFA"), shadow(0.23f, 0.18f, 0.36f, 0.16f);

}  // namespace

int WritePoster(const Options& options) {
  // Six columns and three rows of 208 + 14, plus the closing gap, make 1346 x 680.
  const Vec size(columns * (tile + gap) + gap, rows * (tile + gap) + gap);
  draw::Open(draw::Display::Hidden, size);
  draw::Texture poster = draw::MakeTexture(int(size.x), int(size.y));
  draw::Begin(poster, draw::View::Of({0, 0, size.x, size.y}), ground);
  const std::vector<std::string> levels = Levels();
  for (size_t i = 0; i < std::min<size_t>(columns * rows, levels.size()); i++) {
    // The first row gets y = 680 - 222 = 458, the third 680 - 666 = 14, which is the gap again.
    Rect place{gap + float(i % columns) * (tile + gap), size.y - float(i / columns + 1) * (tile + gap), tile, tile};
    // Drawn before the tile, so that only a rim shows: 2 at each side and 6 at the low y.
    draw::Draw({}, RoundedRect({place.x - 2, place.y - 6, tile + 4, tile + 6}, roundness + 2, shadow));
    draw::Picture picture = draw::FromJpg(inside::ReadBytes("CalmoGameComplete/" + levels[i] + ".jpg"));
    draw::Texture drawn = draw::MakeTexture(draw::Shrunk(picture, int(tile), int(tile)));
    draw::Draw({.picture = drawn}, RoundedRect(place, roundness, {}));
    draw::Free(drawn);
  }
  draw::End();
  return Save(draw::Read(poster), options.file.empty() ? "poster.jpg" : options.file) ? 0 : 1;
}

}  // namespace play
