// Tests the components that animate decorations.
#include "engine/assets/scene.h"
#include "engine/body.h"
#include "engine/line.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct MotionEffects : OnStage {
  Node thing = stage.Create("Thing");
  MotionEffects() { thing.SetPosition({1, 9}); }
  void Give(std::string_view component, const Json& settings = {}) {
    inside::Object::Make(*inside::Object::Of(thing), {inside::ComponentType(component), &settings});
  }
};

TEST_F(MotionEffects, SpraysTwentyPiecesOnceItIsLowEnough) {
  thing.Create("Piece").Hide();
  Give("ParObjCloneScript");
  Frames(60);
  EXPECT_EQ(thing.ChildCount(), 1);
  thing.SetPosition({.y = 8});
  Frames(2);
  EXPECT_EQ(thing.ChildCount(), 2);
  Frames(600);
  EXPECT_EQ(thing.ChildCount(), 21);
  EXPECT_EQ(thing.Child(1).Position().x, 1);
  EXPECT_LT(thing.Child(1).Position().y, thing.Child(20).Position().y);
}

TEST_F(MotionEffects, FloatsUntilItIsLowEnough) {
  Give("InitialParameter");
  Frames(60);
  EXPECT_EQ(thing.Position().y, 9);
  thing.SetPosition({.y = 8});
  Frames(60);
  EXPECT_NEAR(thing.Position().y, 8 - 9.81f * 0.4f / 2, 0.15f);
}

TEST_F(MotionEffects, TurnsAroundOnceAfterAWhile) {
  Give("RotatePar");
  Frames(55);
  EXPECT_EQ(thing.Angles().z, 0);
  Frames(20);
  EXPECT_GT(std::abs(thing.Angles().z), 30);
  Frames(30);
  EXPECT_NEAR(std::remainder(thing.Angles().z, 360), 0, 0.01);
}

TEST_F(MotionEffects, ALineLeadsFromOneThingToAnother) {
  stage.Create("Kite").SetPosition({3, 4});
  stage.Create("Hand");
  Json settings;
  settings["startPoint"] = "Hand";
  settings["endPoint"] = "Kite";
  Give("DashedLineRenderer", settings);
  Frames(1);
  EXPECT_NEAR(thing.Get<Line>()->Length(), 5, 0.01);
}

}  // namespace
