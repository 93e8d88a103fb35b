// Hits, and what they take back.
#include "engine/geometry.h"
#include "engine/run/frame.h"
#include "levels/toolkit/level_test.h"
#include "play/hand.h"
#include "play/skill.h"
#include "play/stage.h"

namespace {

struct KnifeWheel : InLevel {
  explicit KnifeWheel(const char* name = "ThrowKnife") : InLevel(name) {}

  // The next tap can come so many frames after this one. A turn takes 240.
  void Throw(int frames) {
    hand.Press(Screen().Centre());
    hand.Lift();
    Frames(frames - 2);
  }

  void ThrowIntoGaps(int knives) {
    for (; knives > 0; knives--) {
      while (!play::IsClearBelow(level.Child("Wheel"))) Frames(1);
      Throw(12);
    }
  }

  void ThrowAt(Node target, int frames) {  // something on the wheel, wherever that goes
    constexpr float flight = 8;
    auto away = [&] { return SignedAngle({0, -1}, target.Position() - level.Child("Wheel").Position()); };
    for (float before = away(), now = 0, ahead = 180; std::abs(ahead) > 1; before = now)
      Frames(1), now = away(), ahead = now + (now - before) * flight;
    Throw(frames);
  }
  Node Knife() const { return level.Child("Stuck").Child(0); }

  int Stuck() const { return level.Child("Stuck").ChildCount(); }
  int Loose() const {  // that wait or fly
    auto waits = [](Node thing) { return thing.IsShown() && thing.NameContains("feidao"); };
    return int(std::ranges::count_if(level.Children(), waits)) + level.Child("Flying").ChildCount();
  }

  play::Hand hand{NextFrameOfGame};
};

struct KnifeCircus : KnifeWheel {
  KnifeCircus() : KnifeWheel("ThrowKnife_Diff") {}
  bool IsInStep(int step) const { return level.Child("Fixed").Child(step).IsShown(); }
};

TEST_F(KnifeWheel, AKnifeIsInTheWayForATenthOfASecondInEachTurnAndOneThatGrazesItSlipsInBeside) {
  for (auto [frames, stuck] : {std::pair(237, 2), {240, 1}, {243, 1}, {247, 2}}) {
    PlayAgain();
    Throw(frames), Throw(40);
    ASSERT_EQ(Stuck(), stuck) << frames;
    if (stuck == 1) continue;
    const Node knives = level.Child("Stuck");
    EXPECT_GT(AngleBetween(knives.Child(0).Angles(), knives.Child(1).Angles()), 7.9) << frames;
  }
}

TEST_F(KnifeWheel, TheFirstHitCostsOnlyItsKnifeAndTheSecondBringsAllSixBack) {
  ThrowIntoGaps(5), ThrowAt(Knife(), 60);
  EXPECT_EQ(Stuck(), 5);
  EXPECT_EQ(Loose(), 1);
  ThrowAt(Knife(), 100);
  EXPECT_EQ(Stuck(), 0);
  EXPECT_EQ(Loose(), 1);
  ThrowIntoGaps(6);
  EXPECT_TRUE(Soon(play::IsWon));
}

TEST_F(KnifeWheel, ATapWhileAKnifeBouncesOffThrowsTheNextIntoAGap) {
  ThrowIntoGaps(3), ThrowAt(Knife(), 20);
  EXPECT_EQ(Stuck(), 3);
  Throw(60);
  EXPECT_EQ(Stuck(), 4);
}

TEST_F(KnifeWheel, NobodyWinsByTheSameBeat) {
  for (int frames : {20, 30, 45, 60}) {
    PlayAgain();
    for (int knives = 0; knives < 6; knives++) Throw(frames);
    Frames(20);
    EXPECT_LT(Stuck(), 6) << frames;
  }
}

TEST_F(KnifeWheel, TheWoodpeckerGetsAnAppleThatIsHit) {
  ThrowAt(level.Child("Apple1"), 60);
  EXPECT_EQ(Stuck(), 1);
  EXPECT_EQ(level.Child("Apples").ChildCount(), 2);
}

TEST_F(KnifeWheel, AHitTakesThoseAlongThatFlyBehindItAndCountsOnce) {
  for (int frames : {2, 2, 60}) Throw(frames);
  EXPECT_EQ(Stuck(), 0);
  EXPECT_EQ(Loose(), 1);
  Throw(242), Throw(80);
  EXPECT_EQ(Stuck(), 0) << "that was the second";
  ThrowIntoGaps(6);
  EXPECT_TRUE(Soon(play::IsWon));
}

TEST_F(KnifeCircus, ALostRoundBeginsAnewAfterAGlanceAtTheOneThatIsWonWhoseStarStays) {
  const Node star = level.Child("Rounds").Child(0).Child("Lit");
  auto hit = [this] { Throw(2), Throw(80); };
  ThrowIntoGaps(6);
  Frames(70);
  EXPECT_TRUE(IsInStep(1) && !IsInStep(0));
  hit();
  EXPECT_TRUE(IsInStep(1));
  hit();
  EXPECT_TRUE(IsInStep(0) && !IsInStep(1) && star.IsShown());
  EXPECT_EQ(Stuck(), 6);
  Frames(90);
  EXPECT_TRUE(IsInStep(1) && !IsInStep(0) && star.IsShown());
  EXPECT_EQ(Stuck(), 0);
  ThrowIntoGaps(6);
  EXPECT_TRUE(Soon(play::IsWon));
}

}  // namespace
