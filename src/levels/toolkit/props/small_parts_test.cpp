// Scissors, trembling objects, and the walls beside the screen.
#include "engine/body.h"
#include "levels/toolkit/props/contacts.h"
#include "levels/toolkit/props/decoration.h"
#include "levels/toolkit/props/side_walls.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct SmallParts : OnStage {};

TEST_F(SmallParts, ScissorsCutEachButtonOnce) {
  Node button = stage.Create("Button"), blade = stage.Create("Scissors");
  button.Add<CircleCollider>()->SetRadius(0.5f);
  auto thread = button.Add<Body>();
  thread->SetType(BodyType::Static);
  blade.Add<BoxCollider>()->SetSize({1, 1});
  blade.Get<BoxCollider>()->SetTrigger(true);
  auto scissors = blade.Add<Scissors>();
  scissors->onCut = {scissors.operator->(), [&](Node cut) { recorded += cut.Name(); }};
  for (float y : {-3.0f, 5.0f, 0.0f}) {  // jumps across the button within one frame
    blade.SetPosition({.y = y});
    Frames(4);
  }
  EXPECT_EQ(recorded, "Button");
  EXPECT_EQ(thread->Type(), BodyType::Dynamic);
  EXPECT_GT(button.Position().y, 0.2);
}

TEST_F(SmallParts, ShakingObjectReturnsToItsPosition) {
  auto dust = stage.Create("Dust").Add<ShakeScript>();
  dust.SetPosition({2, 3});
  dust->StopShake();
  dust->StartShake(), dust->StartShake();
  float farthest = 0;
  for (int i = 0; i < 30; i++) {
    Frames(1);
    farthest = std::max(farthest, Length(dust.Position() - Vec(2, 3)));
  }
  EXPECT_GT(farthest, 0.01);
  EXPECT_LT(farthest, 0.04);
  dust->StopShake();
  Frames(3);
  EXPECT_EQ(dust.Position(), Vec(2, 3));
}

TEST_F(SmallParts, WallsLeaveNoGapBesideTheScreen) {
  for (const char* name : {"LeftWall", "RightWall"}) stage.Create(name).Add<BoxCollider>()->SetSize({2, 10});
  stage.Add<SideColliderAdapter>();
  const Rect view = MainCamera()->View(), left = stage.Child("LeftWall").Get<Collider>()->Bounds();
  EXPECT_NEAR(left.x + left.width, view.x, 0.001);
  EXPECT_NEAR(stage.Child("RightWall").Get<Collider>()->Bounds().x, view.x + view.width, 0.001);
}

}  // namespace
