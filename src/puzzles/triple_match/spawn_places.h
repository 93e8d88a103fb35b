// Start positions of a level's toys, in the air above the mat.
#ifndef PUZZLES_TRIPLE_MATCH_SPAWN_PLACES_H
#define PUZZLES_TRIPLE_MATCH_SPAWN_PLACES_H

#include <array>
#include <vector>

#include "engine/values.h"

namespace TripleMatch {

using engine::Vec;

// The first level: three neat rows
// clang-format off
constexpr std::array<Vec, 9> guidePos = {{{2.163, 0.413, -2.5}, {0, 0.413, -2.5},   {-2.163, 0.413, -2.5},
                                          {2.1, 0.442, -0.316}, {0, 0.442, -0.316}, {-2.1, 0.442, -0.316},
                                          {1.989, 0.418, 2},    {0, 0.418, 2},      {-1.989, 0.418, 2}}};
// clang-format on

// The space above the mat in which toys start, from the height `low.y` upwards
struct SpawnPlaces {
  Vec low, high;
  SpawnPlaces(Vec farRight, Vec nearLeft) : low(farRight.x, 1, farRight.z + 1), high(nearLeft) {}
  std::vector<Vec> GenerateItemPosition(int count) const;  // random positions with a minimum distance, the lowest first
};

}  // namespace TripleMatch
#endif
