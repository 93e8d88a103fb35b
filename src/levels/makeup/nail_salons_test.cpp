// Tests tools that are used too early, in the wrong place or in a hurry.
#include "levels/makeup/nails.h"
#include "levels/toolkit/level_test.h"
#include "ui/widgets/guide_hand.h"

namespace {

struct Salon : InLevel {
  using InLevel::InLevel;
  // Reads the position at the time of the call, so a test must save a tool's home before dragging
  // it.
  Vec At(const std::string& name) const { return level.Child(name).Position(); }
  bool IsSeen(const std::string& name) const { return level.Child(name).IsShown(); }

  // Waits 45 frames after lifting, so that a snap or a flight home can end before the test looks
  // at positions.
  void Drag(const std::string& name, const std::vector<Vec>& way) {
    Press(At(name)), Frames(15);
    for (Vec point : way) Move(point), Move(point);
    Lift(), Frames(45);
  }
};

struct FirstSalon : Salon {
  FirstSalon() : Salon("NailSalon") {}
};

TEST_F(FirstSalon, OnlyCurrentToolStaysWhereItIsDropped) {
  const Vec home = At("NailClipper");
  Drag("CottonPad", {{-1, 2}});
  EXPECT_FALSE(IsSeen("Wrong"));
  // The finger lifts at y = 2, so a pad that flew home would fail here.
  EXPECT_GT(At("CottonPad").y, 1.9);

  Drag("NailClipper", {At("Nail3/Long")});
  EXPECT_TRUE(IsSeen("Wrong"));
  EXPECT_TRUE(IsSeen("Nail3/Long"));
  ExpectNear(At("NailClipper"), home);
}

TEST_F(FirstSalon, OneStrokeTreatsAllNailsWithoutDroppingTool) {
  const std::vector<Node> nails = level.Child("Nails").Children();
  std::vector<Vec> way;
  for (Node nail : nails) {  // held tools are a little above the finger
    // Each stretch starts where the last one ended, which keeps the finger on one unbroken path
    // across the nails.
    const Vec from = way.empty() ? nail.Position() : way.back(), to = nail.Child("Long").Position() - Vec(0, 0.35);
    for (int step = 1; step <= 10; step++) way.push_back(from + (to - from) * (0.1f * float(step)));
  }
  for (auto [tool, layer] : {std::pair("CottonPad", "Dirt"), {"NailClipper", "Long"}, {"NailFile", "Cut"}}) {
    Drag(tool, way), Frames(60);
    for (Node nail : nails) {
      const Node done = nail.Child(layer);
      const Ref<CoverageLayer> rubbed = done.Get<CoverageLayer>();
      // A layer passes if it is hidden or rubbed down to 0. One without a CoverageLayer has to be
      // hidden.
      EXPECT_TRUE(!done.IsShown() || (rubbed && rubbed->AlphaRatio() == 0)) << tool << " on " << nail.Name();
    }
  }
  EXPECT_FALSE(IsSeen("Wrong"));
}

TEST_F(FirstSalon, NoGuideHandIsShownInMakeUpLevels) {
  for (const char* id : {"NailSalon", "NailSalon1", "FixEyeshadowPalette", "FixEyeshadowPaletteCatByStep"}) {
    Enter("CalmoGame", id), Frames(420);
    EXPECT_TRUE(Scene().All<GuideHand>().empty()) << id;
  }
}

struct SecondSalon : Salon {
  SecondSalon() : Salon("NailSalon1") {}

  void GlueAll() {
    std::vector<Vec> way;
    // Aims 0.4 of the nail's height above its centre, then shifts the finger by (-0.06, -1.8). For
    // a nail at (0, 0) with height 1, the finger goes to (-0.06, -1.4). CheckGlue accepts up to
    // 0.75 of the height from the centre.
    for (Node nail : level.Child("Nails").Get<Nails>()->All("Clean"))  // glue works anywhere on a nail
      way.push_back(nail.Position() + Vec(0, 0.4f * nail.SpriteSize().y) - Vec(0.06, 1.8));
    Drag("NailGlue", way);
  }
  void PutTipsOn() {
    GlueAll();
    for (std::string finger : {"1", "2", "3", "4", "5"}) Drag("Tip" + finger, {At("Nail" + finger + "/Clean")});
    Frames(40);
  }
};

TEST_F(SecondSalon, RestingThumbOnNailGluesNothing) {
  // Finger 1 rests on the nail while the default finger moves the glue only 0.5 down, so a drop
  // could only come from the wrong finger's position.
  Press(At("Nail1/Clean"), 1), Frames(60);
  Press(At("NailGlue")), Move(At("NailGlue") + Vec(0, -0.5));
  EXPECT_FALSE(IsSeen("Nail1/Glue"));
}

TEST_F(SecondSalon, NailTipFitsOnlyItsOwnFinger) {
  // `lift` is taken off the finger's goal so that the tip itself lands on nail 4. It is then
  // refused for being the wrong finger's, not for missing.
  const Vec home = At("Tip2"), lift(0, 0.5);
  GlueAll();
  Drag("Tip2", {At("Nail4/Clean") - lift});
  ExpectNear(At("Tip2"), home);
  EXPECT_FALSE(IsSeen("Nail4/White") || IsSeen("Wrong"));

  Press(home - Vec(0, 0.9)), Flick(At("Nail2/Clean")), Frames(45);
  EXPECT_TRUE(IsSeen("Nail2/White"));
}

TEST_F(SecondSalon, TappedBrushReturnsToBottleUnlessItIsItsTurn) {
  PutTipsOn();

  // `rise` is how far above its home the brush ends: 0 for the gold one, which flies back, and 2
  // for the red one, whose turn it is. The second tap must not raise it to 4.
  for (auto [brush, rise] : {std::pair("GoldBrush", 0), std::pair("RedBrush", 2)}) {
    const Vec home = At(brush);
    for (int taps = 0; taps < 2; taps++) Press(At(brush)), Frames(3), Lift(), Frames(45);
    ExpectNear(At(brush), home + Vec(0, rise));
  }
}

TEST_F(SecondSalon, BrushTakenJustBeforeItsTurnFollowsFinger) {
  auto areRed = [this] {
    return std::ranges::all_of(level.Child("Nails").Get<Nails>()->All("Red"),
                               [](Node nail) { return nail.Get<CoverageLayer>()->AlphaRatio() >= 0.97f; });
  };
  PutTipsOn();
  Press(At("RedBrush")), Frames(15);
  // Sweeps rows 0.5 apart from x = -5 to 5, and stops moving as soon as all nails are red, so that
  // the lift follows soon after the step is done.
  for (float y = -1; y < 9; y += 0.5f)
    for (int step = -10; step <= 10 && !areRed(); step++) Move({float(step) * 0.5f, y});
  Lift(), Frames(24);  // the red brush is still on its way back
  const Vec grip = At("GoldBrush");
  Press(grip), Frames(2);
  // Moves in 15 equal parts from the grip to (0, 2). The brush hangs 2 higher, hence the expected
  // (0, 4).
  for (int step = 1; step <= 15; step++) Move(grip + (Vec(0, 2) - grip) * (float(step) / 15));
  Frames(30);
  ExpectNear(At("GoldBrush"), {0, 4});  // the brush hangs above the finger
}

}  // namespace
