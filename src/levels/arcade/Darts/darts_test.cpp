// The score of a throw, and which touches throw a dart.
#include "levels/arcade/Darts/dartboard.h"
#include "levels/toolkit/level_test.h"

namespace {

TEST(Dartboard, CountsRingsAndSectors) {
  // {0, -1.6} lies straight below the centre, in sector 3, and scores three times 3. {3, 0} lies
  // in sector 6 and scores twice 6.
  const std::pair<Vec, int> throws[] = {{{0, 0}, 50},   {{0, 0.3}, 50}, {{0, 0.38}, 25}, {{0, 0.55}, 25},
                                        {{-1, 0}, 11},  {{0, -1.6}, 9}, {{2, 1.5}, 4},   {{3, 0}, 12},
                                        {{0, 3.5}, 20}, {{0, 4.2}, 0}};
  for (auto [aim, score] : throws) EXPECT_EQ(Dartboard::CalculateScore(aim), score) << aim.x << " " << aim.y;
}

TEST(Dartboard, EachSectorEdgeBelongsToOneSector) {
  // Sector 11 spans the jump of the angle from 180 to -180, so both its edges, 171 and -171, must
  // give 11. NAN belongs to no sector and gives 0.
  const std::pair<float, int> edges[] = {{9, 13}, {-9, 6}, {171, 11}, {-171, 11}, {-170, 8}, {-99, 3}, {NAN, 0}};
  for (auto [degrees, sector] : edges) EXPECT_EQ(Dartboard::SectorAt(degrees), sector) << degrees;
}

struct DartsLevel : InLevel {
  DartsLevel() : InLevel("Darts") {}
  void Tap() { Press({0, -8}), Lift(); }
  Vec Sweep() {
    const Vec before = level.Child("Marker").LocalPosition();
    Frames(2);
    return level.Child("Marker").LocalPosition() - before;
  }
};

TEST_F(DartsLevel, RestingThumbDoesNotBlockThrow) {
  // The thumb's own touch is the first tap, so the marker already sweeps vertically when the other
  // finger taps.
  PressFinger(1, {300, 600}), Frames(20);
  ASSERT_NE(Sweep().y, 0);
  Tap();
  EXPECT_EQ(Sweep().y, 0);
}

TEST_F(DartsLevel, GaugesShowMarkerPosition) {
  const Node marker = level.Child("Marker"), across = level.Child("Across/Knob"), upright = level.Child("Upright/Knob");
  // The sweep may already have begun, so the marker's middle is worked out from the knob: a knob
  // at 0.7 means a marker 0.7 * 4.5 / 3.5 = 0.9 to the right.
  const Vec origin = marker.LocalPosition() - Vec(across.LocalPosition().x, 0) * (4.5f / 3.5f);
  for (int throws = 0; throws < 2; throws++) {
    for (int taps = 0; taps < 2; taps++) {
      for (int frames = 0; frames < 400; frames++, Frames(1)) {
        const Vec aside = (marker.LocalPosition() - origin) / 4.5f;
        ASSERT_NEAR(across.LocalPosition().x / 3.5f, aside.x, 0.02) << throws << taps << frames;
        ASSERT_NEAR(upright.LocalPosition().y / 3.5f, aside.y, 0.02) << throws << taps << frames;
      }
      Tap();
    }
    Frames(140);
  }
}

TEST_F(DartsLevel, TapDuringFlightIsIgnored) {
  Tap();
  EXPECT_EQ(Sweep().x, 0);
  // The second of these taps falls into the flight. If it were remembered, it would stop the next
  // horizontal sweep at once.
  Tap(), Frames(10), Tap(), Frames(110);
  EXPECT_NE(Sweep().x, 0);
}

TEST_F(DartsLevel, TwoSimultaneousFingersCountAsOneTap) {
  // If the second finger counted, too, it would stop the vertical sweep, and the marker would
  // stand still.
  Press({-1, -8}), Press({1, -8}, 1), Lift(), Lift(1), Frames(10);
  EXPECT_NE(Sweep().y, 0);
}

}  // namespace
