#include "levels/cooking/BubbleClear/paw.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct Paw : OnStage {};

TEST_F(Paw, PawEntersFromTheSideNearestToFinger) {
  auto claw = stage.Create("Claw").Add<BubbleClearDragScript>();
  claw->Init();
  Frames(1);
  Press({-2, 4.5});
  EXPECT_LT(claw.Position().x, -2);
  EXPECT_NEAR(claw.LocalAngles().y, 180, 0.01);
  EXPECT_NEAR(claw.LocalAngles().z, 10, 0.01);
  Frames(10);
  ExpectNear(claw.Position(), {-2, 4.5});
  Move({1, -4.5});  // crossing the middle of the screen mirrors the paw
  ExpectNear(claw.Position(), {1, -4.5});
  EXPECT_NEAR(claw.LocalAngles().y, 0, 0.01);
  LiftFinger(0);
  Frames(15);
  ExpectNear(claw.Position(), {8, 0});
}

}  // namespace
