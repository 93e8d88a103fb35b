/*
 * Fills coordinateList_ with positions from the lowest layer up, each layer smaller than the one
 * below, and hands them out in order. GenerateAimRandomPos reorders the list without resetting
 * currentIndex_, so it has to run before the first GetRandomPos, or positions could be given out
 * twice.
 */
#include "stock/puzzles/spawn_pyramid.h"

#include <algorithm>
#include <cmath>

#include "engine/random.h"

namespace TripleMatch {

using namespace engine;

constexpr float spacing = 1, ySpacing = 2, highest = 12;

SpawnPyramid::SpawnPyramid(SpawnPlaces room, int count) : minPosition_(room.low), maxPosition_(room.high) {
  const float layers = 7.f * float(std::max(1, count / 100));
  maxPosition_.y = std::min(room.high.y + layers - 1, highest);
  const Vec low = minPosition_, high = maxPosition_;
  // Centres the grid: of a width of 6.3, 6 is used, and 0.15 stays free on each side.
  float width = high.x - low.x, margin = (width - std::trunc(2 * width) / 2) / 2;
  for (float y = low.y; y <= high.y; y += ySpacing, margin += 0.5f)
    for (float x = low.x + margin; x <= high.x - margin; x += spacing)
      for (float z = low.z + y - low.y; z <= high.z - margin; z += spacing)
        if (std::ssize(coordinateList_) < count) coordinateList_.push_back({x, y, z});
}

Vec SpawnPyramid::GetRandomPos() {
  if (currentIndex_ < coordinateList_.size()) return coordinateList_[currentIndex_++];
  float x = Random::Float(minPosition_.x, maxPosition_.x), y = Random::Float(minPosition_.y, highest);
  return {x, y, Random::Float(std::lerp(minPosition_.z, maxPosition_.z, y / highest), maxPosition_.z - 1)};
}

void SpawnPyramid::GenerateAimRandomPos(int count) {
  // Rounds count up to whole layers: 10 toys in a layer of 56 take all 56 positions.
  auto end = coordinateList_.begin() + std::clamp(count, 0, int(coordinateList_.size()));
  float top = end == coordinateList_.begin() ? 0 : end[-1].y;
  while (count > 0 && end != coordinateList_.end() && end->y == top) end++;
  std::vector<Vec> aims(coordinateList_.begin(), end);
  coordinateList_.erase(coordinateList_.begin(), end);
  Random::Shuffle(aims);
  ShuffleCoordinates();
  coordinateList_.insert(coordinateList_.begin(), aims.begin(), aims.end());
  // Random positions handed out after the list is used up start above the layers of the aims.
  minPosition_.y = top + ySpacing;
}

void SpawnPyramid::ShuffleCoordinates() { Random::Shuffle(coordinateList_); }

}  // namespace TripleMatch
