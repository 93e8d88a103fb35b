/*
 * Handles a jigsaw piece's position, its joined group and its animations. Joined pieces share one
 * list, so a join or a running move shows for all of them. Init() has to come first, because ids,
 * sides and outlines are read from the cutout that it stores in the face.
 */
#include "puzzles/jigsaw/piece_item.h"

#include "engine/time.h"

namespace Jigsaw {

namespace {

constexpr Seconds moveTime = 0.1s, animDuration = 0.1s, flashTime = 0.2s;
constexpr float maxFlashAlpha = 0.5f;
constexpr Vec lyingShadow(0.025, -0.05), liftedShadow(0.08, -0.17);

}  // namespace

void PieceItem::Init(const Cutout& cutout) {
  face_->cutout = cutout;
  face_.Add<PolygonCollider>()->SetCorners(OutlineOf(cutout.maskId));
  face_.SetLayer(Layer::Top);
  shadow_->maskId = cutout.maskId;
  shadow_.SetLocalPosition(lyingShadow);
  shadow_.SetLayer(Layer::Top);
}

Vec PieceItem::Place() const { return MiddleOf(float(GetId() % GetCutout().side), float(GetId() / GetCutout().side)); }

Rect PieceItem::Bounds() const {
  // A square of width w turned by 45 degrees needs a box of about 1.41 w; upright it needs just w.
  const Vec across = object.DirectionToWorld({localWidth, 0});
  return Rect::Around(object.Position(), Vec(1, 1) * (std::abs(across.x) + std::abs(across.y)));
}

Rect PieceItem::Outline() const {
  Rect outline = Rect::Around(object.Position(), {});
  for (Vec corner : OutlineOf(GetCutout().maskId)) outline.Encapsulate(Rect::Around(object.ToWorld(corner), {}));
  return outline;
}

bool PieceItem::IsEdge() const {
  const int side = GetCutout().side, row = GetId() / side, column = GetId() % side;
  return row == 0 || column == 0 || row == side - 1 || column == side - 1;
}

bool PieceItem::IsPlaying() const {
  return std::ranges::any_of(*group_, [](Ref<PieceItem> member) { return member->isMoving_; });
}

void PieceItem::JoinGroupOf(Ref<PieceItem> other) {
  // Loops over a copy, since the old list is freed once its last member has switched. The two
  // groups must differ, or each member would be listed twice.
  for (Ref<PieceItem> member : Pieces(*group_)) {
    member->group_ = other->group_;
    other->group_->push_back(member);
  }
}

// Shadows are behind all pieces of the same order.
void PieceItem::SetOrder(int order) {
  // Order 3 gives shadow 6 and face 7, so the shadow falls on faces of order 2, which are at 5.
  shadow_.SetOrder(2 * order);
  face_.SetOrder(2 * order + 1);
}

void PieceItem::Lift(bool isLifted) {
  shadow_.StopTweens();
  shadow_.LocalMoveTo(isLifted ? liftedShadow : lyingShadow, animDuration);
}

void PieceItem::Pose(float scale, float degrees) {
  object.StopTweens();
  object.ScaleTo(scale, animDuration);
  object.LocalRotateTo({.z = degrees}, animDuration);
}

Sequence PieceItem::Move(Vec offset) {
  const Vec from = object.LocalPosition();
  isMoving_ = true;
  // With steps of 0.04 s the piece is at 40%, then 80%, then exactly at the end. A zero offset
  // ends without waiting.
  for (Seconds time = PhysicsStep(); time < moveTime && offset != Vec(); time += PhysicsStep()) {
    object.SetLocalPosition(from + offset * (time / moveTime));
    co_await NextPhysicsStep;
  }
  object.SetLocalPosition(from + offset);
  isMoving_ = false;
}

void PieceItem::SetFinalData() {
  isFinish_ = true;
  group_ = std::make_shared<Pieces>(1, this);
  face_.Get<Collider>().Remove();
  face_.SetLayer(Layer::Default);
  shadow_.Hide();
}

void PieceItem::OnMoveFinish(std::vector<int> ids) {
  if (!IsInUse() || !std::ranges::count(ids, GetId())) return;
  // A flash that is still running would also write flashAlpha.
  flash_.Stop();
  flash_ = Change(this, 0.f, maxFlashAlpha, flashTime, [this](float now) { face_->flashAlpha = now; }).ThereAndBack();
}

}  // namespace Jigsaw
