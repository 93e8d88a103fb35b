/*
 * Checks count, order, distance and bounds of the start positions in a wide and in a cramped room.
 */
#include "puzzles/triple_match/spawn_places.h"

#include <gtest/gtest.h>

namespace {

using namespace engine;
using TripleMatch::SpawnPlaces;

TEST(SpawnPlaces, SpawnPlacesAreSeparateSortedAndInsideTheWalls) {
  for (float half : {3.f, 1.2f}) {
    const std::vector<Vec> places = SpawnPlaces({-half, 0, -half}, {half, 0, half}).GenerateItemPosition(30);
    ASSERT_EQ(places.size(), 30u);
    EXPECT_TRUE(std::ranges::is_sorted(places, {}, &Vec::y));
    for (const Vec& place : places) {
      EXPECT_TRUE(std::abs(place.x) <= half - 0.5f && place.z >= 1.5f - half && place.z <= half - 0.5f);
      // A place finds itself at distance 0, so a count of 1 means that no neighbour is too close.
      EXPECT_EQ(std::ranges::count_if(places, [&](Vec other) { return Length(other - place) < 0.7f; }), 1);
    }
  }
}

}  // namespace
