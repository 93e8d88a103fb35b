/*
 * Checks the pyramid's height and size for different counts, and the order in which it hands out
 * positions.
 */
#include "stock/puzzles/spawn_pyramid.h"

#include <gtest/gtest.h>

namespace {

using engine::Vec;
using TripleMatch::SpawnPyramid;

TEST(SpawnPyramid, HasMoreLayersForMoreToys) {
  auto top = [](int count) { return SpawnPyramid({{-3, 0, -4}, {3, 0, 4}}, count).Coordinates().back().y; };
  EXPECT_EQ(top(56), 1);  // the lowest layer holds 7 x 8 toys
  EXPECT_EQ(top(57), 3);
  EXPECT_EQ(top(199), 5);
  // There is room for more than 250 positions here, so this checks that the list stops at count.
  EXPECT_EQ(SpawnPyramid({{-9, 0, -9}, {9, 0, 9}}, 250).Coordinates().size(), 250u);
}

TEST(SpawnPyramid, HandsOutTheLowestLayerFirstAndNeverRunsOut) {
  SpawnPyramid places({{-3, 0, -4}, {3, 0, 4}}, 70);
  const std::vector<Vec> before = places.Coordinates();
  places.GenerateAimRandomPos(10);
  EXPECT_NE(places.Coordinates(), before);
  EXPECT_TRUE(std::ranges::is_permutation(places.Coordinates(), before));
  for (int i = 0; i < 70; i++) EXPECT_EQ(places.GetRandomPos().y, i < 56 ? 1 : 3);
  // All 70 positions are used, so this one is random. Its lower limit is the top aim layer at 1
  // plus the layer spacing of 2.
  EXPECT_GE(places.GetRandomPos().y, 3);
}

}  // namespace
