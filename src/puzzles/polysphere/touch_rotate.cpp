#include "puzzles/polysphere/touch_rotate.h"

#include "engine/geometry.h"
#include "game/level.h"
#include "levels/toolkit/touch/strokes.h"

namespace PolySphere {
namespace {

// In a frame of t seconds, the cloud rotates by rotationSpeed * t of the remaining angle.
constexpr float rotationSpeed = 10;
constexpr float degreesPerPixel = 1.5;
constexpr float solvedFacing = -0.99;
// The cloud isn't solved while it rotates faster than this, in degrees per second: nobody could see the figure.
constexpr float blur = 360;
constexpr Seconds snapTime = 0.8s;

}  // namespace

void TouchRotate::StartTouch() {
  targetEulerAngles_ = object.LocalAngles();
  EnableTouchInput();
}

float TouchRotate::Facing() const {
  const Vec forward = object.DirectionToWorld({0, 0, 1});
  return forward.z / Length(forward);
}

// While the finger swipes, sets the target relative to the cloud's current rotation. So the cloud stops with the
// finger, and glides on after a flick. Even the shortest swipe counts, because the last correction may be small.
void TouchRotate::HandleFingerUpdate(const Finger& finger) {
  if (!isTurnable_ || finger.swipe == Vec() || finger.isOverUI) return;
  Vec step = AsOnPhone(finger.delta) * degreesPerPixel;
  if (fixedHorizontalDirection) step.x = 0;
  else if (fixedVerticalDirection) step = {-step.x, 0};
  targetEulerAngles_ = TurnedAbout(TurnedAbout(object.LocalAngles(), {1, 0, 0}, step.y), {0, 1, 0}, step.x);
  moveCallback_();
}

// Calls the callback, unless another finger is already moving: then that finger takes over.
void TouchRotate::HandleFingerUp(const Finger& finger) {
  if (!finger.isLifted || !FollowMovingFinger(finger)) touchUpCallback_();
}

void TouchRotate::EveryFrame(Seconds step) {
  if (isFinished_ || !targetEulerAngles_) return;
  object.SetLocalAngles(BlendAngles(object.LocalAngles(), *targetEulerAngles_, rotationSpeed * step.count()));
}

// The pieces always face the camera, and spin once while the cloud is seen from the side.
void TouchRotate::AfterMoves(Seconds step) {
  if (isFinished_) return;
  const float facing = Facing();
  Vec angles = AnglesToward(object.DirectionToLocal({0, 0, -1}) * object.WorldScale().x);
  angles.z = std::abs(facing) > 0.5f ? 0 : 180 - 360 * facing;
  TurnPieces(angles);
  const float turned = AngleBetween(std::exchange(seenAngles_, object.LocalAngles()), object.LocalAngles());
  if (!isTurnable_) return;
  if (facing < solvedFacing && facing != -1 && turned < blur * step.count()) {
    DismissTouchInput();
    Run(SetSucceed());
  }
  progressCallback_(facing);
}

void TouchRotate::TurnPieces(Vec angles) {
  if (angles == std::exchange(pieceAngles_, angles)) return;
  for (Node piece : object.Children()) piece.SetLocalAngles(angles);
}

Sequence TouchRotate::SetSucceed() {
  if (!GameController::IsLost()) ViewController::LockButtons();  // otherwise leaving would lose the win
  isFinished_ = true;
  Change(this, 0.f, 1.f, snapTime,
         [this, from = pieceAngles_](float fraction) { TurnPieces(BlendAngles(from, {}, fraction)); });
  co_await object.LocalRotateTo({0, 0, object.LocalAngles().z}, snapTime).ShortestTurn();
  co_await object.LocalRotateTo({0, 0, 0}, snapTime);
  successCallback_();
}

}  // namespace PolySphere
