// What the salons do with a tool that is used too early, in the wrong place or in a hurry.
#include "engine/particles.h"
#include "levels/makeup/nails.h"
#include "levels/toolkit/level_test.h"
#include "ui/widgets/guide_hand.h"

namespace {

struct Salon : InLevel {
  using InLevel::InLevel;
  Vec At(const std::string& name) const { return level.Child(name).Position(); }
  bool IsSeen(const std::string& name) const { return level.Child(name).IsShown(); }

  void Drag(const std::string& name, const std::vector<Vec>& way) {
    Press(At(name)), Frames(15);
    for (Vec point : way) Move(point), Move(point);
    Lift(), Frames(45);
  }
};

struct FirstSalon : Salon {
  FirstSalon() : Salon("NailSalon") {}
};

TEST_F(FirstSalon, OnlyTheToolOfTheStepStaysWhereItIsLetGo) {
  const Vec home = At("NailClipper");
  Drag("CottonPad", {{-1, 2}});
  EXPECT_FALSE(IsSeen("Wrong"));
  EXPECT_GT(At("CottonPad").y, 1.9);

  Drag("NailClipper", {At("Nail3/Long")});
  EXPECT_TRUE(IsSeen("Wrong"));
  EXPECT_TRUE(IsSeen("Nail3/Long"));
  ExpectNear(At("NailClipper"), home);
}

TEST_F(FirstSalon, OneStrokeOverTheHandDoesAllNailsAndTheToolStaysInIt) {
  const std::vector<Node> nails = level.Child("Nails").Children();
  std::vector<Vec> way;
  for (Node nail : nails) {  // the finger is a little below what it carries
    const Vec from = way.empty() ? nail.Position() : way.back(), to = nail.Child("Long").Position() - Vec(0, 0.35);
    for (int step = 1; step <= 10; step++) way.push_back(from + (to - from) * (0.1f * float(step)));
  }
  for (auto [tool, layer] : {std::pair("CottonPad", "Dirt"), {"NailClipper", "Long"}, {"NailFile", "Cut"}}) {
    Drag(tool, way), Frames(60);
    for (Node nail : nails) {
      const Node done = nail.Child(layer);
      const Ref<CoverageLayer> rubbed = done.Get<CoverageLayer>();
      EXPECT_TRUE(!done.IsShown() || (rubbed && rubbed->AlphaRatio() == 0)) << tool << " on " << nail.Name();
    }
  }
  EXPECT_FALSE(IsSeen("Wrong"));
}

struct SecondSalon : Salon {
  SecondSalon() : Salon("NailSalon1") {}

  void GlueAll() {
    std::vector<Vec> way;
    for (Node nail : level.Child("Nails").Get<Nails>()->All("Clean"))  // anywhere on it will do
      way.push_back(nail.Position() + Vec(0, 0.4f * nail.SpriteSize().y) - Vec(0.06, 1.8));
    Drag("NailGlue", way);
  }

  void GoOnToPolishes() {
    GlueAll();
    for (std::string finger : {"1", "2", "3", "4", "5"}) Drag("Tip" + finger, {At("Nail" + finger + "/Clean")});
    Frames(40);
  }

