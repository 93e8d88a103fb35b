/*
 * Draws random places until one is far enough from those already taken, and sorts the result by
 * height.
 */
#include "puzzles/triple_match/spawn_places.h"

#include "engine/random.h"

namespace TripleMatch {

using namespace engine;

constexpr float fromWalls = 0.5f, apart = 0.7f, raise = 0.25f;
constexpr int triesAtBottom = 3;

static Vec FindFreePlace(const SpawnPlaces& room, const std::vector<Vec>& taken) {
  for (int tries = 1;; tries++) {
    float x = Random::Float(room.low.x + fromWalls, room.high.x - fromWalls);
    float z = Random::Float(room.low.z + fromWalls, room.high.z - fromWalls);
    // The first three tries stay at low.y; each later one is 0.25 higher, so try 7 is 1 unit up.
    // The rise ends the search even when the bottom is full.
    Vec place(x, room.low.y + raise * float(std::max(0, tries - triesAtBottom)), z);
    if (std::ranges::none_of(taken, [&](Vec other) { return Length(other - place) < apart; })) return place;
  }
}

std::vector<Vec> SpawnPlaces::GenerateItemPosition(int count) const {
  std::vector<Vec> places;
  for (int i = 0; i < count; i++) places.push_back(FindFreePlace(*this, places));
  std::ranges::stable_sort(places, {}, &Vec::y);
  return places;
}

}  // namespace TripleMatch
