// Tools with preset settings, driven by callbacks.
#include "levels/toolkit/stage_test.h"
#include "stock/levels/called_tools.h"

namespace {

struct ToolPresets : OnStage {};

TEST_F(ToolPresets, FreeToolFliesInAndFollowsAnyFingerAtOnce) {
  auto tool = AddNode("Tool", {}).Add<ToolNoTargetDragScript>();
  tool->away = {8, -5};
  tool->rest = {1, -5};
  tool->SetTouchDownAndTouchUpCallback(Tell("down "), Tell("up "));
  tool->Init(Tell("entered "));
  ExpectNear(tool.Position(), {8, -5});
  Press(Vec());
  Frames(31);
  ExpectNear(tool.Position(), {1, -5});
  Lift();
  EXPECT_EQ(recorded, "entered ");  // the finger went down before the tool was ready

  Press(Vec());
  Vec before = tool.Position();
  Move(Pixels(100, 40));
  ExpectNear(tool.Position() - before, Pixels(125, 50));  // the tool follows in the same frame
  Press(Vec(), 1);
  Move({-3, -3}, 1);
  ExpectNear(tool.Position() - before, Pixels(125, 50));
  Move(Pixels(5000, 40));
  EXPECT_NEAR(MainCamera()->ToScreen(tool.Position()).x, Screen().width, 0.1f);
  Lift();
  EXPECT_EQ(recorded, "entered down up ");
}

TEST_F(ToolPresets, FreeToolReportsVerticalMovementUntilItLeaves) {
  auto brush = AddNode("Tool", {}).Add<CalledTool>();
  brush->away = {0, -8};
  Callback<float> up(owner, [this](float pixels) { recorded += "up" + std::to_string(std::lround(pixels)); });
  brush->SetTouchMoveCallback(up, {}, Tell(" stays"));
  brush->SetTouchDownAndTouchUpCallback(Tell(" down "), nullptr);
  brush->Init({}, false);
  Frames(1);
  Press(Vec()), Move(Pixels(0, 40)), Move(Pixels(20, 40)), Move(Pixels(20, 20)), Lift();
  EXPECT_EQ(std::exchange(recorded, ""), " down up50 stays");
  brush->ToolMoveOutAnimation(Tell("away"));
  Press(Vec()), Move({3, 3}), Frames(31);
  ExpectNear(brush.Position(), {0, -8});
  EXPECT_EQ(recorded, " down away");
  Lift(), brush->ToolMoveInAnimation(Tell(" back")), Frames(31);
  ExpectNear(brush.Position(), {0, 0});
  EXPECT_EQ(recorded, " down away back");
}

TEST_F(ToolPresets, ToolLeansTowardsScreenEdge) {
  auto tool = AddNode("Tool", {}).Add<ToolNoTargetDragScript>();
  tool->leans = true;
  tool->Init({}, false);
  Frames(1);
  EXPECT_NEAR(tool.LocalAngles().z, 0, 0.1);
  Press(Vec());
  Move(Pixels(5000, 0));
  Frames(60);  // until it has stopped swinging
  EXPECT_NEAR(tool.LocalAngles().z, 20, 0.2);
  Lift();
  tool->ToolMoveOutAnimation();
  Frames(90);
  EXPECT_NEAR(tool.LocalAngles().z, 20, 0.2) << "the tool should keep its tilt while leaving";
}

TEST_F(ToolPresets, FingerPicksUpTopmostOfTwoTools) {
  auto lower = AddNode("Tool", {}).Add<SingleToolNoTargetDragScript>(),
       upper = AddNode("Tool", {0.3, 0}).Add<SingleToolNoTargetDragScript>();
  lower->Init(nullptr, false);
  upper->Init(nullptr, false);
  Frames(1);
  Press({3, 3});
  EXPECT_FALSE(lower->IsHeld() || upper->IsHeld());
  Lift();
  Press({0.1, 0});
  EXPECT_TRUE(upper->IsHeld());  // the upper tool, although both nodes have the same name
  EXPECT_FALSE(lower->IsHeld());
  upper->Release();
  EXPECT_FALSE(upper->IsHeld());
}

}  // namespace
