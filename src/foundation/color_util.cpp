#include "foundation/color_util.h"

#include "engine/assets/texture.h"
#include "engine/objects/object.h"

// Converts from texture atlas format (top row first, premultiplied alpha) to a Picture (bottom row first, straight
// alpha).
draw::Picture ColorUtil::TextureToTexture2D(const inside::Sprite& sprite) {
  const Page page = sprite.texture->Pixels(sprite.pixels);
  draw::Picture picture(page.width, page.height);
  for (int y = 0; y < page.height; y++)
    for (int x = 0; x < page.width; x++) {
      const std::uint8_t* from = &page.pixels[(size_t(page.height - 1 - y) * page.width + x) * 4];
      std::uint8_t* to = &picture.pixels[(size_t(y) * page.width + x) * 4];
      to[3] = from[3];
      for (int part = 0; part < 3 && to[3]; part++) to[part] = std::uint8_t(std::min(255, from[part] * 255 / from[3]));
    }
  return picture;
}
