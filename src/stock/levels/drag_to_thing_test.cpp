// Tests dragging to a target and along surfaces.
#include "stock/levels/drag_to_thing.h"
#include "engine/space.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct DragToTarget : OnStage {};

TEST_F(DragToTarget, DraggedNodesSnapToTheirTarget) {
  Node shelf = stage.Create("Shelf");
  shelf.SetPosition({3, 3});
  auto cup = stage.Create("Cup").Add<BaseDragScript>();
  cup->targetTransform = shelf;
  cup->SetDragCallback(Tell("s"), Tell("e")), cup->SetReachTargetCallback(Tell("w"), Tell("r"));
  cup->Init();
  Frames(1);
  Press({1, 1}), Lift();  // a tap doesn't count as a drag
  Press({1, 1}), Move({2, 2});
  EXPECT_NEAR(cup.Position().x, 1, 0.01);
  Lift();
  EXPECT_EQ(recorded, "se");
  Press({1, 1}), Move({2.9, 2.9}), Lift();
  Frames(31);
  EXPECT_EQ(cup.Position(), Vec(3, 3));
  EXPECT_EQ(recorded, "seswr");  // no "e" for the end of the drag: the object slides to the target by itself
}

TEST_F(DragToTarget, DraggedNodesSlideAlong3DColliders) {
  Node wall = stage.Create("Wall");
  wall.SetPosition({4, 0, 5});
  wall.Add<BoxCollider3D>()->SetSize({4, 20, 1});
  AddNode("Picture", {1, 0});  // a 2D collider doesn't count as a surface
  auto cup = stage.Create("Cup").Add<BaseDragScript>();
  cup->Init();
  Frames(1);
  Press({0, 0}), Move({1, 0});
  EXPECT_EQ(cup.Position().z, 0);
  Move({3, 1});
  ExpectNear(cup.Position(), {3, 1});
  EXPECT_NEAR(cup.Position().z, 4.47, 0.01);
}

}  // namespace
