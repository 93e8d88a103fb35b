// The places from which faces are treated, and shakes that end where they began.
#include "game/camera_helper.h"

#include <gtest/gtest.h>

#include "engine/run/frames_test.h"

using namespace CameraHelper;

namespace {

Vec Place() { return MainCamera().LocalPosition(); }

}  // namespace

TEST(CameraHelperTest, GoesToEachPlaceOnce) {
  ResetCameraPosEnum();
  Awaitable way = SetCameraToAllFace();
  Wait(0.3s);
  EXPECT_TRUE(way.IsRunning());
  Wait(0.5s);
  EXPECT_EQ(Place(), Vec(0, 1.37, -10));
  EXPECT_EQ(MainCamera()->Size(), 5);

  SetCameraPosAndOrthSize({1, 1, -10}, 4);
  EXPECT_FALSE(SetCameraToAllFace(false).IsRunning());  // as far as it knows, it is there
  EXPECT_EQ(MainCamera()->Size(), 4);
  ResetCameraPosEnum();
  SetCameraToAllFace(false);
  EXPECT_EQ(Place(), Vec(0, 1.37, -10));
  EXPECT_EQ(GetViewSize().y, 10);
}

TEST(CameraHelperTest, TurnsAtOnceOrOverTime) {
  SetCamerRotate({0, 0, 40}, false, 1s);
  EXPECT_NEAR(MainCamera().LocalAngles().z, 40, 0.01f);
  SetCamerRotate({}, true, 1s);
  Wait(0.5s);
  EXPECT_TRUE(MainCamera().LocalAngles().z > 1 && MainCamera().LocalAngles().z < 39);
  Wait(0.6s);
  EXPECT_NEAR(MainCamera().LocalAngles().z, 0, 0.01f);
}

TEST(CameraHelperTest, ShakesAndComesToRest) {
  SetCameraPosAndOrthSize({0, 1, -10}, 5);
  for (auto shake : {CutFootNailCameraShake, CutHandNailCameraShake, EarDelaCameraShake, PullToothCameraShakeAction}) {
    shake();
    Wait(2.5s);
    EXPECT_EQ(Place(), Vec(0, 1, -10));
  }
}
