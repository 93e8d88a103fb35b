#include "levels/care/cat_tools.h"

#include "levels/toolkit/stage_test.h"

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

}  // namespace
