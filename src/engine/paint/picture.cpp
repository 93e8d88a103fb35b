#include "engine/paint/picture.h"

#include <cmath>
#include <map>

#include "engine/assets/texture.h"
#include "engine/store/latest.h"

namespace engine::inside {

namespace {

constexpr int fewest = 128, most = 256, pixelsPerTexel = 5;

// Returns the sprite's pixels, including those that it only covers in part.
Page Cut(const Sprite& sprite) { return sprite.texture ? sprite.texture->Pixels(sprite.pixels) : Page(); }

// Returns the alpha channel, scaled down. Each new pixel is the mean of those that it covers.
std::vector<std::uint8_t> Shrunk(const Sprite& sprite, const Page& page, int width, int height) {
  std::vector<std::uint8_t> shrunk(size_t(width) * height);
  if (page.pixels.empty()) return shrunk;
  auto covered = [](float start, float length, int i, int count, int end) {
    auto edge = [=](int i) { return int(start + length * float(i) / float(count)) - int(start); };
    int from = std::clamp(edge(i), 0, end - 1);
    return std::pair(from, std::clamp(edge(i + 1), from + 1, end));
  };
  Rect cut = sprite.pixels;
  for (int y = 0; y < height; y++) {
    auto [top, bottom] = covered(cut.y, cut.height, y, height, page.height);
    for (int x = 0; x < width; x++) {
      auto [left, right] = covered(cut.x, cut.width, x, width, page.width);
      int sum = 0, count = (bottom - top) * (right - left);
      for (int row = top; row < bottom; row++) {
        const std::uint8_t* alpha = &page.pixels[(size_t(row) * page.width + left) * 4 + 3];
        for (int i = left; i < right; i++, alpha += 4) sum += *alpha;
      }
      shrunk[size_t(y) * width + x] = std::uint8_t((sum + count / 2) / count);
    }
  }
  return shrunk;
}

int InBytes(float alpha) { return int(std::ceil(alpha * 255)); }

}  // namespace

std::shared_ptr<const Shape> ShapeOf(const Sprite& sprite, int texels, float threshold, float inside) {
  Rect cut = sprite.pixels;
  float longer = std::max(cut.width, cut.height);
  if (longer < 1 || !sprite.texture) return std::make_shared<Shape>();
  if (texels <= 0) texels = std::clamp(int(longer) / pixelsPerTexel, fewest, most);
  auto side = [&](float length) { return std::max(1, int(std::lround(length / longer * float(texels)))); };
  auto make = [&] {
    Shape shape{side(cut.width), side(cut.height), {}, InBytes(threshold), InBytes(inside)};
    shape.alpha = Shrunk(sprite, Cut(sprite), shape.width, shape.height);
    return std::make_shared<const Shape>(std::move(shape));
  };

  // Caches the latest shapes: levels are often restarted, and unpacking the images again would be slow.
  using Key = std::tuple<std::string, float, float, float, float, int, float, float>;
  static std::map<Key, std::weak_ptr<const Shape>> known;
  static Latest<const Shape> latest(30);
  const std::string& file = sprite.texture->file;
  if (file.empty()) return make();
  std::weak_ptr<const Shape>& kept = known[{file, cut.x, cut.y, cut.width, cut.height, texels, threshold, inside}];
  std::shared_ptr<const Shape> shape = kept.lock();
  if (!shape) kept = shape = make();
  latest.Keep(shape);
  return shape;
}

}  // namespace engine::inside
