// Further functions of the main camera: rotation, and short shakes that end at the start position.
#ifndef STOCK_GAME_CAMERA_SHAKES_H
#define STOCK_GAME_CAMERA_SHAKES_H

#include "game/camera_helper.h"

namespace CameraHelper {

inline Ref<Camera> GetGameCamera() { return MainCamera(); }
inline Ref<Camera> UICamera() { return CameraNamed("UICamera"); }
inline void OpenUIRecordCamera() { UIRecordCamera()->SetEnabled(true); }

Awaitable SetCamerRotate(Vec angles, bool animation, Seconds duration);
Vec GetViewSize();  // size of the visible area in world units

void CutFootNailCameraShake();
void CutHandNailCameraShake();
void EarDelaCameraShake();
void PullToothCameraShakeAction();  // trembles, then jolts; stops with the level

}  // namespace CameraHelper
#endif
