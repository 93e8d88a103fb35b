#include "puzzles/triple_match/spawn_places.h"

#include <gtest/gtest.h>

namespace {

using namespace engine;
using TripleMatch::SpawnPlaces;

TEST(SpawnPlaces, AreApartWithinTheWallsAndSortedHoweverSmallTheMat) {
  for (float half : {3.f, 1.2f}) {
    const std::vector<Vec> places = SpawnPlaces({-half, 0, -half}, {half, 0, half}, 30).GenerateItemPosition(30);
    ASSERT_EQ(places.size(), 30u);
    EXPECT_TRUE(std::ranges::is_sorted(places, {}, &Vec::y));
    for (const Vec& place : places) {
      EXPECT_TRUE(std::abs(place.x) <= half - 0.5f && place.z >= 1.5f - half && place.z <= half - 0.5f);
      EXPECT_EQ(std::ranges::count_if(places, [&](Vec other) { return Length(other - place) < 0.7f; }), 1);
    }
  }
}

TEST(SpawnPlaces, AreAPyramidAtFirstThatIsHigherForMany) {
  auto top = [](int count) { return SpawnPlaces({-3, 0, -4}, {3, 0, 4}, count).Coordinates().back().y; };
  EXPECT_EQ(top(56), 1);  // seven by eight
  EXPECT_EQ(top(57), 3);
  EXPECT_EQ(top(199), 5);
  EXPECT_EQ(SpawnPlaces({-9, 0, -9}, {9, 0, 9}, 250).Coordinates().size(), 250u);
}

TEST(SpawnPlaces, KeepTheLowestLayerForTheAimsAndNeverRunOut) {
  SpawnPlaces places({-3, 0, -4}, {3, 0, 4}, 70);
  const std::vector<Vec> before = places.Coordinates();
  places.GenerateAimRandomPos(10);
  EXPECT_NE(places.Coordinates(), before);
  EXPECT_TRUE(std::ranges::is_permutation(places.Coordinates(), before));
  for (int i = 0; i < 70; i++) EXPECT_EQ(places.GetRandomPos().y, i < 56 ? 1 : 3);
  EXPECT_GE(places.GetRandomPos().y, 3);
}

}  // namespace
