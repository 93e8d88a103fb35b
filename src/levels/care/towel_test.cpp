// Tests that a towel wipes and counts the drops that it touches.
#include "levels/toolkit/stage_test.h"
#include "stock/levels/called_tools.h"

namespace {

struct Towel : OnStage {};

TEST_F(Towel, WipesEachSpotOnceAndNothingElse) {
  AddNode("Bottle", {-2, 0});
  auto towel = AddNode("Tool", {0, -3}).Add<CalledTowel>();
  for (float x : {1.0f, 2.0f, 3.0f}) towel->spots.push_back(AddNode("Spot", {x, 0}));
  towel->Init(Tell("dry "), nullptr, false);
  Frames(2);
  for (Vec place : {Vec(-2, 0), Vec(1, 0), Vec(2, 0), Vec(1, 0), Vec(3, 0), Vec(2, 0)}) {
    towel.SetPosition(place);
    Frames(3);
  }
  EXPECT_EQ(towel->currentCount, 3);
  EXPECT_EQ(recorded, "dry ");
}

TEST_F(Towel, TowelCanBeDisabledAsSoonAsItArrives) {
  auto towel = AddNode("Tool", {0, -3}).Add<CalledTowel>();
  towel->Init(nullptr, {owner, [towel] { towel->DisableTouch(); }}, false);
  Frames(1);
  Press({0, 0}), Move({1, 1});
  ExpectNear(towel.Position(), {0, -3});
}

}  // namespace
