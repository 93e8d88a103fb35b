// Tests which taps hit a balloon, and how popped balloons come back.
#include "engine/run/frame.h"
#include "levels/toolkit/level_test.h"
#include "play/hand.h"
#include "play/stage.h"

namespace {

struct BalloonBooth : InLevel {
  BalloonBooth() : InLevel("PopBalloons") {}

  void TapAt(Vec world, int frames) {
    hand.Press(play::WorldToScreen(world));
    hand.Lift();
    Frames(frames);
  }
  // Children keep their index when they drift around or pop. Place 3 starts in the middle, at x =
  // 0.
  Node Balloon(int place) const { return level.Child("Upper").Child(place); }  // this row drifts to the right

  play::Hand hand{NextFrameOfGame};
};

TEST_F(BalloonBooth, TapOnBalloonOrJustAheadOfItPopsIt) {
  // A tap hits directly within about 1.14 units, the root of `reachSquared`. At 1.6 it misses, but
  // the balloon drifts 0.7 during the flight, which brings it within reach of the dart's tip. At 2
  // the gap stays too wide, and at -1.5 the balloon drifts away.
  for (auto [aside, pops] : {std::pair(-1.5, false), {-1, true}, {0, true}, {1, true}, {1.6, true}, {2, false}}) {
    PlayAgain();
    TapAt(Balloon(3).Position() + Vec(aside, -0.2), 30);
    EXPECT_EQ(!Balloon(3).IsShown(), pops) << aside;
  }
}

TEST_F(BalloonBooth, RedBalloonIsNeverMissingForTwoSeconds) {
  for (int frames = 0, without = 0, darts = 0; frames < 3600; frames++) {
    Frames(1);
    Node seen;
    for (const char* row : {"Upper", "Middle", "Lower"})
      for (Node balloon : level.Child(row).Children())
        if (balloon.Name() == "RedBalloon" && balloon.IsShown() && std::abs(balloon.Position().x) < 5) seen = balloon;
    if (seen && frames % 40 == 0 && darts < 7) TapAt(seen.Position(), 0), darts++;  // an eighth hit would win the level
    // Counts frames in a row without a red balloon in sight; at 60 frames per second, the limit of
    // 120 is two seconds.
    without = seen ? 0 : without + 1;
    ASSERT_LT(without, 120);
  }
}

TEST_F(BalloonBooth, EachRedBalloonExceptLastFillsProgressBar) {
  const Ref<Image> bar = play::Find("GoalFill").Get<Image>();
  int popped = 0;
  for (int throws = 0; throws < 200 && popped < 8; throws++) {
    Node red;
    for (const char* row : {"Upper", "Middle", "Lower"})
      for (Node balloon : level.Child(row).Children())
        if (balloon.Name() == "RedBalloon" && balloon.IsShown() && std::abs(balloon.Position().x) < 4) red = balloon;
    // The dart lands after 18 frames, so 20 are enough to see the hit. It is ready again after 36,
    // hence the 20 more before the next throw.
    if (red) TapAt(red.Position(), 20), popped++;
    if (popped < 8) Frames(20);
    // The bar stays at 7/8 after the last hit, because `Pop` doesn't update it once the level is
    // done.
    EXPECT_FLOAT_EQ(bar->Fill(), float(std::min(popped, 7)) / 8);
  }
  EXPECT_EQ(popped, 8);
}

TEST_F(BalloonBooth, OneDartFliesAtATimeAndPoppedBalloonReturns) {
  TapAt(Balloon(3).Position(), 20);
  // The first dart has hit but is still shaking and fading, so this tap must be ignored.
  TapAt(Balloon(2).Position(), 40);
  EXPECT_FALSE(Balloon(3).IsShown());
  EXPECT_TRUE(Balloon(2).IsShown());
  for (int frames = 0; frames < 400 && !Balloon(3).IsShown(); frames++) Frames(1);
  // A balloon that leaves on the right starts again at -3 * 3.5 = -10.5.
  EXPECT_NEAR(Balloon(3).Position().x, -10.5, 0.1);
}

}  // namespace
