#include "puzzles/tap_away/runner.h"

#include "engine/time.h"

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

// ---- Strokes

void Strokes::Begin(const Finger& finger, Ref<Runner> first) {
  finger_ = first ? finger.index : nobody;
  if (!first) return;
  way_ = first->GetDirection();
  taps_++;
}

bool Strokes::BringRow(Ref<Runner> one) {
  if (!one || !one->IsAtRest()) return false;
  const std::map<Cell, Ref<Runner>> resting = Resting();
  const Ref<Runner> first = RowOf(resting, one, one->GetDirection()).back();
  const Row row = RowOf(resting, first, Opposite(one->GetDirection()));
  if (row.size() < 2 || first->WayAhead() != Runner::Way::Free) return false;
  taken_.insert(taken_.end(), row.begin(), row.end());
  return true;
}

void Strokes::Take(const Callback<Ref<Runner>>& send) {
  bool goesOn = false;  // then it may still take what is in the way
  for (const Finger& finger : Fingers())
    if (finger.index == finger_ && finger.isSwiping && !finger.isOverUI) {
      SweepOver(finger.position - finger.delta, finger.position);
      goesOn = !finger.isLifted;
    }
  const std::vector<Ref<Runner>> waiting = std::exchange(taken_, {});
  for (Ref<Runner> one : waiting) {
    if (!one || one->CanMove()) continue;
    if (!one->IsAtRest()) {  // a turning block carries it
      taken_.push_back(one);
      continue;
    }
    const Runner::Way way = one->WayAhead(waiting);
    if (way == Runner::Way::Free) send(one);
    if (way == Runner::Way::Busy || (way == Runner::Way::Blocked && goesOn)) taken_.push_back(one);
  }
}

void Strokes::SweepOver(Vec from, Vec to) {
  constexpr int looks = 4;  // a quick finger passes more than one in a frame
  for (int i = 1; i <= looks; i++)
    for (Node touched : Pick(from + (to - from) * (float(i) / looks)))
      if (Ref<Runner> one = touched.Get<Runner>();
          one && one->GetDirection() == way_ && !std::ranges::count(taken_, one))
        isKnown_ = true, taken_.push_back(one);
}

Sequence Strokes::ShowHow() {
  constexpr int patience = 3;  // taps
  constexpr size_t worthAStroke = 3;
  constexpr Seconds stroke = 1.2s;
  std::vector<Ref<Runner>> row;
  for (int seen = patience - 1; row.size() < worthAStroke; row = Longest(), seen = taps_)
    co_await Until([&] { return taps_ > seen; });
  if (isKnown_) co_return;
  const Lasting hand = ShowStrokeGuide(object.Parent(), {row.front().Position(), row.back().Position()}, stroke);
  const auto isLeaving = [](Ref<Runner> one) { return !one || one->CanMove(); };
  co_await Until(
      [=, late = GameTime() + 4 * stroke] { return GameTime() > late || std::ranges::any_of(row, isLeaving); });
}

std::map<Cell, Ref<Runner>> Strokes::Resting() const {
  std::map<Cell, Ref<Runner>> resting;
  for (Ref<Runner> one : object.All<Runner>())
    if (one->IsAtRest()) resting[one->Where()] = one;
  return resting;
}

Strokes::Row Strokes::RowOf(const std::map<Cell, Ref<Runner>>& resting, Ref<Runner> first, E_TapeDirection along) {
  Row row;
  for (auto next = resting.find(first->Where());
       next != resting.end() && next->second->GetDirection() == first->GetDirection();
       next = resting.find(next->first.Next(along)))
    row.push_back(next->second);
  return row;
}

// A straight row that can leave in one go
Strokes::Row Strokes::Longest() const {
  const std::map<Cell, Ref<Runner>> resting = Resting();
  Row longest;
  for (const auto& [cell, first] : resting)
    for (E_TapeDirection along : clockwise) {
      const Row row = RowOf(resting, first, along);
      const auto isStuck = [&](Ref<Runner> one) { return one->WayAhead(row) == Runner::Way::Blocked; };
      if (row.size() > longest.size() && first->WayAhead() == Runner::Way::Free && std::ranges::none_of(row, isStuck))
        longest = row;
    }
  return longest;
}
COMPONENT(Strokes);

// ---- The last ones

bool LastOnes::AreFew(int ofAll) const {
  const int few = 5 + std::max(0, ofAll - 30) / 2;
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