  void Paint(const std::string& brush, const std::string& layer) {
    const Node nail = level.Child(layer);
    Press(At(brush)), Frames(15);
    for (int strokes = 0; strokes < 20; strokes++)
      Move(nail.Position() + Vec(0.2, 0.8 * (strokes % 2) + 0.5)), Frames(2);
    Lift(), Frames(45);
  }
};

TEST_F(SecondSalon, ATipFitsOnlyItsOwnFinger) {
  const Vec home = At("Tip2"), lift(0, 0.5);
  GlueAll();
  Drag("Tip2", {At("Nail4/Clean") - lift});
  ExpectNear(At("Tip2"), home);
  EXPECT_FALSE(IsSeen("Nail4/White") || IsSeen("Wrong"));

  Drag("Tip2", {At("Nail2/Clean") - lift});
  EXPECT_TRUE(IsSeen("Nail2/White"));
}

TEST_F(SecondSalon, ATipHoldsAsSoonAsItsOwnFingerHasGlue) {
  Drag("NailGlue", {At("Nail3/Clean") - Vec(0.06, 1.8)});
  Drag("Tip3", {At("Nail3/Clean")});
  EXPECT_TRUE(IsSeen("Nail3/White"));
  EXPECT_FALSE(IsSeen("Wrong"));
  Drag("Tip2", {At("Nail2/Clean")});
  EXPECT_FALSE(IsSeen("Nail2/White"));
  EXPECT_TRUE(IsSeen("Wrong"));

  GlueAll();
  EXPECT_TRUE(IsSeen("Nail3/White"));
}

TEST_F(SecondSalon, AnyBrushMayComeFirstAndIsCalledByItsBottle) {
  GoOnToPolishes();
  for (std::string polish : {"Gold", "Red"}) {
    const Vec risen = At(polish + "Brush") + Vec(0, 2);
    for (int taps = 0; taps < 2; taps++) Press(At(polish + "Brush")), Frames(3), Lift(), Frames(45);
    ExpectNear(At(polish + "Brush"), risen);
    Drag(polish + "Brush", {{0, 3}});
    EXPECT_FALSE(IsSeen("Wrong"));

    for (std::string finger : {"1", "2", "3"}) {
      const Node nail = level.Child("Nail" + finger + "/" + polish);
      Press(nail.Position());
      for (int strokes = 0; strokes < 20; strokes++)
        Move(nail.Position() + Vec(0.2, 0.8 * (strokes % 2) - 0.4)), Frames(2);
      Lift();
      EXPECT_GT(nail.Get<CoverageLayer>()->AlphaRatio(), 0.5) << "it has to come to finger " << finger;
    }
    Press(At(polish + "Bottle")), Frames(45), Lift();
    ExpectNear(At(polish + "Brush"), risen);
  }
}

TEST_F(SecondSalon, OneBrushBeckonsAtATimeBecauseEveryNailNeedsAllCoats) {
  GoOnToPolishes();
  auto expectOnlyRedToBeckon = [this] {
    Frames(30);
    const std::vector<Ref<Particles>> sparks = Scene().All<Particles>();
    ASSERT_EQ(sparks.size(), 1u);
    EXPECT_LT(Length(sparks[0].Position() - level.Child("RedBrush").Bounds().Centre()), 0.3f);
  };
  expectOnlyRedToBeckon();
  Paint("RedBrush", "Nail1/Red"), Paint("GoldBrush", "Nail2/Gold");
  ASSERT_GT(level.Child("Nail1/Red").Get<CoverageLayer>()->AlphaRatio(), 0.9);
  ASSERT_GT(level.Child("Nail2/Gold").Get<CoverageLayer>()->AlphaRatio(), 0.5);
  expectOnlyRedToBeckon();

  Frames(330);
  const std::vector<Ref<GuideHand>> hands = Scene().All<GuideHand>();
  ASSERT_EQ(hands.size(), 1u);
  const Rect red = level.Child("RedBrush").Get<Collider>()->Bounds();
  EXPECT_TRUE(red.Contains(hands[0].Position()));
  const Vec end = hands[0].ToWorld(hands[0]->Way().back());
  EXPECT_LT(Length(end + Vec(0, 0.6) - At("Nail2/Red")), 1)
      << "the thumb is done, and the bristles are above the finger";
}

TEST_F(SecondSalon, AFingerTakesTheBrushThatItIsOnAndNotItsNeighbour) {
  GoOnToPolishes();
  Drag("RedBrush", {At("GoldBrush") + Vec(-0.8, 0)});
  const Vec gold = At("GoldBrush"), red = At("RedBrush"), away(-1.5, 3);
  const Vec handle = level.Child("RedBrush").Bounds().Centre();
  Press(handle), Move(handle + away), Lift(), Frames(45);
  ExpectNear(At("GoldBrush"), gold);
  EXPECT_LT(Length(At("RedBrush") - red - away), 1);
}

TEST_F(SecondSalon, ABrushLeftOutGoesBackWhenAnotherIsTaken) {
  GoOnToPolishes();
  const Vec inBottle = At("GoldBrush");
  Drag("GoldBrush", {{2, 0}});
  EXPECT_GT(Length(At("GoldBrush") - inBottle), 1);
  Press(At("RedBrush")), Frames(45);
  ExpectNear(At("GoldBrush"), inBottle);
  Lift();
}

TEST_F(SecondSalon, WhatPaintsIsSeenAboveTheFinger) {
  GoOnToPolishes();
  const Vec finger(1, 2);
  Press(At("RedBrush"));
  for (int steps = 0; steps < 30; steps++) Move(finger + Vec(0.02 * (steps % 2), 0)), Frames(1);
  EXPECT_LT(Length(At("RedBrush/Bristles") - finger - Vec(0, 0.6)), 0.1);
  Lift();
}

}  // namespace
