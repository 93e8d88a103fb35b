#include "paint.h"

#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <ranges>
#include <set>
#include <stdexcept>

#include "picture.h"

namespace content {
namespace {

// The area that is rendered. It is larger than the canvas, since screens may be wider; what lies beyond is cut off.
constexpr Area everything = {-360, -40, canvasWidth + 720, canvasHeight + 80};

constexpr int coarse = 8;  // canvas pixels per pixel of the first, quick rendering
constexpr std::size_t mostCorners = 16, mostCloseCorners = 24;
constexpr std::uint32_t halfOpaque = 0x80000000;

Surface Draw(const std::string& svg, Area area, int shrink) {
  std::string text = R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox=")";
  for (int number : {area.x, area.y, area.width, area.height}) text += std::to_string(number) + " ";
  text += "\">" + svg + "</svg>";

  GError* error = nullptr;
  std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> handle(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error), &g_object_unref);
  RsvgRectangle view = {0, 0, double(area.width) / shrink, double(area.height) / shrink};
  Surface surface(
      cairo_image_surface_create(CAIRO_FORMAT_ARGB32, int(std::ceil(view.width)), int(std::ceil(view.height))),
      &cairo_surface_destroy);
  std::unique_ptr<cairo_t, decltype(&cairo_destroy)> context(cairo_create(surface.get()), &cairo_destroy);
  if (!handle || !rsvg_handle_render_document(handle.get(), context.get(), &view, &error)) {
    std::string message = error->message;
    g_error_free(error);
    throw std::runtime_error(message);
  }
  cairo_surface_flush(surface.get());
  return surface;
}

const std::uint32_t* RowOf(const Surface& surface, int y) {
  return reinterpret_cast<const std::uint32_t*>(cairo_image_surface_get_data(surface.get()) +
                                                std::ptrdiff_t(y) * cairo_image_surface_get_stride(surface.get()));
}

Area Seen(const Surface& surface) {
  int width = cairo_image_surface_get_width(surface.get()), height = cairo_image_surface_get_height(surface.get());
  int left = width, right = 0, top = height, bottom = 0;
  for (int y = 0; y < height; y++) {
    const std::uint32_t* row = RowOf(surface, y);
    int first = int(std::find_if(row, row + width, [](std::uint32_t pixel) { return pixel != 0; }) - row);
    if (first == width) continue;
    int end = width;
    while (end > right && row[end - 1] == 0) end--;
    left = std::min(left, first);
    right = std::max(right, end);
    top = std::min(top, y);
    bottom = y + 1;
  }
  return {left, top, right - left, bottom - top};
}

Area Common(Area a, Area b) {
  int x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::min(a.x + a.width, b.x + b.width) - x, std::min(a.y + a.height, b.y + b.height) - y};
}

// The part of the canvas that contains the drawing, found with a small rendering.
Area Region(const std::string& svg) {
  Area seen = Seen(Draw(svg, everything, coarse));
  if (seen.IsEmpty()) return everything;
  return Common(everything, {everything.x + (seen.x - 1) * coarse, everything.y + (seen.y - 1) * coarse,
                             (seen.width + 2) * coarse, (seen.height + 2) * coarse});
}

// Whether the drawing touches the edge of its region and may go on beyond it: the small rendering can miss faint parts.
bool IsCutOff(Area seen, Area region) {
  auto touches = [](int from, int size, int regionFrom, int regionSize, int least, int most) {
    return (from == 0 && regionFrom > least) || (from + size == regionSize && regionFrom + regionSize < most);
  };
  return touches(seen.x, seen.width, region.x, region.width, everything.x, everything.x + everything.width) ||
         touches(seen.y, seen.height, region.y, region.height, everything.y, everything.y + everything.height);
}

// The fraction of the squares of side * side pixels that contain an edge.
double EdgesIn(const Surface& surface, int side) {
  constexpr int clear = 16;  // smallest visible difference in a colour channel, of 255
  int width = cairo_image_surface_get_width(surface.get()) / side;
  int height = cairo_image_surface_get_height(surface.get()) / side, edges = 0;
  for (int i = 0; i < width * height; i++) {
    int least[4] = {255, 255, 255, 255}, most[4] = {};
    for (int y = 0; y < side; y++) {
      const std::uint32_t* row = RowOf(surface, i / width * side + y) + i % width * side;
      for (int x = 0; x < side; x++)
        for (int part = 0; part < 4; part++) {
          int value = row[x] >> part * 8 & 255;
          least[part] = std::min(least[part], value);
          most[part] = std::max(most[part], value);
        }
    }
    edges += std::ranges::any_of(std::views::iota(0, 4), [&](int part) { return most[part] - least[part] > clear; });
  }
  return double(edges) / (width * height);
}

float Turn(engine::Vec a, engine::Vec b, engine::Vec c) {
  return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
}

