// A claw that comes in from the side, things that are picked up, and a hose.
#include "levels/cooking/BubbleClear/claw_drag.h"
#include "levels/sorting/color_ball.h"
#include "levels/toolkit/carry/hose.h"
#include "levels/toolkit/carry/item_drag.h"
#include "levels/toolkit/carry/pick_and_drag.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct Dragging : OnStage {
  std::string heard;
};

void ExpectNear(Vec is, Vec should) {
  EXPECT_NEAR(is.x, should.x, 0.01);
  EXPECT_NEAR(is.y, should.y, 0.01);
}

TEST_F(Dragging, ClawComesFromTheSideOfTheFinger) {
  auto claw = stage.Create("Claw").Add<BubbleClearDragScript>();
  claw->Init();
  Frames(1);
  Press({-2, 4.5});
  EXPECT_LT(claw.Position().x, -2);
  EXPECT_NEAR(claw.LocalAngles().y, 180, 0.01);
  EXPECT_NEAR(claw.LocalAngles().z, 10, 0.01);
  Frames(10);
  ExpectNear(claw.Position(), {-2, 4.5});
  Move({1, -4.5});  // over the middle it turns round
  ExpectNear(claw.Position(), {1, -4.5});
  EXPECT_NEAR(claw.LocalAngles().y, 0, 0.01);
  LiftFinger(0);
  Frames(15);
  ExpectNear(claw.Position(), {8, 0});
}

TEST_F(Dragging, PicksUpWhatLiesUnderTheFinger) {
  Node pen = Thing("Pen", {0, 0}), book = Thing("书_1", {2, 3});
  auto hand = stage.Add<ClearBlackBoardDragScript>();
  auto hear = [&](std::string what) {
    return Callback<Node>(hand.operator->(), [this, what](Node thing) { heard += what + thing.Name() + " "; });
  };
  hand->SetTouchDownAndTouchUpCallback(hear("+"), hear("-"));
  hand->Init();
  Frames(1);

  Press({0.2, 0});
  ExpectNear(pen.Position(), {0.2, 1});
  Move({1, 2});
  ExpectNear(pen.Position(), {1, 3});
  Move({1, 50});  // never off the screen
  EXPECT_NEAR(pen.Position().y, 9, 0.01);
  Lift();

  Press({0, -3});  // beside everything, and then over the book
  Move({2, 3});
  Move({1, 5});
  ExpectNear(book.Position(), {1, 3});
  hand->ReleaseCurrentObj();
  Lift();
  EXPECT_EQ(heard, "+Pen -Pen +书_1 ");
}

template <class T> ItemDragScript& NewHand(Node on) { return *on.Add<T>().operator->(); }

TEST_F(Dragging, EachHandLiftsInItsWay) {
  struct {
    ItemDragScript& (*hand)(Node);
    const char* thing;
    Vec lifted, moved;  // by a finger that goes from 0.2 0 to 1 2
  } cases[] = {
      {NewHand<SocksSortDragScript>, "Sock", {0, 0}, {0.8, 2}},
      {NewHand<KeychainDragScript>, "Cat", {0.2, 4}, {1, 6}},
      {NewHand<KeychainDragScript>, "box_Left", {0, 0}, {0, 0}},
      {NewHand<TrashCanDragScript>, "Can", {0, 0.5}, {0.8, 2.5}},
      {NewHand<GarbageSortingDragScript>, "Recyclables_3", {0.2, 1}, {1, 3}},
      {NewHand<GarbageSortingDragScript>, "Can", {0, 0}, {0, 0}},
  };
  for (auto& [newHand, name, lifted, moved] : cases) {
    SCOPED_TRACE(name);
    Node thing = Thing(name, {0, 0}), level = stage.Create("Level");
    newHand(level).Init();
    Frames(1);
    Press({0.2, 0});
    Frames(12);
    ExpectNear(thing.Position(), lifted);
    Move({1, 2});
    Frames(2);
    ExpectNear(thing.Position(), moved);
    Lift();
    thing.Destroy();
    level.Destroy();
  }
}

TEST_F(Dragging, BallInTheHandPassesOthersButNoGlass) {
  Node ball = Thing("red_Ball", {0, 0}), other = Thing("blue_Ball", {0, 2});
  for (Node each : {ball, other}) {
    each.Add<ColorBall>();
    each.Add<Body>()->SetGravityScale(0);
  }
  Thing("Glass", {3, 4});
  auto hand = stage.Add<ColorBallDragScript>();
  hand->IsSwipeTriggerClick = true;
  hand->Init();
  Frames(1);
  Press({-3, 0});  // beside it, and then over it
  Move({0, 0});
  Move({0, 3.5});
  Frames(20);
  ExpectNear(ball.Position(), {0, 4});
  ExpectNear(other.Position(), {0, 2});
  Move({6, 3.5});
  Frames(20);
  EXPECT_NEAR(ball.Position().x, 2, 0.05);
}

TEST_F(Dragging, HoseFollowsItsEnds) {
  Node ends = stage.Create("Hose");
  for (Vec place : {Vec(0, 0), Vec(0, 3), Vec(3, 3), Vec(3, 0), Vec(9, 9)}) ends.Create("Point").SetPosition(place);
  auto hose = ends.Add<BezierCurveTest>();
  Frames(2);
  ASSERT_EQ(hose->CurvePointList.size(), 241);  // the last point begins nothing
  ExpectNear(hose->CurvePointList[120], {1.5, 2.25});
  ends.Child(3).SetPosition({4, 1});
  Frames(1);
  ExpectNear(hose->CurvePointList.back(), {4, 1});
  hose->Release();
  ends.Child(3).SetPosition({0, 0});
  Frames(1);
  ExpectNear(hose->CurvePointList.back(), {4, 1});
  EXPECT_EQ(hose->GetDrawingPoints(std::vector<Vec>(7), 240).size(), 482);
}

}  // namespace
