#include "stock/game/makeup_pictures.h"

#include <algorithm>

draw::Picture GameRecordManager::PersistentRecordAfter(draw::Picture picture) {
  for (size_t pixel = 0; pixel < picture.pixels.size(); pixel += 4) {
    const int alpha = picture.pixels[pixel + 3];
    for (size_t color = pixel; alpha > 0 && color < pixel + 3; color++)
      picture.pixels[color] = std::uint8_t(std::min(255, picture.pixels[color] * 255 / alpha));
  }
  return picture;
}
