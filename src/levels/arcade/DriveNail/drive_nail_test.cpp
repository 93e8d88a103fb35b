// How far a blow drives the nail, and how the hammer follows a hasty hand.
#include "engine/collider.h"
#include "levels/toolkit/carry/picker.h"
#include "levels/toolkit/level_test.h"

namespace {

struct Workbench : InLevel {
  Workbench() : InLevel("NailHammer") {}
  Node hammer = level.Child("Hammer"), nail = level.Child("Nail");
  // Added to a place meant for the hammer, this gives the place for the finger, as a held hammer
  // hangs above it.
  const Vec grip{0, -Picker::UsualHeight()};

  // Leaves the finger down, so the hammer stays held until the caller lifts it.
  void Carry(std::initializer_list<Vec> way, int frames) {
    Press(hammer.Position() + grip);
    for (Vec place : way) Move(place + grip), Frames(frames);
  }

  float Blow(Vec from) {
    const float before = nail.Position().y;
    Carry({{hammer.Position().x, 3}, {from.x, 3}, from}, 6);
    Lift(), Frames(70);
    return before - nail.Position().y;
  }
};

TEST_F(Workbench, HigherBlowsDriveNailDeeper) {
  // This is 2.2 to the left of x = 0.2, beyond the 1.6 within which the hammer snaps to the nail.
  EXPECT_NEAR(Blow({-2, 6}), 0, 0.001) << "beside the nail";
  // A fall yields 0.06 for each unit, so one of less than 5 units is raised to the minimum of 0.3.
  EXPECT_NEAR(Blow({0.2, 1}), 0.3, 0.001) << "the weakest blow";
  EXPECT_NEAR(Blow({0.2, 6.5}), 0.06 * (6.5 - hammer.Position().y), 0.05);
}

TEST_F(Workbench, HeldHammerFallsWhenLevelIsWon) {
  for (int blows = 0; blows < 12 && !IsWonNow(); blows++) {
    const float before = nail.Position().y;
    // Releases the hammer held since the last round and waits for the blow, so that Carry has it
    // in hand again when the win comes.
    Lift(), Soon([=, this] { return nail.Position().y < before; }, 1s);
    Carry({{0.2, 6}}, 180);  // picks the hammer up again while the sparks still fly
  }
  EXPECT_TRUE(IsWonNow());
  EXPECT_LT(hammer.Position().y, 3);
}

TEST_F(Workbench, TapAnywhereGivesASmallBlow) {
  for (Vec place : {nail.Position(), nail.Position(), hammer.Position(), Vec(2, 3)}) {
    const float before = nail.Position().y;
    Press(place), Frames(4), Lift(), Frames(70);
    EXPECT_GT(before - nail.Position().y, 0.29) << place.x << " " << place.y;
    EXPECT_LT(before - nail.Position().y, 0.5) << place.x << " " << place.y;
  }
}

TEST_F(Workbench, RapidTapsStillDriveNailIn) {
  // Touches are off from a release until the hammer has landed, so some of these quick taps are
  // lost; 60 leave room for that.
  for (int taps = 0; taps < 60 && !IsWonNow(); taps++) Press(nail.Position()), Frames(3), Lift(), Frames(5);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(Workbench, PullingUpFromNailLiftsHammerAboveIt) {
  const float before = nail.Position().y;
  Press(nail.Position());
  for (int frames = 1; frames <= 20; frames++) Move(nail.Position() + Vec(0, 0.3f * float(frames)));
  Lift(), Frames(70);
  // More than the minimum of 0.3, so the height of the pull must have counted.
  EXPECT_GT(before - nail.Position().y, 0.31);
}

TEST_F(Workbench, StrikingGestureDrivesNailOnRelease) {
  for (float aside : {0.f, -1.5f, 0.9f})
    for (float frames : {3, 8, 30}) {  // time for the way up, and the same for the way down
      PlayAgain();
      // The level starts afresh, so the nodes have to be looked up again.
      hammer = level.Child("Hammer"), nail = level.Child("Nail");
      const float before = nail.Position().y;
      Press(hammer.Position() + grip);
      // With 3 frames for each way, the height runs through -0.33, 1.33 and 3, then back down to
      // -2.
      for (float i = 1; i <= 2 * frames; i++)
        Move(Vec(0.2f + aside, 3 - 5 * std::abs(1 - i / frames)) + grip), Frames(1);
      // A held hammer isn't falling, so even a fast downward move must not count as a blow.
      EXPECT_EQ(nail.Position().y, before) << aside << " " << frames;
      Lift(), Frames(70);
      EXPECT_GT(before - nail.Position().y, 0.29) << aside << " " << frames;
    }
}

TEST_F(Workbench, LastBlowStopsNailAtGroundAndWins) {
  for (int blows = 0; blows < 12 && !IsWonNow(); blows++, Frames(60)) Blow({0.2, 6});
  EXPECT_TRUE(IsWonNow());
  const Rect ground = level.Child("Ground").Get<Collider>()->Bounds();
  // The y of the bounds is the lower edge, so this compares the nail's tip with the top of the
  // ground.
  EXPECT_NEAR(nail.Get<Collider>()->Bounds().y, ground.y + ground.height, 0.03);
}

TEST_F(Workbench, HammerFollowsFastFingerButCannotPassBeam) {
  const Vec home = hammer.Position();
  Press(home + grip);
  for (float height : {2, 4, 6, 8}) Move(home + grip + Vec(0, height));
  Frames(3);
  EXPECT_NEAR(hammer.Position().y, home.y + 8, 0.05);
  for (int frames = 0; frames < 20; frames++) Move({home.x + 0.1f * float(frames), -7});
  Lift(), Frames(30);
  EXPECT_GT(hammer.Position().y, home.y - 0.1f);
}

}  // namespace
