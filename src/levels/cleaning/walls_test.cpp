// Tests levels with walls and pictures, with moves that their play scripts don't make: steps in the wrong order, pauses
// until a guide comes back, and ways to get stuck.
#include "levels/toolkit/level_test.h"
#include "levels/toolkit/peel/flip.h"
#include "levels/toolkit/peel/poster.h"
#include "play/script_test.h"

namespace {

struct WallLevel : InLevel {
  using InLevel::InLevel;
  // Scrub starts each line here, so set it to the pressed point before the first Scrub.
  Vec finger;
  void Stroke(Vec from, Vec to, int frames = 45) { Press(from), Move(to), Lift(), Frames(frames); }
  void Scrub(Rect area, int strokes) {  // a loose zigzag, as from a careless player
    // With 9 strokes over {-2.5, -4, 5, 9}, the finger goes to (-2.5, -4), then (2.5, -3), and
    // ends at (2.5, 5); the rows lie 1 apart.
    for (int i = 0; i <= strokes; i++) {
      Vec from = finger, to(area.x + area.width * float(i % 2), area.y + area.height * float(i) / float(strokes));
      for (int step = 1; step <= 6; step++) Move(finger = from + (to - from) * (float(step) / 6));
    }
  }
};

struct TearAPosterLevel : WallLevel {
  Node first = level.Child("Circus"), second = level.Child("Concert");
  TearAPosterLevel() : WallLevel("TearAPoster") {}
  void PeelTheAds() {
    for (Node ad : level.Child("Ads").Children()) Stroke(ad.Position(), ad.Position() + Vec(0, 4));
  }
};

TEST_F(TearAPosterLevel, PostersPeelFromUpperCornerOnlyAfterStickersAreGone) {
  Stroke({0, 8}, {-4, 7.9});
  EXPECT_TRUE(first.IsShown());
  PeelTheAds();
  Stroke({0, -7}, {-4, 7});
  EXPECT_TRUE(first.IsShown());
  // The first move would peel a lower corner, which is barred. With the second move, the same stroke peels an upper
  // corner.
  Press({4, -7}), Move({0, -6}), Move({0, -8}), Lift(), Frames(45);
  EXPECT_FALSE(first.IsShown());
  // One stroke may take only one poster.
  EXPECT_TRUE(second.IsShown());
}

TEST_F(TearAPosterLevel, HorizontalPullTearsCrookedPostersToo) {
  PeelTheAds();
  for (Node poster : level.Child("Posters").Children()) {
    // Concert is pulled to the left and the others to the right. Each must be gone after its own
    // stroke, so the children have to be in the order in which they peel.
    const float side = poster == second ? 1 : -1;
    Stroke({4 * side, 0}, {-4 * side, 0}, 90);
    EXPECT_FALSE(poster.IsShown()) << poster.Name();
  }
}

TEST_F(TearAPosterLevel, GuideReturnsAfterAPause) {
  PeelTheAds();
  EXPECT_TRUE(IsOpen("FixFingerGuide"));
  // The guide must still be away 180 frames after the finger lifts, and back after 220, which
  // brackets its delay.
  Stroke({0, 0}, {0, -1}, 180);
  EXPECT_FALSE(IsOpen("FixFingerGuide"));
  Frames(40);
  EXPECT_TRUE(IsOpen("FixFingerGuide"));
}

TEST_F(TearAPosterLevel, PosterCannotBeTornWhileTouchIsDisabled) {
  auto posters = level.Child("Posters").Get<FlipAPosterDragScript>();
  posters->DisableTouch();  // must be harmless while no poster is set yet
  PeelTheAds();
  posters->DisableTouch();
  Stroke({2, 0}, {-2, -1});
  EXPECT_TRUE(first.IsShown());
  posters->EnableTouch();
  // Touch is disabled between the pull and the release. The same pull tears the poster further
  // down, so only the disabling can have stopped it here.
  Press({2, 0}), Move({-2, -1}), posters->DisableTouch(), Lift(), Frames(45);
  EXPECT_TRUE(first.IsShown());
  posters->EnableTouch();
  Stroke({2, 0}, {-2, -1});
  EXPECT_FALSE(first.IsShown());
}

TEST_F(TearAPosterLevel, QuickRollingPaintsOverWholeWall) {
  PeelTheAds();
  for (int i = 0; i < 3; i++) Stroke({2, 0}, {-2, -1});
  Frames(30);
  Press(finger = level.Child("Roller").Position()), Scrub({-2.5, -4, 5, 9}, 9), Lift(), Frames(20);
  EXPECT_FALSE(level.Child("Graffiti").IsShown());
}

struct PaintLevel : WallLevel {
  PaintLevel() : WallLevel("Paint") {}
};

TEST_F(PaintLevel, PaintingStrokeDoesNotPeelTape) {
  Node tape = level.Child("Tape2");
  // The wall is finished while the finger is still down. Dragging that finger across the tape must
  // do nothing; only a new press on the tape peels it.
  Press({0, 0}), Scrub({-2.8, -2.4, 5.6, 7.6}, 10), Frames(30);
  ASSERT_FALSE(level.Child("Wash").IsShown());
  Move(tape.Position()), Move({-3, 0}), Lift(), Frames(45);
  EXPECT_TRUE(tape.IsShown());
  Stroke(tape.Position(), {-3, 0});
  EXPECT_FALSE(tape.IsShown());
}

struct CleanPaintingLevel : WallLevel {
  CleanPaintingLevel() : WallLevel("CleanPainting") {}
};

TEST_F(CleanPaintingLevel, WrongToolFliesBackAndRightToolStays) {
  Node duster = level.Child("Duster"), swab = level.Child("Swab");
  Vec home = swab.Position();
  Stroke(home, {0, 3}, 30);
  ExpectNear(swab.Position(), home);
  EXPECT_TRUE(level.Child("Wrong").IsShown());
  Stroke(duster.Position(), {0, 3}, 30);
  ExpectNear(duster.Position(), {0, 3});
}

TEST_F(CleanPaintingLevel, QuickWipingFinishesAStep) {
  // The finger isn't lifted, so the step has to finish during the wiping.
  Press(finger = level.Child("Duster/Trigger").Position()), Scrub({-3, -1.2, 6, 8.3}, 8);
  EXPECT_TRUE(level.Child("Right").IsShown());
}

// Opens the same level as CleanWallLevel, but with the paper still on the wall.
struct OldPaper : WallLevel {
  OldPaper() : WallLevel("CleanWall") {}
};

TEST_F(OldPaper, PaperPeelsOffWhileThumbRestsOnAnotherPiece) {
  auto scraps = level.Child("RemovePaper").Get<FlipStickerDragScript>();
  // Finger 0 rests on one piece while finger 1 peels another. Afterwards the piece under finger 0
  // must still come off.
  Press({-4, 6}), Frames(20);
  Press({0, 6}, 1), Move({0, 0}, 1), Lift(1), Frames(45);
  EXPECT_EQ(scraps->finishedCount, 1);
  Lift(), Stroke({-4, 6}, {-4, 0});
  EXPECT_EQ(scraps->finishedCount, 2);
}

// Brings the level to the point where the rolls are due: pulls off the four scraps, then paints
// with the roller in rows 16.5 / 12 = 1.375 apart.
struct CleanWallLevel : WallLevel {
  CleanWallLevel() : WallLevel("CleanWall") {
    for (Vec scrap : {Vec(0, 6), Vec(-4, 6), Vec(4.5, 6), Vec(0, -6)}) Stroke(scrap, {scrap.x, 0});
    Frames(30);
    Press(finger = level.Child("Roller").Position()), Scrub({-4.75, -8.25, 9.5, 16.5}, 12), Lift(), Frames(70);
  }
};

TEST_F(CleanWallLevel, HandShowsTheRollThatCanBePickedUp) {
  const Node roll = level.Child("Bolt2");
  // Tries Bolt2 first; following the hand must then hang that same roll at height 8.
  Stroke(roll.Position() - Vec(0, 0.6), {0, 0});
  ASSERT_TRUE(play::ByTouch({"follow hand"}));
  Frames(45);
  EXPECT_NEAR(roll.Position().y, 8, 0.01) << "the roll should hang on the wall";
}

TEST_F(CleanWallLevel, PastingFirstRollBeforeItsGuideUnlocksOtherRolls) {
  Node first = level.Child("Bolt0"), second = level.Child("Bolt1");
  ASSERT_FALSE(level.Child("Grime").IsShown());
  Vec grip(0, -0.6), home = second.Position();
  Stroke(first.Position() + grip, {-4, 0});
  // The first roll isn't pasted yet, so the second must fly home.
  Stroke(home + grip, {4, 5});
  ExpectNear(second.Position(), home);
  // Waits a single frame, so that the pasting stroke down comes before the guide.
  Stroke(first.Position() + grip, {-4, 5}, 1);
  Stroke({-4, 5}, {-4, 3}, 100);
  EXPECT_FALSE(first.IsShown());
  Stroke(home + grip, {-4, 5});
  EXPECT_NEAR(second.Position().x, level.Child("Slot1").Position().x, 0.01);  // the nearest free slot
}

}  // namespace
