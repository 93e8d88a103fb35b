#include "even_out.h"

#include <algorithm>
#include <cstdlib>

namespace content {
namespace {

constexpr int contrastPerStep = 4, mostSteps = 24;

// How much each colour channel of a pixel may change unnoticed, on the scale from 0 to 255: 1 in smooth areas, more
// where there is contrast. Transparent neighbours of an opaque pixel don't count as contrast: the image may be drawn
// over another one of the same colour.
std::vector<std::uint8_t> Tolerances(const engine::Page& page) {
  std::vector<std::uint8_t> tolerances;
  tolerances.reserve(page.pixels.size() / 4);
  for (int y = 0; y < page.height; y++)
    for (int x = 0; x < page.width; x++) {
      int least[4] = {255, 255, 255, 255}, most[4] = {}, contrast = 0;
      auto pixelAt = [&](int row, int column) { return &page.pixels[(std::size_t(row) * page.width + column) * 4]; };
      const bool isSolid = pixelAt(y, x)[3] == 255;
      for (int row = std::max(y - 1, 0); row <= std::min(y + 1, page.height - 1); row++)
        for (int column = std::max(x - 1, 0); column <= std::min(x + 1, page.width - 1); column++) {
          const std::uint8_t* pixel = pixelAt(row, column);
          if (isSolid && pixel[3] == 0) continue;
          for (int part = 0; part < 4; part++) {
            least[part] = std::min<int>(least[part], pixel[part]);
            most[part] = std::max<int>(most[part], pixel[part]);
          }
        }
      for (int part = 0; part < 4; part++) contrast = std::max(contrast, most[part] - least[part]);
      tolerances.push_back(std::uint8_t(std::min(1 + contrast / contrastPerStep, mostSteps)));
    }
  return tolerances;
}

bool LooksLike(const std::uint8_t* pixel, const std::uint8_t* other, int tolerance) {
  auto isEdge = [](int alpha) { return alpha > 0 && alpha < 255; };
  if (pixel[3] != other[3] && !(isEdge(pixel[3]) && isEdge(other[3]))) return false;
  for (int part = 0; part < 4; part++)
    if (std::abs(pixel[part] - other[part]) > tolerance) return false;
  return true;
}

}  // namespace

void EvenOut(engine::Page& page) {
  const std::vector<std::uint8_t> tolerances = Tolerances(page);
  const std::ptrdiff_t left = -4, above = -4 * std::ptrdiff_t(page.width);
  std::ptrdiff_t source = left;  // byte offset from a pixel to the neighbour that it is copied from
  for (int y = 0; y < page.height; y++)
    for (int x = 0, run; x < page.width; x += std::max(run, 1)) {
      std::size_t place = std::size_t(y) * page.width + x;
      std::uint8_t* pixel = &page.pixels[place * 4];
      auto runFrom = [&](std::ptrdiff_t from) {
        if ((x == 0 && (from == left || from == above + left)) || (y == 0 && from != left)) return 0;
        int length = 0, end = page.width - x - (from == above - left);
        while (length < end && LooksLike(pixel + length * 4, pixel + from + (from == left ? 0 : length * 4),
                                         tolerances[place + length]))
          length++;
        return length;
      };
      // Choose the longest run of copied pixels. Keeping the last run's offset saves two bytes, so such a run gets a
      // bonus.
      constexpr int bonus = 2;
      run = runFrom(source);
      int best = run > 0 ? run + bonus : 0;
      for (std::ptrdiff_t from : {left, above, above + left, above - left})
        if (int length = runFrom(from); length > best) best = run = length, source = from;
      for (int i = 0; i < run * 4; i++) pixel[i] = pixel[i + source];
    }
}

}  // namespace content
