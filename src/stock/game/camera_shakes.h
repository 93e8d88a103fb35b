// More of what the main camera can do: turns, and short shakes that end where they began.
#ifndef STOCK_GAME_CAMERA_SHAKES_H
#define STOCK_GAME_CAMERA_SHAKES_H

#include "game/camera_helper.h"

namespace CameraHelper {

inline Ref<Camera> GetGameCamera() { return MainCamera(); }
inline Ref<Camera> UICamera() { return CameraNamed("UICamera"); }
inline void OpenUIRecordCamera() { UIRecordCamera()->SetEnabled(true); }

Awaitable SetCamerRotate(Vec angles, bool animation, Seconds duration);
Vec GetViewSize();  // of the world that it shows

void CutFootNailCameraShake();
void CutHandNailCameraShake();
void EarDelaCameraShake();
void PullToothCameraShakeAction();  // a tremble, then a jolt. It ends with the level

}  // namespace CameraHelper
#endif