// Removes corners until `most` are left, always the one that changes the area least.
std::vector<engine::Vec> Simplified(std::vector<engine::Vec> corners, std::size_t most) {
  while (corners.size() > most) {
    auto loss = [&corners](std::size_t i) {
      std::size_t count = corners.size();
      return std::abs(Turn(corners[(i + count - 1) % count], corners[i], corners[(i + 1) % count]));
    };
    std::size_t least = 0;
    for (std::size_t i = 1; i < corners.size(); i++) {
      if (loss(i) < loss(least)) least = i;
    }
    corners.erase(corners.begin() + std::ptrdiff_t(least));
  }
  return corners;
}

float DoubleArea(const std::vector<engine::Vec>& corners) {
  float area = 0;
  for (std::size_t i = 2; i < corners.size(); i++) area += Turn(corners[0], corners[i - 1], corners[i]);
  return area;
}

// Whether a pixel is at least half opaque. Here y points up, from the lowest row.
bool IsSolid(const Painting& painting, int x, int y) {
  return x >= 0 && y >= 0 && x < painting.Width() && y < painting.Height() &&
         painting.Row(painting.Height() - 1 - y)[x] >= halfOpaque;
}

// Follows the edge of the solid pixels counter-clockwise, starting at the lower edge of this pixel, and returns the
// corners. Adds the lower edges that it passes to `passed`, so that no outline is followed twice.
std::vector<engine::Vec> WalkAround(const Painting& painting, int x, int y, std::set<std::pair<int, int>>& passed) {
  std::vector<engine::Vec> corners;
  int dx = 1, dy = 0;
  auto isSolidAhead = [&](int side) { return IsSolid(painting, x - (dx - side * dy < 0), y - (dy + side * dx < 0)); };
  while (dx != 1 || passed.insert({x, y}).second) {
    x += dx, y += dy;
    int turn = !isSolidAhead(1) ? 1 : isSolidAhead(-1) ? -1 : 0;
    if (turn == 0) continue;
    corners.push_back({x, y});
    dy = turn * std::exchange(dx, -turn * dy);
  }
  return corners;
}

}  // namespace

const std::uint32_t* Painting::Row(int y) const { return RowOf(surface_, seen_.y + y) + seen_.x; }

Painting Paint(const std::string& svg) {
  Area region = Region(svg);
  Surface surface = Draw(svg, region, 1);
  Area seen = Seen(surface);
  if (IsCutOff(seen, region)) {
    region = everything;
    surface = Draw(svg, region, 1);
    seen = Seen(surface);
  }
  if (seen.IsEmpty()) return {};
  // Backgrounds and overlays that fill the canvas would take most of the memory. Soft ones are stored at a lower
  // resolution.
  if (seen.width == everything.width && seen.height == everything.height)
    for (auto [shrink, mostEdges] : {std::pair(4, 0.0025), {2, 0.01}})
      if (EdgesIn(surface, shrink) <= mostEdges) {
        surface = Draw(svg, everything, shrink);
        seen = Seen(surface);
        return {std::move(surface), seen, everything, shrink};
      }
  return {std::move(surface), seen, {region.x + seen.x, region.y + seen.y, seen.width, seen.height}};
}

std::vector<engine::Vec> Outline(const Painting& painting) {
  int width = painting.Width(), height = painting.Height();
  std::vector<engine::Vec> left, right;  // left and right end of each pixel row, from the top
  for (std::uint32_t least : {halfOpaque, 1u}) {
    for (int row = 0; row < height; row++) {
      auto isSeen = [least](std::uint32_t pixel) { return pixel >= least; };
      const std::uint32_t* pixels = painting.Row(row);
      int first = int(std::find_if(pixels, pixels + width, isSeen) - pixels), end = width;
      if (first == width) continue;
      while (!isSeen(pixels[end - 1])) end--;
      for (int edge : {height - row, height - row - 1}) {
        left.push_back({first, edge});
        right.push_back({end, edge});
      }
    }
    if (!left.empty()) break;
  }

  // Convex hull: go down the left side and up the right one, and drop each corner that doesn't turn left.
  std::vector<engine::Vec> corners;
  auto add = [&corners](engine::Vec corner) {
    while (corners.size() > 1 && Turn(corners.end()[-2], corners.back(), corner) <= 0) corners.pop_back();
    corners.push_back(corner);
  };
  for (engine::Vec corner : left) add(corner);
  std::for_each(right.rbegin(), right.rend(), add);
  return Simplified(std::move(corners), mostCorners);
}

std::vector<engine::Vec> ConcaveOutline(const Painting& painting) {
  std::vector<engine::Vec> largest;
  std::set<std::pair<int, int>> passed;
  for (int y = 0; y < painting.Height(); y++)
    for (int x = 0; x < painting.Width(); x++) {
      if (!IsSolid(painting, x, y) || IsSolid(painting, x, y - 1) || passed.contains({x, y})) continue;
      std::vector<engine::Vec> corners = WalkAround(painting, x, y, passed);
      if (DoubleArea(corners) > DoubleArea(largest)) largest = std::move(corners);
    }
  return largest.empty() ? Outline(painting) : Simplified(std::move(largest), mostCloseCorners);
}

}  // namespace content
