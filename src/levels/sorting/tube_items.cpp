#include "levels/sorting/tube_items.h"

#include "foundation/edges.h"
#include "levels/toolkit/guide/stirring.h"
#include "levels/toolkit/props/hops.h"

namespace {
constexpr int inOneRow = 4;
}

Sequence TubeItemsController::Play() {
  board_ = SortBoard(GameData::waterSortLevelList().at(currentLevel_ - 1).tubeData, 1);
  for (const std::vector<int>& move : begun_) board_.MoveAlike(move.at(0), move.at(1));
  FillTubes(board_.tubes);
  Ref<TwoTaps> moves = TakeMoves();
  co_await Sort();
  if (!latecomers_.empty()) {
    co_await 1.2s;
    co_await MakeRoom();
    BringMore();
    co_await Sort();
  }
  moves.Remove();
  co_await FinishAfter(Rejoice());
}

Sequence TubeItemsController::Sort() {
  auto isAtRest = [this] { return filling_.empty(); };
  co_await Until([=, this] { return isAtRest() && (board_.IsFinished() || HasOnlyHalves()); });
  if (HasOnlyHalves()) co_await JoinHalves();
  co_await Until(isAtRest);
}

// Of a large board. Small ones are over soon enough.
bool TubeItemsController::HasOnlyHalves() const {
  return std::ssize(tubes_) > inOneRow && board_.IsSorted() && !board_.IsFinished();
}

// The smaller ones hop over to their like.
Sequence TubeItemsController::JoinHalves() {
  const std::vector<SortTube>& tubes = board_.tubes;
  for (int from = 0; from < std::ssize(tubes); from++)
    for (int to = 0; to < std::ssize(tubes); to++) {
      const bool areAlike = from != to && tubes[from].Top() != 0 && tubes[from].Top() == tubes[to].Top();
      if (!areAlike || tubes[from].kinds.size() > tubes[to].kinds.size()) continue;
      PlaySound("cat_popup", 1, true);
      MoveTop(from, profile_.lifted);
      co_await 0.25s;
      Bring(from, to);
    }
}

// They hop, one above the other, tube after tube, and then whoever has looked on.
Sequence TubeItemsController::Rejoice() {
  for (Node tube : tubes_) {
    std::vector<Node> items = Items(tube).Children();
    if (items.empty()) continue;
    std::ranges::reverse(items);
    HopInTurn(items, {.height = 0.35, .up = 0.18s, .apart = 0.05s});
    co_await 0.12s;
  }
  constexpr Seconds show = 2.6s;
  room_.Rejoice();
  co_await show;
}

// Where there would be too many for one row, some leave that are done.
Sequence TubeItemsController::MakeRoom() {
  wholeMove_ = {-1, -1};
  while (std::ssize(tubes_) + std::ssize(latecomers_) > inOneRow) {
    SendOff(std::ranges::find_if(board_.tubes, &SortTube::IsFull) - board_.tubes.begin());
    co_await 0.3s;
  }
}

void TubeItemsController::SendOff(int tube) {
  Node leaving = tubes_[tube];
  board_.tubes.erase(board_.tubes.begin() + tube);
  tubes_.erase(tubes_.begin() + tube);
  leaving.SetParent(object);
  leaving.MoveTo({.x = BeyondLeftEdge(leaving)}, 0.6s, Ease::InQuad);
  leaving.Destroy(0.6s);
}

// From the right. Those that stand there already move up.
void TubeItemsController::BringMore() {
  const std::vector<SortTube> more(latecomers_.begin(), latecomers_.end());
  std::vector<float> before;
  for (Node tube : tubes_) before.push_back(tube.LocalPosition().x);
  board_.tubes.insert(board_.tubes.end(), more.begin(), more.end());
  FillTubes(more);
  for (size_t i = 0; i < tubes_.size(); i++) {
    constexpr float outOfSight = 8;
    const float place = tubes_[i].LocalPosition().x;
    const float from = i < before.size() ? before[i] : place + outOfSight;
    tubes_[i].LocalMoveTo({.x = place}, 0.9s, Ease::OutCubic).From({.x = from});
  }
  PlaySound("wood_move");
}

