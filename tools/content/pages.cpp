#include "pages.h"

#include <algorithm>
#include <cmath>
#include <functional>

namespace content {
namespace {

// Page size limit in pixels: a background fits, and a page still loads quickly
constexpr int widest = 2048, highest = 2560;
constexpr int gap = 6;  // pixels; keeps neighbours from bleeding in when a sprite is drawn at a quarter of its size

// Moves `spot` to the topmost free place on a page of this width that already holds the spots in `there`.
void FindPlace(Spot& spot, const std::vector<Spot>& there, int width) {
  int best = highest + 1;
  spot.y = highest;  // if no place is found, the spot ends below the page, which counts as full
  auto attempt = [&](int x) {
    if (x + spot.width > width) return;
    int y = 0;
    for (const Spot& other : there) {
      bool isAbove = other.x < x + spot.width + gap && x < other.x + other.width + gap;
      if (isAbove) y = std::max(y, other.y + other.height + gap);
    }
    if (y < best) best = spot.y = y, spot.x = x;
  };
  attempt(0);
  for (const Spot& other : there) attempt(other.x + other.width + gap);
}

}  // namespace

void PutOnPages(std::vector<Spot>& spots) {
  std::vector<Spot*> byHeight;
  double area = 0;
  int width = 0;
  for (Spot& spot : spots) {
    byHeight.push_back(&spot);
    area += double(spot.width + gap) * (spot.height + gap);
    width = std::max(width, spot.width);
  }
  std::ranges::sort(byHeight, std::ranges::greater(), &Spot::height);
  width = std::clamp(int(std::sqrt(area)), width, widest);  // few sprites get a small, nearly square page

  std::vector<std::vector<Spot>> pages;
  for (Spot* spot : byHeight) {
    for (spot->page = 0;; spot->page++) {
      if (spot->page == int(pages.size())) pages.emplace_back();
      auto& there = pages[std::size_t(spot->page)];
      FindPlace(*spot, there, width);
      if (spot->y + spot->height > highest) continue;
      there.push_back(*spot);
      break;
    }
  }
}

}  // namespace content
