#include "levels/care/cat_tools.h"

#include "levels/toolkit/level_test.h"

namespace {

using CatTools = OnStage;

TEST_F(CatTools, FingerPicksUpToolInPassingAndSecondFingerIsIgnored) {
  Node towel = AddNode("maoJin", {0, 0});
  Ref<CatCleanToolDragScript> hand = stage.Add<CatCleanToolDragScript>();
  hand->SetTouchDownAndTouchUpCallback({}, {owner, [this](Node tool) { recorded += tool.Name(); }});
  hand->Init();
  Frames(1);
  Press({-3, 0});
  Move({0, 0});
  Press({3, 3}, 1);
  Lift(1);
  Move({1, 1});
  Lift();
  ExpectNear(towel.Position(), {1, 1.5});
  EXPECT_EQ(recorded, "maoJin");
}

struct DirtyCat : InLevel {
  DirtyCat() : InLevel("CatBrushTeeth") {}
};

TEST_F(DirtyCat, NextToolGetsNoCrossWhileLastOneFliesBack) {
  const Node floss = level.Child("yaXian"), toothbrush = level.Child("yaShua"), tick = level.Child("Right");
  const Vec home = floss.Position();
  Press(home);
  for (Node residue : level.Child("Residues").Children())
    for (int step = -5; step <= 5 && !tick.IsShown(); step++) Move(residue.Position() + Vec(0, 0.2f * float(step)));
  Lift(), Press(toothbrush.Position()), Move({0, -5}), Lift();
  EXPECT_GT(Length(floss.Position() - home), 1);
  EXPECT_FALSE(level.Child("Wrong").IsShown());
}

}  // namespace
