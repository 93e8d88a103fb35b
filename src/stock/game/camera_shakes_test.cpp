// Tests camera rotation, and that shakes end at the start position.
#include <gtest/gtest.h>

#include "engine/run/frames_test.h"
#include "stock/game/camera_shakes.h"

using namespace CameraHelper;

TEST(CameraShakesTest, CameraRotatesAtOnceOrOverTime) {
  SetCamerRotate({0, 0, 40}, false, 1s);
  EXPECT_NEAR(MainCamera().LocalAngles().z, 40, 0.01f);
  SetCamerRotate({}, true, 1s);
  Wait(0.5s);
  EXPECT_TRUE(MainCamera().LocalAngles().z > 1 && MainCamera().LocalAngles().z < 39);
  Wait(0.6s);
  EXPECT_NEAR(MainCamera().LocalAngles().z, 0, 0.01f);
}

TEST(CameraShakesTest, ShakesEndAtTheStartPosition) {
  SetCameraPosAndOrthSize({0, 1, -10}, 5);
  EXPECT_EQ(GetViewSize().y, 10);
  for (auto shake : {CutFootNailCameraShake, CutHandNailCameraShake, EarDelaCameraShake, PullToothCameraShakeAction}) {
    shake();
    Wait(2.5s);
    EXPECT_EQ(MainCamera().LocalPosition(), Vec(0, 1, -10));
  }
}
