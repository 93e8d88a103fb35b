// Moves the main camera: to the places from which faces are treated.
#ifndef GAME_CAMERA_HELPER_H
#define GAME_CAMERA_HELPER_H

#include "engine/engine.h"

namespace CameraHelper {

// Where the main camera was sent last. A level begins with None, so its first call always moves it.
// clang-format off
enum class CameraPosEnum {
  None = -1, ToolScene, AllFace, BlackGirlAllFace, BlackGirlLeftBlowHair, BlackGirlRightBlowHair, CutBraces,
  GrindBucktooth, WashFace, LeftEyeTakeOff, RightEyeTakeOff, ForeheadBlain, Cheek
};
// clang-format on
void ResetCameraPosEnum();

// They end when the camera is there; in the next frame if it needn't go anywhere.
Awaitable SetCameraToTool();  // at once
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
Awaitable SetCameraToHairyFaceGirlDealEar(bool animation = true);  // also when it is there already

void SetCameraPosAndOrthSize(Vec position, float size);
void StopCamera();  // where it is

// ---- The cameras by their names
inline Ref<Camera> RecordCamera() { return CameraNamed("RecordCamera"); }
inline Ref<Camera> UIRecordCamera() { return CameraNamed("UIRecordCamera"); }

// Those that take the pictures of levels
void CloseUIRecordCamera();
void ResetRecordCamera(Vec position, Vec angles, float fovOrSize, bool isUIRecordCamera, bool isOrthographic);

}  // namespace CameraHelper
#endif
