// The fixed positions of the main camera.
#include "game/camera_helper.h"

#include <gtest/gtest.h>

#include "engine/run/frames_test.h"

using namespace CameraHelper;

namespace {

Vec Place() { return MainCamera().LocalPosition(); }

}  // namespace

TEST(CameraHelperTest, MovesTheCameraOnlyWhenThePresetChanges) {
  ResetCameraPosEnum();
  Awaitable way = SetCameraToAllFace();
  Wait(0.3s);
  EXPECT_TRUE(way.IsRunning());
  Wait(0.5s);
  EXPECT_EQ(Place(), Vec(0, 1.37, -10));
  EXPECT_EQ(MainCamera()->Size(), 5);

  SetCameraPosAndOrthSize({1, 1, -10}, 4);
  EXPECT_FALSE(SetCameraToAllFace(false).IsRunning());  // doesn't move, since this position was the last one requested
  EXPECT_EQ(MainCamera()->Size(), 4);
  ResetCameraPosEnum();
  SetCameraToAllFace(false);
  EXPECT_EQ(Place(), Vec(0, 1.37, -10));
}
