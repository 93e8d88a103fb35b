// Tests what happens when a knife hits another one.
#include "engine/run/frame.h"
#include "levels/toolkit/level_test.h"
#include "play/hand.h"
#include "play/skill.h"
#include "play/stage.h"

namespace {

// Throws knives at chosen frames and counts those that stick, wait or fly. As the wheel turns
// steadily, the frames between two throws decide the angle between the knives: 30 frames make 45
// degrees. KnifeCircus adds the level with two rounds.
struct KnifeWheel : InLevel {
  explicit KnifeWheel(const char* name = "ThrowKnife") : InLevel(name) {}

  // Throws a knife. `frames` is the time until the next throw; the wheel takes 240 frames for a turn.
  void Throw(int frames) {
    hand.Press(Screen().Centre());
    hand.Lift();
    // Pressing and lifting take a frame each, so Throw(2) allows the next throw at once.
    Frames(frames - 2);
  }

  void ThrowIntoGaps(int knives) {
    for (; knives > 0; knives--) {
      ASSERT_TRUE(Soon([this] { return play::IsClearBelow(level.Child("Wheel")); }));
      // 12 frames are twice the flight time, so the knife has landed before the next gap is
      // sought.
      Throw(12);
    }
  }

  int Stuck() const { return level.Child("Stuck").ChildCount(); }
  int Loose() const {  // number of knives that wait or fly
    auto waits = [](Node node) { return node.IsShown() && node.NameContains("feidao"); };
    return int(std::ranges::count_if(level.Children(), waits)) + level.Child("Flying").ChildCount();
  }

  play::Hand hand{NextFrameOfGame};
};

struct KnifeCircus : KnifeWheel {
  KnifeCircus() : KnifeWheel("ThrowKnife_Diff") {}
  bool IsInStep(int step) const { return level.Child("Fixed").Child(step).IsShown(); }
};

TEST_F(KnifeWheel, StuckKnifeBlocksThrowsForASixthOfASecondPerTurn) {
  constexpr int framesOfFiveSteps = 6;  // five physics steps take as long as six frames
  for (int begun = 0; begun < framesOfFiveSteps; begun++)
    for (auto [frames, stuck] : {std::pair(235, 2), {238, 0}, {239, 0}, {240, 0}, {244, 0}, {247, 2}}) {
      // Starts at a different frame each time, to cover the ways in which frames and physics steps
      // can line up.
      PlayAgain(10 + begun);
      Throw(frames), Throw(40);
      EXPECT_EQ(Stuck(), stuck) << frames << " " << begun;
    }
}

TEST_F(KnifeWheel, HittingAKnifeWithLastThrowReturnsAllSixKnives) {
  // The pauses add up to 240 frames, a full turn, so the sixth knife meets the first.
  for (int frames : {30, 30, 30, 30, 120}) Throw(frames);
  EXPECT_EQ(Stuck(), 5);
  Throw(40);
  EXPECT_EQ(Stuck(), 0);
  EXPECT_EQ(Loose(), 1);
  for (int knives = 0; knives < 6; knives++) Throw(30);
  EXPECT_TRUE(play::IsWon());
}

TEST_F(KnifeWheel, HittingAKnifeAlsoRemovesKnivesInFlight) {
  // The knives start 2 frames apart but fly for 6, so all three are in the air together.
  for (int frames : {2, 2, 40}) Throw(frames);
  EXPECT_EQ(Stuck(), 0);
  EXPECT_EQ(Loose(), 1);
}

TEST_F(KnifeCircus, HittingAKnifeInSecondRoundRestartsFirstRound) {
  ThrowIntoGaps(6);
  // The change of rounds takes two scalings of 0.5s, or 60 frames.
  Frames(70);
  EXPECT_TRUE(IsInStep(1) && !IsInStep(0));
  for (int frames : {2, 40}) Throw(frames);
  EXPECT_TRUE(IsInStep(0) && !IsInStep(1));
  for (int round : {0, 1}) {
    EXPECT_FALSE(play::IsWon()) << round;
    ThrowIntoGaps(6);
    Frames(70);
  }
  EXPECT_TRUE(play::IsWon());
}

}  // namespace
