#include "puzzles/polysphere/touch_rotate.h"

#include <complex>

#include "engine/geometry.h"
#include "levels/toolkit/touch/strokes.h"

namespace PolySphere {
namespace {

constexpr float rotationSpeed = 10;  // how eagerly it follows its target
constexpr float degreesPerPixel = 1.5;
constexpr float solvedFacing = -0.99, solvedApartness = 0.12f;
constexpr float blur = 360;  // degrees a second: nobody sees what whirls past faster
constexpr Seconds snapTime = 0.8s;

}  // namespace

void TouchRotate::StartTouch() {
  targetEulerAngles_ = object.LocalAngles();
  EnableTouchInput();
}

float TouchRotate::Facing() const {
  const Vec forward = object.WayToWorld({0, 0, 1});
  return forward.z / Length(forward);
}

// The target begins anew from where the cloud is: a finger that rests holds it, and one that flicks lets it glide on.
void TouchRotate::HandleFingerUpdate(const Finger& finger) {
  if (!isTurnable_ || !finger.isSwiping || finger.isOverUI) return;
  Vec step = AsOnPhone(finger.delta) * degreesPerPixel;
  if (fixedHorizontalDirection) step.x = 0;
  else if (fixedVerticalDirection) step = {-step.x, 0};
  targetEulerAngles_ = TurnedAbout(TurnedAbout(object.LocalAngles(), {1, 0, 0}, step.y), {0, 1, 0}, step.x);
  moveCallback_();
}

void TouchRotate::EveryFrame(Seconds step) {
  if (isFinished_ || !targetEulerAngles_) return;
  object.SetLocalAngles(BlendAngles(object.LocalAngles(), *targetEulerAngles_, rotationSpeed * step.count()));
}

// The pieces always show their flat side, and spin once while the cloud is seen from its edge.
void TouchRotate::AfterMoves(Seconds step) {
  if (isFinished_) return;
  const float facing = Facing();
  Vec angles = AnglesToward(object.WayToLocal({0, 0, -1}) * object.WorldScale().x);
  angles.z = std::abs(facing) > 0.5f ? 0 : 180 - 360 * facing;
  TurnPieces(angles);
  const float turned = AngleBetween(std::exchange(seenAngles_, object.LocalAngles()), object.LocalAngles());
  if (!isTurnable_) return;
  const bool isSeen = (facing < solvedFacing || Apartness() < solvedApartness) && turned < blur * step.count();
  if (isSeen && facing != -1) {
    DismissTouchInput();
    Run(SetSucceed());
  }
  progressCallback_(facing);
}

// How far the pieces are seen from their places in the figure, measured by its size. It may lie on its side, and from
// behind it is as clear, in a mirror.
float TouchRotate::Apartness() const {
  const Vec x = object.WayToWorld({1, 0, 0}), y = object.WayToWorld({0, 1, 0}), z = object.WayToWorld({0, 0, 1});
  std::complex<float> turned, mirrored;
  float figure = 0, view = 0;
  for (Node piece : object.Children()) {
    const Vec place = piece.LocalPosition(), way = (x * place.x + y * place.y + z * place.z) / Length(z);
    const std::complex<float> own(place.x, place.y), seen(way.x, way.y);
    figure += std::norm(own), view += std::norm(seen);
    turned += seen * std::conj(own), mirrored += seen * own;
  }
  const float likeness = std::max(std::abs(turned), std::abs(mirrored));
  return std::sqrt(std::max(0.f, figure + view - 2 * likeness) / figure);
}

void TouchRotate::TurnPieces(Vec angles) {
  if (angles == std::exchange(pieceAngles_, angles)) return;
  for (Node piece : object.Children()) piece.SetLocalAngles(angles);
}

Sequence TouchRotate::SetSucceed() {
  isFinished_ = true;
  for (Node piece : object.Children()) piece.LocalMoveTo({.z = 0}, snapTime, Ease::InOutSine);
  Change(this, 0.f, 1.f, snapTime,
         [this, from = pieceAngles_](float share) { TurnPieces(BlendAngles(from, {}, share)); });
  co_await object.LocalRotateTo({0, 0, object.LocalAngles().z}, snapTime, Ease::OutSine).StraightTurn();
  co_await ComeAlive();
  wholeCallback_();
  co_await object.LocalRotateTo({0, 0, 0}, snapTime, Ease::InOutSine);
  successCallback_();
}

// A shiver runs through its pieces. Meanwhile the player sees what it is.
Sequence TouchRotate::ComeAlive() {
  constexpr Seconds shiver = 0.3s, spread = 0.4s;
  float farthest = 1;
  for (Node piece : object.Children()) farthest = std::max(farthest, Length(piece.LocalPosition()));
  for (Node piece : object.Children())
    piece.ScaleTo(1.3f, shiver / 2).ThereAndBack().Delay(spread * (Length(piece.LocalPosition()) / farthest));
  co_await (shiver + spread);
}

}  // namespace PolySphere
