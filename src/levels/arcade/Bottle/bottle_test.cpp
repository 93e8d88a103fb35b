// How often usual swipes make a bottle stand, and when it counts as standing.
#include <numbers>

#include "engine/body.h"
#include "engine/run/frame.h"
#include "levels/toolkit/level_test.h"
#include "play/hand.h"
#include "play/stage.h"
#include "ui/widgets/guide_hand.h"

namespace {

// Plays the two bottle levels with simulated swipes, and takes a bottle's disabled collider as the
// sign that it has counted as standing. Begin starts a level afresh and returns one of its
// bottles; Stands then swipes that bottle and steps the game until the sign appears or time runs
// out. Other tests pose a bottle as a kinematic body, so that its angle, its place and the number
// of frames decide the outcome.
struct BottleTable : InLevel {
  BottleTable() : InLevel("BottleToss") {}

  Ref<Body> Begin(const char* name, const char* bottle) {
    GameController::ResetGameState();
    play::Start(name);
    level = GameController::CurrentGameObj();
    Frames(5);
    return level.Child(bottle).Get<Body>();
  }

  static bool HasCounted(Node bottle) { return !bottle.Get<Collider>()->IsEnabled(); }

  // Swipes the bottle up, evenly like a mouse or with a finger's flick, and returns whether it came to stand.
  bool Stands(Ref<Body> bottle, float grip, float length, bool isFlick) {
    const Vec middle = play::ScreenPointOf(bottle);
    // Grip 0 would be the bottle's own position and 1 is its neck, so 0.3 presses three tenths of
    // the way between them.
    hand.Press(middle + (play::ScreenPointOf(bottle.Child("Neck")) - middle) * grip);
    if (isFlick) hand.Fling({0, length}, 0.25s);
    else hand.MoveTo(hand.Point() + Vec(0, length), 2500), hand.Lift();
    for (int frames = 0; frames < 270 && !HasCounted(bottle); frames++) Frames(1);
    return HasCounted(bottle);
  }

  play::Hand hand{NextFrameOfGame};
};

TEST_F(BottleTable, AtLeastAThirdOfUsualSwipesStandBottleUp) {
  for (auto [name, bottle] : {std::pair("BottleToss", "Lemonade"), {"ThreeBottles", "Luck"}}) {
    int stood = 0;
    for (bool isFlick : {false, true})
      for (float grip : {0.3f, 1.f})
        for (float length : {400, 600, 800}) stood += Stands(Begin(name, bottle), grip, length, isFlick);
    // Two kinds of swipe, two grips and three lengths make 12 tries per level, so 4 is a third.
    // The upper limit fails if every try succeeds, which would leave no challenge.
    EXPECT_GE(stood, 4) << name;
    EXPECT_LT(stood, 12) << name;
  }
}

TEST_F(BottleTable, CopyingGuideGestureStandsBottleUp) {
  for (auto [name, bottle] : {std::pair("BottleToss", "Lemonade"), {"ThreeBottles", "Love"}, {"ThreeBottles", "Sleep"}})
    for (bool isGentle : {false, true}) {  // whether the hand starts and stops gradually
      const Ref<Body> body = Begin(name, bottle);
      const Ref<GuideHand> guide = level.All<GuideHand>().at(0);
      const Vec way = guide.DirectionToWorld(guide->Path()[1] - guide->Path()[0]), from = body.Child("Neck").Position();
      const int steps = int(guide->Time() / 1s * 60);
      Press(from);
      for (int i = 1; i <= steps; i++) {
        const float fraction = float(i) / float(steps);
        // The squared sine starts and stops slowly: after a quarter of the time it has covered
        // about 0.15 of the way, after half the time exactly half.
        Move(from + way * (isGentle ? std::pow(std::sin(fraction * std::numbers::pi_v<float> / 2), 2.f) : fraction));
      }
      Lift();
      EXPECT_TRUE(Soon([=] { return HasCounted(body); }, 5s)) << bottle << " " << isGentle;
    }
}

TEST_F(BottleTable, BottleCountsAfterOneSecondOnBaseOrCap) {
  // Upright is 90 degrees and upside down is 270, so being 1 degree off still counts, while 3
  // degrees off doesn't.
  for (auto [angle, counts] : {std::pair(91, true), {93, false}, {269, true}}) {
    Ref<Body> bottle = Begin("ThreeBottles", "Luck");
    bottle->SetType(BodyType::Kinematic);
    bottle.SetAngles({.z = angle});
    Frames(55);
    EXPECT_FALSE(HasCounted(bottle)) << angle;
    Frames(10);
    EXPECT_EQ(HasCounted(bottle), counts) << angle;
    EXPECT_FALSE(play::IsWon());
  }
}

TEST_F(BottleTable, StandingTimeRestartsWhenBottleLeavesTable) {
  Ref<Body> bottle = Begin("ThreeBottles", "Luck");
  bottle->SetType(BodyType::Kinematic);
  bottle.SetAngles({.z = 91});
  const Vec place = bottle.Position();
  // Each stay lasts 55 frames, just short of the 60 that count. If the lift merely paused the
  // clock, the third stay would reach 60 after 5 frames.
  for (float lift : {0, 3, 0}) {
    bottle.SetPosition(place + Vec(0, lift)), Frames(55);
    EXPECT_FALSE(HasCounted(bottle)) << lift;
  }
}

TEST_F(BottleTable, BottleWedgedBetweenWallAndNeighbourTipsOver) {
  Ref<Body> bottle = Begin("ThreeBottles", "Luck"), neighbour = level.Child("Sleep").Get<Body>();
  constexpr float wall = 4.62, gap = 2.2, table = -5.32;
  neighbour->SetType(BodyType::Kinematic);
  neighbour.SetPosition({wall - gap - 0.7f, table + 1.28f}), neighbour.SetAngles({.z = 90});
  bottle.SetPosition({wall - gap / 2, table + 1.5f}), bottle.SetAngles({.z = 300});
  Frames(60);
  // The remainder measures the angle from the nearest lying position, 0 or 180 degrees: the
  // starting 300 gives -60, and an upright bottle would give 90.
  EXPECT_GT(std::abs(std::remainder(bottle.Angles().z, 180.f)), 30) << "the bottle should still lean";
  Frames(240);
  EXPECT_LT(std::abs(std::remainder(bottle.Angles().z, 180.f)), 30) << "the bottle should lie on its side";
}

TEST_F(BottleTable, BottleStaysOnScreenAfterWildestSwipes) {
  Ref<Body> bottle = Begin("BottleToss", "Lemonade");
  // The level isn't restarted between these swipes, so each one begins wherever the last left the
  // bottle.
  for (Vec way : {Vec(-3000, 3000), Vec(3000, 200), Vec(0, 6000)}) {
    hand.Press(play::ScreenPointOf(bottle));
    hand.Fling(way, 0.5s);
    for (int frames = 0; frames < 90; frames++, Frames(1)) ASSERT_TRUE(Screen().Contains(play::ScreenPointOf(bottle)));
  }
}

}  // namespace
