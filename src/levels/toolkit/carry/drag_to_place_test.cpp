// How tools find their place by themselves.
#include "levels/toolkit/carry/drag_to_place.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct DragToPlace : OnStage {};

TEST_F(DragToPlace, SlidesToPlacesOneAfterAnotherUnderOneFinger) {
  auto tool = Thing("Tool", {}).Add<ToolDragScript>();
  tool->toolTargetPositions = {{1, 0}, {1.1, 0}, {3, 0}};
  tool->GetFinishedIndex({owner, [this, tool](int index) {
                            told += std::to_string(index) + " ";
                            tool->Load();
                          }});
  tool->Init(nullptr, nullptr, nullptr, false);
  tool.SetPosition({0, 0});
  Frames(1);
  Vec finger = Vec();
  Press(finger);
  for (int i = 0; i < 200 && !told.ends_with("2 "); i++) Move(finger += Pixels(4, 0));
  EXPECT_EQ(told, "0 1 2 ");
}

TEST_F(DragToPlace, ThingsFindTheirPlaceWhereTheyAreLetGo) {
  auto toy = Thing("Tool", {-2, 0}).Add<SingleToolDragScript>();
  toy->CheckAfterUp = true;
  toy->toolMoveXSpeed = 1;
  toy->toolTargetPosition = {0, 1};
  toy->minDistance = 1;
  toy->Init(nullptr, nullptr, nullptr, false);
  toy->moveToTargetPositionCallback = Tell("there ");
  Frames(1);
  Press({-2, 0});
  Move({0, 1});
  Move({2, 3});
  Frames(40);
  ExpectNear(toy.Position(), {2, 3});  // it only passed by
  Lift();
  EXPECT_FALSE(toy->isMoveToTarget);
  Press({2, 3});
  Move({0.3, 1.3});
  Lift();
  EXPECT_TRUE(toy->isMoveToTarget);
  Frames(31);
  ExpectNear(toy.Position(), {0, 1});
  EXPECT_EQ(told, "there ");
}

TEST_F(DragToPlace, ArrivesOnceAndCanStillBeTouched) {
  auto lamp = Thing("Tool", {-2, 0}).Add<SingleToolDragScript>();
  lamp->CheckAfterUp = lamp->canTouchAfterTarget = true;
  lamp->toolTargetPosition = {0, 1};
  lamp->Init(Tell("there "), nullptr, nullptr, false);
  lamp->SetTouchDownAndTouchUpCallback(Tell("down "), nullptr);
  Frames(1);
  Press({-2, 0});
  Move({-0.4, 1});  // a little faster than the finger
  Lift();
  Frames(31);
  for (int i = 0; i < 2; i++) Press({0, 1}), Move({3, 3}), Lift();
  Frames(31);
  ExpectNear(lamp.Position(), {0, 1});
  EXPECT_EQ(told, "down there down down ");
}

TEST_F(DragToPlace, AnywhereInARectangleIsNearEnough) {
  auto jar = Thing("Tool", {0, -4}).Add<ToolDragScript>();
  jar->rectList = {{-2, 3}, {2, 3}, {2, 1}, {-2, 1}};
  jar->toolTargetPosition = {0, 5};
  jar->NoCheck = true;
  jar->Init(Tell("there "), Tell("nearly "), nullptr, false);
  Frames(1);
  Press({0, -4}), Move({0, 2});
  EXPECT_EQ(told, "");
  jar->NoCheck = false;
  Move({0, 0.9}), Move({0, 1.1});
  EXPECT_EQ(told, "nearly ");
  Frames(31);
  ExpectNear(jar.Position(), {0, 5});
  EXPECT_EQ(told, "nearly there ");
}

TEST_F(DragToPlace, ThingsPassByAPlaceThatIsTakenAndTurnAsTheNextOneWants) {
  auto star = Thing("Tool", {0, -2}).Add<SingleToolDragScript>();
  star->toolTargetPositions = {{0, 0}, {0, 2}};
  star->toolTargetRotations = {{}, {0, 0, 90}};
  star->UpdateToolMovedListFinished(0);
  star->Init(nullptr, nullptr, nullptr, false);
  Frames(1);
  Press({0, -2}), Move({0, 0});
  EXPECT_FALSE(star->isMoveToTarget);
  Move({0, 1.9}), Frames(31);
  ExpectNear(star.Position(), {0, 2});
  EXPECT_NEAR(star.Angles().z, 90, 0.01);
}

TEST_F(DragToPlace, InItsTurnOnlyTheLevelSaysWhereItGoes) {
  Ref<Tool> swab = Thing("Swab", {-2.5, 0}).Add<ToolDragScript>().Get<Tool>();
  Sequence bringing = swab->BringTo({2.5, 0});
  Frames(1);
  Press({0, 0}), Move({2, 0}), Move({4, 0});  // over the middle, where it would go by itself
  Frames(31);
  EXPECT_FALSE(bringing.IsRunning());
  ExpectNear(swab.Position(), {2.5, 0});
}

TEST_F(DragToPlace, StaysUnderTheFingerWhereThatTookIt) {
  auto film = Thing("Tool", {0, -4}).Add<DragScript>();
  film->targetPosition = {0, 4};
  film->Init(Tell("there "), Tell("nearly "), nullptr, false);
  Frames(1);
  Press({1, -3});
  Move({2, -2});
  ExpectNear(film.Position(), {1, -3});
  Move({1.1, 4.9});
  EXPECT_EQ(told, "nearly ");
  Frames(31);
  ExpectNear(film.Position(), {0, 4});
  EXPECT_EQ(told, "nearly there ");
}

TEST_F(DragToPlace, APlaceMayCountByHowNearItLooks) {
  stage.SetPosition({0, 1});
  auto film = Thing("Tool", {0, -4}).Add<DragScript>();
  film->isUseScreenPos = film->haveTargetRotate = true;
  film->minDistance = 40;
  film->targetPositionForWord = {2, 0};
  film->targetPosition = {0, 4};
  film->targetRotate = {0, 0, 90};
  film->Init(nullptr, Tell("near "), nullptr, false);
  Frames(1);
  Press({0, -4}), Move(Vec(2, 0) + Pixels(0, -41));
  EXPECT_EQ(told, "");
  Move(Vec(2, 0) + Pixels(0, -39)), Lift();
  EXPECT_EQ(std::exchange(told, ""), "near ");
  Frames(90);
  ExpectNear(film.Position(), {0, 5});
  EXPECT_NEAR(film.Angles().z, 90, 0.1);

  film->targetPositionForwordList = {{2, 0}, {-2, 0}};
  film->GetFinishedIndex({owner, [this](int index) { told += std::to_string(index); }});
  film->EnableTouchInput();
  Press({0, 5}), Move({-2, 0.1}), Frames(31), Move({3, 3});
  ExpectNear(film.Position(), {-2, 0});  // it rests there
  film->EnableTouch();
  Move({7, 3}), Move({7, 3});
  ExpectNear(film.Position(), {2, 0});
  Frames(31);
  EXPECT_EQ(told, "10");
}

}  // namespace
