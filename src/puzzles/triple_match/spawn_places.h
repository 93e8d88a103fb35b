// Where the toys of a level begin, in the air above the mat.
#ifndef PUZZLES_TRIPLE_MATCH_SPAWN_PLACES_H
#define PUZZLES_TRIPLE_MATCH_SPAWN_PLACES_H

#include <array>
#include <vector>

#include "engine/values.h"

namespace TripleMatch {

using engine::Vec;

// The very first level is three neat rows.
// clang-format off
constexpr std::array<Vec, 9> guidePos = {{{2.163, 0.413, -2.5}, {0, 0.413, -2.5},   {-2.163, 0.413, -2.5},
                                          {2.1, 0.442, -0.316}, {0, 0.442, -0.316}, {-2.1, 0.442, -0.316},
                                          {1.989, 0.418, 2},    {0, 0.418, 2},      {-1.989, 0.418, 2}}};
// clang-format on

// Above the floor between two corners
struct SpawnPlaces {
  Vec low, high;
  SpawnPlaces(Vec farRight, Vec nearLeft) : low(farRight.x, 1, farRight.z + 1), high(nearLeft) {}
  std::vector<Vec> GenerateItemPosition(int count) const;  // anywhere, but apart; the lowest first
};

}  // namespace TripleMatch
#endif
