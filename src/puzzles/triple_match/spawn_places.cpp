#include "puzzles/triple_match/spawn_places.h"

#include <cmath>

#include "engine/random.h"

namespace TripleMatch {

using namespace engine;

constexpr float spacing = 1, ySpacing = 2, highest = 12;
constexpr float fromWalls = 0.5f, apart = 0.7f, raise = 0.25f;
constexpr int triesAtBottom = 3;

SpawnPlaces::SpawnPlaces(Vec farRight, Vec nearLeft, int count) {
  float layers = 7.f * float(std::max(1, count / 100));
  minPosition_ = {farRight.x, 1, farRight.z + 1};
  maxPosition_ = {nearLeft.x, std::min(nearLeft.y + layers - 1, highest), nearLeft.z};
  FillGrid(size_t(count));
}

void SpawnPlaces::FillGrid(size_t count) {
  const Vec low = minPosition_, high = maxPosition_;
  float width = high.x - low.x, margin = (width - std::trunc(2 * width) / 2) / 2;
  for (float y = low.y; y <= high.y; y += ySpacing, margin += 0.5f)
    for (float x = low.x + margin; x <= high.x - margin; x += spacing)
      for (float z = low.z + y - low.y; z <= high.z - margin; z += spacing)
        if (coordinateList_.size() < count) coordinateList_.push_back({x, y, z});
}

const std::vector<Vec>& SpawnPlaces::GenerateItemPosition(int count) {
  coordinateList_.clear();
  for (int i = 0; i < count; i++) coordinateList_.push_back(FindFreePlace());
  std::ranges::stable_sort(coordinateList_, {}, &Vec::y);
  return coordinateList_;
}

Vec SpawnPlaces::FindFreePlace() const {
  for (int tries = 1;; tries++) {
    float x = Random::Real(minPosition_.x + fromWalls, maxPosition_.x - fromWalls);
    float z = Random::Real(minPosition_.z + fromWalls, maxPosition_.z - fromWalls);
    Vec place(x, minPosition_.y + raise * float(std::max(0, tries - triesAtBottom)), z);
    if (std::ranges::none_of(coordinateList_, [&](Vec other) { return Length(other - place) < apart; })) return place;
  }
}

Vec SpawnPlaces::GetRandomPos() {
  if (currentIndex_ < coordinateList_.size()) return coordinateList_[currentIndex_++];
  float x = Random::Real(minPosition_.x, maxPosition_.x), y = Random::Real(minPosition_.y, highest);
  return {x, y, Random::Real(std::lerp(minPosition_.z, maxPosition_.z, y / highest), maxPosition_.z - 1)};
}

void SpawnPlaces::GenerateAimRandomPos(int count) {
  auto end = coordinateList_.begin() + std::clamp(count, 0, int(coordinateList_.size()));
  float top = end == coordinateList_.begin() ? 0 : end[-1].y;
  while (count > 0 && end != coordinateList_.end() && end->y == top) end++;
  std::vector<Vec> aims(coordinateList_.begin(), end);
  coordinateList_.erase(coordinateList_.begin(), end);
  Random::Shuffle(aims);
  ShuffleCoordinates();
  coordinateList_.insert(coordinateList_.begin(), aims.begin(), aims.end());
  minPosition_.y = top + ySpacing;
}

void SpawnPlaces::ShuffleCoordinates() { Random::Shuffle(coordinateList_); }

}  // namespace TripleMatch
