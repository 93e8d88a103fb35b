#include "levels/care/cat_tools.h"

#include "levels/toolkit/stage_test.h"

namespace {

using CatTools = OnStage;

TEST_F(CatTools, AToolIsTakenInPassingAndASecondFingerChangesNothing) {
  Node towel = Thing("maoJin", {0, 0});
  Ref<CatCleanToolDragScript> hand = stage.Add<CatCleanToolDragScript>();
  hand->SetTouchDownAndTouchUpCallback({}, {owner, [this](Node tool) { told += tool.Name(); }});
  hand->Init();
  Frames(1);
  Press({-3, 0});
  Move({0, 0});
  Press({3, 3}, 1);
  Lift(1);
  Move({1, 1});
  Lift();
  ExpectNear(towel.Position(), {1, 1.5});
  EXPECT_EQ(told, "maoJin");
}

TEST_F(CatTools, OfTheBathToolsOnlyTheShaverHangsHighAboveTheFinger) {
  stage.Add<CatBathToolDragScript>()->Init();
  Frames(1);
  for (auto [name, height] : {std::pair("TiMaoDao", 3.5f), {"HuaSa", 0.5f}, {"maoJin", 0.f}}) {
    Node tool = Thing(name, {0, 0});
    Press({0, 0});
    Lift();
    ExpectNear(tool.Position(), {0, height});
    tool.Hide();
  }
}

}  // namespace
