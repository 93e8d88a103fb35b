// How objects of the sorting levels are picked up and dragged.
#include "levels/sorting/sorting_pickers.h"
#include "engine/body.h"
#include "levels/sorting/color_ball.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct SortingPickers : OnStage {};

template <class T> PickerPreset& NewHand(Node on) { return *on.Add<T>().operator->(); }

TEST_F(SortingPickers, EachPickerLiftsObjectsInItsOwnWay) {
  struct {
    PickerPreset& (*hand)(Node);
    const char* node;
    Vec lifted, moved;  // positions after a press at (0.2, 0), and after a drag from there to (1, 2)
  } cases[] = {
      {NewHand<SocksSortDragScript>, "Sock", {0, 0}, {0.8, 2}},
      {NewHand<KeychainDragScript>, "Cat", {0.2, 3}, {1, 5}},
      {NewHand<KeychainDragScript>, "box_Left", {0, 0}, {0, 0}},
      {NewHand<TrashCanDragScript>, "Can", {0, 1}, {0.8, 3}},
      {NewHand<GarbageSortingDragScript>, "Recyclables_3", {0.2, 1}, {1, 3}},
      {NewHand<GarbageSortingDragScript>, "Can", {0, 0}, {0, 0}},
  };
  for (auto& [newHand, name, lifted, moved] : cases) {
    SCOPED_TRACE(name);
    Node node = AddNode(name, {0, 0}), level = stage.Create("Level");
    newHand(level).Init();
    Frames(1);
    Press({0.2, 0});
    Frames(12);
    ExpectNear(node.Position(), lifted);
    Move({1, 2});
    Frames(2);
    ExpectNear(node.Position(), moved);
    Lift();
    node.Destroy();
    level.Destroy();
  }
}

TEST_F(SortingPickers, DraggedBallPassesOtherBallsButNotGlass) {
  Node ball = AddNode("red_Ball", {0, 0}), other = AddNode("blue_Ball", {0, 2});
  for (Node each : {ball, other}) {
    each.Add<ColorBall>();
    each.Add<Body>()->SetGravityScale(0);
  }
  AddNode("Glass", {3, 4});
  auto hand = stage.Add<ColorBallDragScript>();
  hand->IsSwipeTriggerClick = true;
  hand->Init();
  Frames(1);
  Press({-3, 0});  // presses beside the ball, then slides onto it
  Move({0, 0});
  Move({0, 3.5});
  Frames(20);
  ExpectNear(ball.Position(), {0, 4});
  ExpectNear(other.Position(), {0, 2});
  Move({6, 3.5});
  Frames(20);
  EXPECT_NEAR(ball.Position().x, 2, 0.05);
}

TEST_F(SortingPickers, BallHopsBackFromAFullBottle) {
  for (float x : {-3.f, 3.f}) {
    Node glass = AddNode("Glass", {x, 0});
    glass.SetTag("Bottle");
    glass.Get<BoxCollider>()->SetSize({2, 6});
  }
  Node ball = AddNode("red_Ball", {-3, 4.5}), highest = stage.Create("blue_Ball");
  for (Node each : {ball, highest}) each.Add<ColorBall>(), each.Add<Body>()->SetGravityScale(0);
  auto hand = stage.Add<ColorBallDragScript>();
  hand->Init();
  Frames(1);
  for (float height : {2.5f, 1.f}) {  // height of the ball in the other bottle: in the neck, or below it
    highest.SetPosition({3, height});
    Press(ball.Position());
    Move({0, 5}), Move({3, 0});  // drops the ball in the other bottle
    Lift(), Frames(60);
    EXPECT_NEAR(ball.Position().x, height > 2 ? -3 : 3, 0.1);
  }
}

TEST_F(SortingPickers, CallbacksCanReadHeldObject) {
  AddNode("Recyclables", {0, 0});
  auto hand = stage.Add<GarbageSortingDragScript>();
  auto look = [this, hand] { recorded += hand->currentGarbage ? "full " : "empty "; };
  hand->SetTouchDownAndTouchUpCallback({hand.operator->(), look}, {hand.operator->(), [look](Node) { look(); }});
  hand->Init();
  Frames(1);
  Press({0, 0}), Lift(), look();
  EXPECT_EQ(recorded, "full full empty ");
}

TEST_F(SortingPickers, PickerForgetsHeldCanWhenUnloaded) {
  Node can = AddNode("Can", {0, 0});
  auto hand = stage.Add<TrashCanDragScript>();
  hand->Init();
  Frames(1);
  Press({0, 0});
  hand->Unload(), hand->Load();
  Move({2, 2});
  ExpectNear(can.Position(), {0, 1});
}

}  // namespace
