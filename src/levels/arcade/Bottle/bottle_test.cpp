// How often a hand's throws stand a bottle up, and what counts as standing.
#include "engine/body.h"
#include "engine/run/frame.h"
#include "levels/toolkit/level_test.h"
#include "play/hand.h"
#include "play/stage.h"

namespace {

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

  // A grip of 1 is at the neck, -0.8 at the foot; a length of 1 reaches the ring.
  bool Stands(Ref<Body> bottle, float grip, float length, Seconds time = 0.2s, float aside = 0) {
    const Vec middle = play::PointOf(bottle);
    hand.Press(middle + (play::PointOf(bottle.Child("Neck")) - middle) * grip);
    Frames(1);
    hand.Fling(Vec(aside, length) * (play::PointOf(level.Child("Ring")).y - hand.Point().y), time);
    for (int frames = 0; frames < 270 && !HasCounted(bottle); frames++) Frames(1);
    return HasCounted(bottle);
  }

  play::Hand hand{NextFrameOfGame};
};

TEST_F(BottleTable, APullUpToTheRingStandsItUpHoweverFastAndWhereverItIsHeld) {
  int thrown = 0, stood = 0;
  for (auto [name, bottle] : {std::pair("BottleToss", "Lemonade"),
                              {"ThreeBottles", "Love"},
                              {"ThreeBottles", "Luck"},
                              {"ThreeBottles", "Sleep"}})
    for (float grip : {-0.8f, 0.f, 1.f})
      for (Seconds time : {0.07s, 0.2s, 0.4s})
        for (float length : {0.85f, 1.f, 1.15f}) thrown++, stood += Stands(Begin(name, bottle), grip, length, time);
  EXPECT_GE(float(stood), 0.95f * float(thrown));
}

TEST_F(BottleTable, ATimidPullFlopsBack) { EXPECT_FALSE(Stands(Begin("BottleToss", "Lemonade"), 1, 0.3)); }

TEST_F(BottleTable, AWildPullTumblesItOverUntilTheHandHasLearnt) {
  Ref<Body> bottle = Begin("BottleToss", "Lemonade");
  EXPECT_FALSE(Stands(bottle, 0, 2));
  int more = 1;
  while (!Stands(bottle, 0, 2) && more < 10) more++;
  EXPECT_LE(more, 4);
}

TEST_F(BottleTable, OneThatFliesMissesOneThatStandsAndLandsBesideIt) {
  Ref<Body> bottle = Begin("ThreeBottles", "Luck"), other = level.Child("Sleep").Get<Body>();
  ASSERT_TRUE(Stands(other, 0, 1));
  const Vec place = other.Position();
  EXPECT_TRUE(Stands(bottle, 0, 1, 0.2s, 0.8));
  EXPECT_EQ(other.Position(), place);
  EXPECT_GT(std::abs(bottle.Position().x - place.x), 1.4);
}

TEST_F(BottleTable, OneThatLiesInAnothersPlaceSlidesOutOfIt) {
  Ref<Body> bottle = Begin("ThreeBottles", "Luck"), other = level.Child("Sleep").Get<Body>();
  bottle.SetPosition({.x = other.Position().x - 1});
  Frames(120);
  EXPECT_GT(std::abs(bottle.Position().x - other.Position().x), 2.5);
}

TEST_F(BottleTable, ItCountsAfterASecondOnItsFootOrItsCap) {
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

TEST_F(BottleTable, TheWildestSwipesKeepItInTheRoom) {
  Ref<Body> bottle = Begin("BottleToss", "Lemonade");
  for (Vec way : {Vec(-3000, 3000), Vec(3000, 200), Vec(0, 6000)}) {
    hand.Press(play::PointOf(bottle));
    hand.Fling(way, 0.5s);
    for (int frames = 0; frames < 90; frames++, Frames(1)) ASSERT_TRUE(Screen().Contains(play::PointOf(bottle)));
  }
}

}  // namespace
