#include "engine/paint/picture.h"

#include <cmath>

#include "engine/assets/texture.h"

namespace engine::inside {

namespace {

constexpr int fewest = 128, most = 256, pixelsPerTexel = 5;

}  // namespace

Shape ShapeOf(const Sprite& sprite, int texels, float threshold, float inside) {
  Rect cut = sprite.pixels;
  float longer = std::max(cut.width, cut.height);
  if (longer < 1 || !sprite.texture) return {};
  if (texels <= 0) texels = std::clamp(int(longer) / pixelsPerTexel, fewest, most);
  auto side = [&](float length) { return std::max(1, int(std::lround(length / longer * float(texels)))); };
  Shape shape{.width = side(cut.width), .height = side(cut.height),
              .threshold = int(std::ceil(threshold * 255)), .inside = int(std::ceil(inside * 255))};

  // Each texel gets the mean of the pixels that it covers.
  const Page& page = sprite.texture->Pixels();
  shape.alpha.resize(size_t(shape.width) * shape.height);
  if (page.pixels.empty()) return shape;
  auto span = [](float start, float length, int texel, int count, int end) {
    int from = std::clamp(int(start + length * float(texel) / float(count)), 0, end - 1);
    int to = std::clamp(int(start + length * float(texel + 1) / float(count)), from + 1, end);
    return std::pair(from, to);
  };
  for (int y = 0; y < shape.height; y++) {
    auto [top, bottom] = span(cut.y, cut.height, y, shape.height, page.height);
    for (int x = 0; x < shape.width; x++) {
      auto [left, right] = span(cut.x, cut.width, x, shape.width, page.width);
      int sum = 0, count = (bottom - top) * (right - left);
      for (int row = top; row < bottom; row++)
        for (int i = left; i < right; i++) sum += page.pixels[(size_t(row) * page.width + i) * 4 + 3];
      shape.alpha[size_t(y) * shape.width + x] = std::uint8_t((sum + count / 2) / count);
    }
  }
  return shape;
}

std::vector<draw::Vertex> Corners(const Affine& at, Rect area, Rect on, Color color) {
  float right = on.x + on.width, bottom = on.y + on.height;
  return {{at.Point({area.x, area.y}), on.x, bottom, color},
          {at.Point({area.x + area.width, area.y}), right, bottom, color},
          {at.Point({area.x + area.width, area.y + area.height}), right, on.y, color},
          {at.Point({area.x, area.y + area.height}), on.x, on.y, color}};
}

void DrawPicture(const Sprite& sprite, const Affine& at, const Look& look, std::span<const draw::Mask> masks) {
  draw::Texture texture = sprite.texture->OnGpu();
  Vec size = draw::SizeOf(texture);
  Rect cut = sprite.pixels;
  if (size.x == 0) return;
  Rect on{cut.x / size.x, cut.y / size.y, cut.width / size.x, cut.height / size.y};
  draw::Draw({.picture = texture}, Corners(at, sprite.Area(), on, look.color), masks);
}

}  // namespace engine::inside
