#include "engine/paint/picture.h"

#include <array>
#include <cmath>

#include "engine/assets/texture.h"

namespace engine::inside {

namespace {

constexpr int fewest = 128, most = 256, pixelsPerTexel = 5;

using Pixel = std::array<std::uint8_t, 4>;

// Each new pixel is the mean of those that it covers.
std::vector<Pixel> Shrunk(const Sprite& sprite, int width, int height) {
  std::vector<Pixel> shrunk(size_t(width) * height);
  const Page& page = sprite.texture->Pixels();
  if (page.pixels.empty()) return shrunk;
  auto covered = [](float start, float length, int i, int count, int end) {
    int from = std::clamp(int(start + length * float(i) / float(count)), 0, end - 1);
    return std::pair(from, std::clamp(int(start + length * float(i + 1) / float(count)), from + 1, end));
  };
  Rect cut = sprite.pixels;
  for (int y = 0; y < height; y++) {
    auto [top, bottom] = covered(cut.y, cut.height, y, height, page.height);
    for (int x = 0; x < width; x++) {
      auto [left, right] = covered(cut.x, cut.width, x, width, page.width);
      int sum[4] = {}, count = (bottom - top) * (right - left);
      for (int row = top; row < bottom; row++) {
        const std::uint8_t* pixel = &page.pixels[(size_t(row) * page.width + left) * 4];
        for (int i = left; i < right; i++)
          for (int& part : sum) part += *pixel++;
      }
      for (int i = 0; i < 4; i++) shrunk[size_t(y) * width + x][i] = std::uint8_t((sum[i] + count / 2) / count);
    }
  }
  return shrunk;
}

int InBytes(float alpha) { return int(std::ceil(alpha * 255)); }

}  // namespace

Shape ShapeOf(const Sprite& sprite, int texels, float threshold, float inside) {
  float longer = std::max(sprite.pixels.width, sprite.pixels.height);
  if (longer < 1 || !sprite.texture) return {};
  if (texels <= 0) texels = std::clamp(int(longer) / pixelsPerTexel, fewest, most);
  auto side = [&](float length) { return std::max(1, int(std::lround(length / longer * float(texels)))); };
  Shape shape{.width = side(sprite.pixels.width),
              .height = side(sprite.pixels.height),
              .threshold = InBytes(threshold),
              .inside = InBytes(inside)};
  for (Pixel pixel : Shrunk(sprite, shape.width, shape.height)) shape.alpha.push_back(pixel[3]);
  return shape;
}

std::vector<int> Differences(const Sprite& sprite, const Sprite* from, int width, int height, float inside) {
  std::vector<Pixel> to = Shrunk(sprite, width, height), before(to.size());
  if (from) before = Shrunk(*from, width, height);
  std::vector<int> differences;
  for (size_t i = 0; i < to.size(); i++) {
    int difference = 0;
    for (int part = from ? 0 : 3; part < 4; part++) difference += std::abs(to[i][part] - before[i][part]);
    differences.push_back(to[i][3] < InBytes(inside) ? -1 : difference);
  }
  return differences;
}

}  // namespace engine::inside
