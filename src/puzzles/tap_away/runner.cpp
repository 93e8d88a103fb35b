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
  if (wayLeft_ > 0) return true;
  const std::optional<Piece> next = board_->At(cell_.Next(GetDirection()));
  if (!next || next->kind == Piece::Slide) return true;
  Bump();
  onBump(*next);
  return false;
}

Runner::Way Runner::WayAhead(const std::vector<Ref<Runner>>& next) const {
  const E_TapeDirection direction = GetDirection();
  const std::vector<Ref<Runner>> all = object.Parent().All<Runner>();
  bool isBusy = board_->Has(cell_.Next(direction), Piece::Arrow);
  for (auto ahead = board_->FirstOnWay(cell_, direction); ahead && !board_->Has(*ahead, Piece::Slide);
       ahead = board_->FirstOnWay(*ahead, direction)) {
    const auto other = std::ranges::find(all, *ahead, [](Ref<Runner> one) { return one->Where(); });
    const bool isNext = other != all.end() && std::ranges::count(next, *other) > 0;
    if (other == all.end() || !((*other)->CanMove() || isNext)) return Way::Blocked;
    isBusy |= isNext || (*other)->GetDirection() != direction;
  }
  return isBusy ? Way::Busy : Way::Free;
}

void Runner::TryMove() {
  flight_ = {flight_.gain};
  canMove_ = true;
}

void Runner::Vanish() {
  if (!slide_) board_->pieces.erase(cell_);
  object.Destroy();
}

void Runner::EveryPhysicsStep(Seconds step) {
  if (!canMove_) return;
  wayLeft_ -= flight_.Step(step) / object.Parent().Scale().x;
  while (wayLeft_ < 0 && !slide_) TakeNextCell();
  object.SetLocalPosition(PlaceOf(cell_) - WayOf(GetDirection()) * wayLeft_);
  if (slide_) object.SetAlpha(std::clamp(2 * wayLeft_, 0.f, 1.f));
  if (slide_ ? wayLeft_ > 0 : IsInSight()) return;
  onLeave(slide_);
  Vanish();
}

void Runner::TakeNextCell() {
  if (!CheckCanMove()) {
    canMove_ = false;
    wayLeft_ = 0;
    return;
  }
  board_->pieces.erase(cell_);
  cell_ = cell_.Next(GetDirection());
  slide_ = board_->At(cell_);
  if (!slide_) board_->pieces[cell_] = piece_;
  wayLeft_ += 1;
}

bool Runner::IsInSight() const {
  return MainCamera()->View().OverlapArea(Rect::Around(object.Position(), object.Parent().Scale())) > 0;
}

bool LastOnes::AreFew() const {
  constexpr int few = 5;
  return std::ranges::count_if(object.All<Runner>(), [](Ref<Runner> one) { return one->IsAtRest(); }) <= few;
}

void LastOnes::Follow(Callback<Ref<Runner>> send) {
  if (!DoFollow()) following_ = FollowInTurn(std::move(send));
}

Sequence LastOnes::FollowInTurn(Callback<Ref<Runner>> send) {
  constexpr Seconds beat = 0.35s;  // slow enough to see one after the other
  for (bool isDone = false; !isDone;) {
    co_await beat;
    const std::vector<Ref<Runner>> left = object.All<Runner>();
    const auto next = std::ranges::find_if(
        left, [](Ref<Runner> one) { return one->IsAtRest() && one->WayAhead() == Runner::Way::Free; });
    if (next != left.end()) send(*next);
    else isDone = std::ranges::none_of(left, [](Ref<Runner> one) { return one->CanMove(); });
  }
}
COMPONENT(LastOnes);

}  // namespace TapAway
