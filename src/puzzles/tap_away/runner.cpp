#include "puzzles/tap_away/runner.h"

namespace TapAway {

float Flight::Step(Seconds step) {
  constexpr float maxSpeed = 15;
  const float way = speed * step.count();
  if (speed < maxSpeed) speed += t * t * gain, t += step.count();
  return way;
}

void Runner::StandOn(Board& board, Cell cell) {
  board_ = &board;
  piece_ = *board.At(cell_ = cell);
  object.SetName(cell.Name());
  object.SetLocalPosition(PlaceOf(cell));
  object.Show();
}

bool Runner::CheckCanMove() {
  if (distanceLeft_ > 0) return true;
  const std::optional<Piece> next = board_->At(cell_.Next(GetDirection()));
  if (!next || next->kind == Piece::Slide) return true;
  Bump();
  onBump(*next);
  return false;
}

void Runner::TryMove() {
  flight_ = {flight_.gain};
  setOutAt_ = GameTime();
  canMove_ = true;
}

void Runner::Vanish() {
  if (!slide_) board_->pieces.erase(cell_);
  object.Destroy();
}

void Runner::EveryPhysicsStep(Seconds step) {
  if (!canMove_) return;
  distanceLeft_ -= flight_.Step(step) / object.Parent().Scale().x;
  while (distanceLeft_ < 0 && !slide_) TakeNextCell();
  object.SetLocalPosition(PlaceOf(cell_) - WayOf(GetDirection()) * distanceLeft_);
  if (slide_) object.SetAlpha(std::clamp(2 * distanceLeft_, 0.f, 1.f));
  if (slide_ ? distanceLeft_ > 0 : IsInSight()) return;
  onLeave(slide_);
  Vanish();
}

void Runner::TakeNextCell() {
  if (WillNextCellClear(board_->pieces.size())) return void(distanceLeft_ = 0);
  if (!CheckCanMove()) {
    canMove_ = false;
    distanceLeft_ = 0;
    return;
  }
  board_->pieces.erase(cell_);
  cell_ = cell_.Next(GetDirection());
  slide_ = board_->At(cell_);
  if (!slide_) board_->pieces[cell_] = piece_;
  distanceLeft_ += 1;
}

Ref<Runner> Runner::Ahead() const {
  const std::optional<Piece> next = board_->At(cell_.Next(GetDirection()));
  return next ? object.Parent().Child(next->home.Name()).Get<Runner>() : nullptr;
}

bool Runner::IsHeadingFor(Cell cell) const {
  const Cell step = Cell().Next(GetDirection()), way{cell.x - cell_.x, cell.y - cell_.y};
  return canMove_ && way.x * step.y == way.y * step.x && way.x * step.x + way.y * step.y >= 0;
}

bool Runner::MustWait() const {
  const Ref<Runner> other = Ahead();
  return other && other->canMove_;
}

// Whether the runner in the next cell will soon leave, so that this runner should wait instead of bumping. The other
// runner leaves if it crosses this runner's path, runs ahead in the same direction, or waits for a third one that
// leaves. `mostRunners` limits the recursion, because runners may wait for each other in a ring.
bool Runner::WillNextCellClear(size_t mostRunners) const {
  const Ref<Runner> other = Ahead();
  if (!other || !other->canMove_ || mostRunners == 0) return false;
  if (other->distanceLeft_ <= 0) return !other->Ahead() || other->WillNextCellClear(mostRunners - 1);
  const float along = Dot(WayOf(other->GetDirection()), WayOf(GetDirection()));
  return along == 0 || (along > 0 && other->setOutAt_ <= setOutAt_);
}

bool Runner::IsInSight() const {
  return MainCamera()->View().OverlapArea(Rect::Around(object.Position(), object.Parent().Scale())) > 0;
}

}  // namespace TapAway
