// What the salons do with a tool that is used too early, in the wrong place or in a hurry.
#include "levels/makeup/nails.h"
#include "levels/toolkit/level_test.h"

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

struct SecondSalon : Salon {
  SecondSalon() : Salon("NailSalon1") {}

  void GlueAll() {
    std::vector<Vec> way;
    for (Node nail : level.Child("Nails").Get<Nails>()->All("Clean"))  // anywhere on it will do
      way.push_back(nail.Position() + Vec(0, 0.4f * nail.SpriteSize().y) - Vec(0.06, 1.8));
    Drag("NailGlue", way);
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
  GlueAll();
  for (std::string finger : {"1", "2", "3", "4", "5"}) Drag("Tip" + finger, {At("Nail" + finger + "/Clean")});
  Frames(40);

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

}  // namespace
