#include "stock/game/camera_shakes.h"

#include "game/game_controller.h"

namespace CameraHelper {

namespace {

// Moves the camera along one axis: to the offset `there` from its position, to the offset `back`, and to its position
// again. Then repeats this path in reverse.
void Shake(float Vec::* axis, float there, float back, Seconds time) {
  Ref<Camera> camera = MainCamera();
  Vec home = camera.LocalPosition(), first = home, second = home;
  first.*axis += there;
  second.*axis += back;
  camera.LocalMoveTo(home, time).StraightThrough({first, second}).ThereAndBack();
}

struct ToothPull : Component {
  Sequence Pull() {
    co_await 0.6s;
    Ref<Camera> camera = MainCamera();
    float y = camera.LocalPosition().y;
    Tween tremble = camera.LocalMoveTo({.y = y - 0.0001f}, 0.01s, Ease::Linear);
    tremble.From(Axes{.y = y + 0.0001f}).ThereAndBack(Looping);
    co_await 1.05s;
    tremble.Stop();
    camera.SetLocalPosition({.y = y});
    Shake(&Vec::y, -0.003f, 0.003f, 0.04s);
  }
};
COMPONENT(ToothPull);

}  // namespace

Awaitable SetCamerRotate(Vec angles, bool animation, Seconds duration) {
  if (animation) return MainCamera().LocalRotateTo(angles, duration);
  MainCamera().SetAngles(angles);
  return {};
}

Vec GetViewSize() {
  float height = 2 * MainCamera()->Size();
  return {height * Screen().width / Screen().height, height};
}

void CutFootNailCameraShake() { Shake(&Vec::z, 0.0055f, -0.0015f, 0.04s); }
void EarDelaCameraShake() { Shake(&Vec::y, -0.01f, 0.002f, 0.04s); }
void CutHandNailCameraShake() { MainCamera().LocalMoveTo({.z = -0.04}, 0.02s, Ease::Linear).ThereAndBack(); }
void PullToothCameraShakeAction() {
  const Node level = GameController::CurrentGameObj();
  Run((level ? level : Node(MainCamera())).Add<ToothPull>()->Pull());
}

}  // namespace CameraHelper
