#include "levels/toolkit/carry/pic_puzzle.h"

#include "levels/toolkit/guide/mistake_hint.h"

constexpr int inTheHand = 100;

PicPuzzle::PicPuzzle() {
  float tilt = FromScene("tilt", object.LocalAngles().z);
  object.SetLocalPosition(lies_);
  object.SetLocalAngles({.z = tilt});
}

void PicPuzzle::BeforeFirstFrame() {
  baseOrder_ = object.Order();
  if (IsLoose()) LieAboveThePlaced();
}

void PicPuzzle::LieAboveThePlaced() const { object.SetOrder(std::max(baseOrder_, 1) * 10); }

void PicPuzzle::TouchStart() {
  baseScale_ = object.Scale();
  baseAngles_ = object.LocalAngles();
  object.SetScale(baseScale_ * clickScale);
  object.SetLocalAngles(Vec());
  object.SetOrder(inTheHand);
}

void PicPuzzle::TouchUp() {
  if (!IsLoose()) return;
  LieAboveThePlaced();
  if (object.GetInParents<Picker>()->FindWhereLetGo(object, [this] { return IsOverItsPlace(); })) return Run(Settle());
  object.SetScale(baseScale_);
  object.SetLocalAngles(baseAngles_);
  if (playDownSound) PlaySound(downSound);
}

OwnPlace PicPuzzle::Place() const {
  const Vec place = object.Parent().ToWorld(targetPos);
  Rect area = drawnArea_;
  area.x += place.x - drawn_.x, area.y += place.y - drawn_.y;
  return {object, area, !IsLoose()};
}

bool PicPuzzle::IsOverItsPlace() const {
  const std::vector<Vec>& corners = object.Get<BoxCollider>()->Shape().corners;
  Vec size(std::abs(corners[2].x - corners[0].x), std::abs(corners[2].y - corners[0].y)), slack = size / 4;
  Rect area = targetPosRect == Rect() ? Rect::Around(targetPos, size) : targetPosRect;
  area = {area.x - slack.x / 2, area.y - slack.y / 2, area.width + slack.x, area.height + slack.y};
  return area.Contains(object.LocalPosition());
}

Sequence PicPuzzle::Settle() {
  object.Get<BoxCollider>().Remove();
  co_await object.LocalMoveTo(targetPos, moveDuration);
  object.SetScale(1);
  PlaySound(matchSound);
  Vibration::VibratePeek();
  object.SetOrder(baseOrder_);
  moveTargetSucceedCallback();
}
COMPONENT(PicPuzzle);

Sequence PicPuzzleBoard::PlaceAll() {
  for (Ref<PicPuzzle> piece : object.All<PicPuzzle>()) {
    unsettled_ += piece->IsLoose();
    piece->moveTargetSucceedCallback = {this, [this] { unsettled_--; }};
  }
  StayAboveBanner();
  stopsMoves = true;  // a piece may be picked up while it still glides back
  onTake = {this, [](Node piece) { piece.Get<PicPuzzle>()->TouchStart(); }};
  onDrop = {this, [this](Node piece) { Drop(piece.Get<PicPuzzle>()); }};
  object.Add<MistakeHint>()->whatIsWrong = [this] { return AlmostInPlace(Places()); };
  EnableTouchInput();
  co_await Until([this] { return unsettled_ == 0; });
  DismissTouchInput();
}

void PicPuzzleBoard::Drop(Ref<PicPuzzle> piece) {
  piece->TouchUp();
  if (piece->IsLoose()) SendBackIfInTheWay(piece, Places(), TakenFrom(), piece->FirstPlace());
}

OwnPlaces PicPuzzleBoard::Places() const {
  OwnPlaces places;
  for (Ref<PicPuzzle> piece : object.All<PicPuzzle>()) places.push_back(piece->Place());
  return places;
}
COMPONENT(PicPuzzleBoard);