void TubeItemsController::FillTubes(const std::vector<SortTube>& tubes) {
  for (const SortTube& tube : tubes) {
    tubes_.push_back(rack_.CreateCopy(emptyTube_));
    for (int kind : tube.kinds) {
      Node item = Items(tubes_.back()).CreateCopy(kinds_.Child((kind - 1 + guise_) % kinds_.ChildCount()));
      int place = Items(tubes_.back()).ChildCount() - 1;
      item.SetLocalPosition({0, HeightOf(place)});
      item.SetOrder(OrderOf(place));
      item.Show();
    }
    tubes_.back().Show();
  }
  size_t count = tubes_.size();
  LayOutTubes(rack_, count <= 8 ? profile_.few : count <= 10 ? profile_.more : profile_.many, Child("Shelves"));
}

Ref<TwoTaps> TubeItemsController::TakeMoves() {
  Ref<TwoTaps> moves = object.Add<TwoTaps>();
  moves->parts = rack_;
  moves->tap = {this, [this](Node tube) { TapTube(NumberOf(tube)); }};
  moves->lifted = [this] { return selected_ < 0 ? Node() : tubes_[selected_]; };
  moves->isAtRest = [this](Node tube) { return !filling_.contains(NumberOf(tube)); };
  moves->isWelcome = [this](Node to) { return board_.CanMove(selected_, NumberOf(to)); };
  return moves;
}

int TubeItemsController::NumberOf(Node tube) const {
  const auto found = std::ranges::find(tubes_, tube);
  return found == tubes_.end() ? -1 : int(found - tubes_.begin());
}

void TubeItemsController::TapTube(int tube) {
  if (tube < 0 || board_.IsFinished() || HasOnlyHalves()) return;
  bool isFilled = !board_.tubes[tube].kinds.empty();
  int from = std::exchange(selected_, -1);
  if (from == tube) {
    Drop(tube);
  } else if (from >= 0 && board_.CanMove(from, tube)) {
    Bring(from, tube);
  } else {
    if (from >= 0) Drop(from);
    if (!isFilled || std::pair(from, tube) == wholeMove_) return;
    if (from >= 0) Stir(tubes_[tube]);
    Lift(tube);
  }
}

void TubeItemsController::Lift(int tube) {
  selected_ = tube;
  PlaySound("cat_popup");
  MoveTop(tube, profile_.lifted);
}

void TubeItemsController::Drop(int tube) {
  PlaySound("cat_fall");
  MoveTop(tube, HeightOf(board_.tubes[tube].kinds.size() - 1));
}

// What is like it and lies below it follows at once.
void TubeItemsController::Bring(int from, int to) {
  const int kind = board_.tubes[from].Top();
  Run(BringTop(from, to, 0s));
  wholeMove_ = {-1, -1};
  for (Seconds after = 0.12s; board_.tubes[from].Top() == kind && board_.CanMove(from, to); after += 0.12s) {
    Run(BringTop(from, to, after));
    wholeMove_ = {from, to};
  }
}

Sequence TubeItemsController::BringTop(int from, int to, Seconds after) {
  Node item = TopOf(from), taker = tubes_[to];
  const float step = tubes_[from].LocalPosition().y - taker.LocalPosition().y;
  const int place = board_.tubes[to].kinds.size();
  board_.Move(from, to);
  filling_.insert(to);
  item.StopMoving();
  item.SetParent(Items(taker));
  item.SetOrder(OrderOf(place));
  if (after > 0s) {
    co_await after;
    co_await item.LocalMoveTo({.y = profile_.lifted + step}, 0.15s);
  }
  if (step == 0) co_await item.LocalMoveTo({0, profile_.lifted}, 0.06s);
  else item.SetLocalPosition({0, profile_.lifted});

  WhenFalling(item);
  co_await Fall(item, HeightOf(place));
  WhenLanded(to);

  filling_.erase(filling_.find(to));
  if (filling_.contains(to) || !board_.tubes[to].IsFull()) co_return;
  taker.Child("Finish").Get<Particles>()->Play();
  room_.Cheer();
  WhenTogether(to);
  if (together_.insert(board_.tubes[to].Top()).second) Run(Invite(to, together_.size()));
}

Sequence TubeItemsController::Invite(int, int number) {
  room_.JoinIn(number);
  co_return;
}

Sequence TubeItemsController::Fall(Node item, float rest) {
  co_await item.LocalMoveTo({.y = rest - 0.06f}, 0.4s);
  co_await item.LocalMoveTo({.y = rest + 0.04f}, 0.1s);
  co_await item.LocalMoveTo({.y = rest - 0.02f}, 0.07s);
  co_await item.LocalMoveTo({.y = rest}, 0.05s);
}

void TubeItemsController::MoveTop(int tube, float height) {
  TopOf(tube).StopMoving();
  TopOf(tube).LocalMoveTo({.y = height}, 0.35s);
}
