/*
 * Moves the main camera between preset views and sets up the cameras that take pictures. A preset
 * passes its position and size to Send, which drops the request if that view is the current one,
 * and otherwise to MoveTo, which jumps or glides there. cameraPosEnum holds the last preset sent,
 * not the real position. After moving the camera in another way, call ResetCameraPosEnum, or a
 * request for the same preset has no effect.
 */
#include "game/camera_helper.h"

namespace CameraHelper {

namespace {

CameraPosEnum cameraPosEnum = CameraPosEnum::None;

// `size` is the orthographic size: a smaller one brings the view closer.
struct Place {
  Vec position;
  float size;
};

Awaitable MoveTo(Place place, Seconds time) {
  Ref<Camera> camera = MainCamera();
  // Without a duration, there is nothing to wait for, so the result is empty.
  if (time == 0s) {
    SetCameraPosAndOrthSize(place.position, place.size);
    return {};
  }
  // Position and size change side by side over the same time, so waiting for the size covers both.
  camera.LocalMoveTo(place.position, time);
  return camera->SizeTo(place.size, time);
}

Awaitable Send(CameraPosEnum preset, Place place, Seconds time) {
  // Stores the new preset and compares it with the former one in one step. A second request for
  // AllFace thus returns at once, even while the first is still moving.
  return std::exchange(cameraPosEnum, preset) == preset ? Awaitable() : MoveTo(place, time);
}

Seconds In(bool animation) { return animation ? 0.7s : 0s; }

}  // namespace

void ResetCameraPosEnum() { cameraPosEnum = CameraPosEnum::None; }

// ---- Positions

Awaitable SetCameraToTool() {
  // Must come before Send, which overwrites cameraPosEnum.
  if (cameraPosEnum != CameraPosEnum::ToolScene) MainCamera()->SetEnabled(true);
  return Send(CameraPosEnum::ToolScene, {{10, 1.2, -10}, 5}, 0s);
}
Awaitable SetCameraToAllFace(bool animation) {
  return Send(CameraPosEnum::AllFace, {{0, 1.37, -10}, 5}, In(animation));
}
Awaitable SetCameraToBlackGirlAllFace(bool animation) {
  return Send(CameraPosEnum::BlackGirlAllFace, {{0, 1.37, -10}, 6.5}, In(animation));
}
Awaitable SetCameraToAllFaceForBlackGirlLeftBlowHair() {
  return Send(CameraPosEnum::BlackGirlLeftBlowHair, {{1.35, 1.37, -10}, 6.5}, 0.5s);
}
Awaitable SetCameraToAllFaceForBlackGirlRightBlowHair() {
  return Send(CameraPosEnum::BlackGirlRightBlowHair, {{-1.35, 1.37, -10}, 6.5}, 0.8s);
}
Awaitable SetCameraCutBraces() { return Send(CameraPosEnum::CutBraces, {{0, 0.64, -10}, 2.28}, 0.7s); }
Awaitable SetCameraGrindBucktooth() { return Send(CameraPosEnum::GrindBucktooth, {{0, 0.64, -10}, 1.4}, 0.7s); }
Awaitable SetCameraToWashFace(bool animation) {
  return Send(CameraPosEnum::WashFace, {{0, 1.96, -10}, 3.92}, In(animation));
}
Awaitable SetCameraToLeftEyeTakeOff() { return Send(CameraPosEnum::LeftEyeTakeOff, {{0.7, 1.69, -10}, 2}, 0.7s); }
Awaitable SetCameraToRightEyeTakeOff() { return Send(CameraPosEnum::RightEyeTakeOff, {{-0.7, 1.69, -10}, 2}, 0.7s); }
Awaitable SetCameraToForeheadBlain() { return Send(CameraPosEnum::ForeheadBlain, {{0, 2.54, -10}, 2.74}, 0.7s); }
Awaitable SetCameraToCheek(bool animation) { return Send(CameraPosEnum::Cheek, {{0, 2.01, -10}, 3.2}, In(animation)); }
Awaitable SetCameraToHairyFaceGirlDealEar(bool animation) { return MoveTo({{0.91, 2.55, -10}, 1.73}, In(animation)); }

void SetCameraPosAndOrthSize(Vec position, float size) {
  MainCamera().SetLocalPosition(position);
  MainCamera()->SetSize(size);
}

// Leaves the camera where it is at that moment; cameraPosEnum keeps the preset it was heading for.
void StopCamera() { MainCamera().StopTweens(); }

// ---- Pictures of levels

void CloseUIRecordCamera() { UIRecordCamera()->SetEnabled(false); }

void ResetRecordCamera(Vec position, Vec angles, float fovOrSize, bool isUIRecordCamera, bool isOrthographic) {
  Ref<Camera> camera = isUIRecordCamera ? UIRecordCamera() : RecordCamera();
  camera.SetLocalPosition(position);
  camera.SetScale(1);
  camera.SetLocalAngles(angles);
  // A field of view of 0 goes with the orthographic case, where fovOrSize is the size instead.
  camera->SetFieldOfView(isOrthographic ? 0 : fovOrSize);
  if (isOrthographic) camera->SetSize(fovOrSize);
  // The record camera takes over the background of the main camera, while the UI one keeps its
  // own.
  if (!isUIRecordCamera) camera->SetBackground(MainCamera()->Background());
}

}  // namespace CameraHelper
