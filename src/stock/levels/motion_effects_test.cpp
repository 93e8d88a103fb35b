// Tests the components that animate decorations.
#include "engine/assets/scene.h"
#include "engine/body.h"
#include "engine/line.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct MotionEffects : OnStage {
  Node node = stage.Create("Thing");
  MotionEffects() { node.SetPosition({1, 9}); }
  void Give(std::string_view component, const Json& settings = {}) {
    inside::Object::Make(*inside::Object::Of(node), {inside::ComponentType(component), &settings});
  }
};

TEST_F(MotionEffects, SpraysTwentyPiecesOnlyBelowACertainHeight) {
  node.Create("Piece").Hide();
  Give("ParObjCloneScript");
  Frames(60);
  EXPECT_EQ(node.ChildCount(), 1);
  node.SetPosition({.y = 8});
  Frames(2);
  EXPECT_EQ(node.ChildCount(), 2);
  Frames(600);
  EXPECT_EQ(node.ChildCount(), 21);
  EXPECT_EQ(node.Child(1).Position().x, 1);
  EXPECT_LT(node.Child(1).Position().y, node.Child(20).Position().y);
}

TEST_F(MotionEffects, FallsOnlyBelowACertainHeight) {
  Give("InitialParameter");
  Frames(60);
  EXPECT_EQ(node.Position().y, 9);
  node.SetPosition({.y = 8});
  Frames(60);
  EXPECT_NEAR(node.Position().y, 8 - 9.81f * 0.4f / 2, 0.15f);
}

TEST_F(MotionEffects, RotatesOnceAfterADelay) {
  Give("RotatePar");
  Frames(55);
  EXPECT_EQ(node.Angles().z, 0);
  Frames(20);
  EXPECT_GT(std::abs(node.Angles().z), 30);
  Frames(30);
  EXPECT_NEAR(std::remainder(node.Angles().z, 360), 0, 0.01);
}

TEST_F(MotionEffects, DashedLineConnectsTwoNodes) {
  stage.Create("Kite").SetPosition({3, 4});
  stage.Create("Hand");
  Json settings;
  settings["startPoint"] = "Hand";
  settings["endPoint"] = "Kite";
  Give("DashedLineRenderer", settings);
  Frames(1);
  EXPECT_NEAR(node.Get<Line>()->Length(), 5, 0.01);
}

}  // namespace
