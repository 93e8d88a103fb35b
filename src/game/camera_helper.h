// Moves the main camera to fixed positions, such as those for treating a face.
#ifndef GAME_CAMERA_HELPER_H
#define GAME_CAMERA_HELPER_H

#include "engine/engine.h"

namespace CameraHelper {

// The position that the main camera was last sent to. None at the start of a level, so that the first call always moves
// it.
// clang-format off
enum class CameraPosEnum {
  None = -1, ToolScene, AllFace, BlackGirlAllFace, BlackGirlLeftBlowHair, BlackGirlRightBlowHair, CutBraces,
  GrindBucktooth, WashFace, LeftEyeTakeOff, RightEyeTakeOff, ForeheadBlain, Cheek
};
// clang-format on
void ResetCameraPosEnum();

// Each function ends when the camera has arrived, or in the next frame if it doesn't move.
Awaitable SetCameraToTool();  // without animation
Awaitable SetCameraToAllFace(bool animation = true);
Awaitable SetCameraToBlackGirlAllFace(bool animation = true);
Awaitable SetCameraToAllFaceForBlackGirlLeftBlowHair();
Awaitable SetCameraToAllFaceForBlackGirlRightBlowHair();
Awaitable SetCameraCutBraces();
Awaitable SetCameraGrindBucktooth();
Awaitable SetCameraToWashFace(bool animation = true);
Awaitable SetCameraToLeftEyeTakeOff();
Awaitable SetCameraToRightEyeTakeOff();
Awaitable SetCameraToForeheadBlain();
Awaitable SetCameraToCheek(bool animation = true);
Awaitable SetCameraToHairyFaceGirlDealEar(bool animation = true);  // moves even if the camera is there already

void SetCameraPosAndOrthSize(Vec position, float size);
void StopCamera();  // stops the camera where it is

// ---- Access to the cameras
inline Ref<Camera> RecordCamera() { return CameraNamed("RecordCamera"); }
inline Ref<Camera> UIRecordCamera() { return CameraNamed("UIRecordCamera"); }

// The cameras that take pictures of levels
void CloseUIRecordCamera();
void ResetRecordCamera(Vec position, Vec angles, float fovOrSize, bool isUIRecordCamera, bool isOrthographic);

}  // namespace CameraHelper
#endif
