#include "levels/sorting/tube_items.h"

Sequence TubeItemsController::Play() {
  const int place = GameData::IndexOf(GameCategoryEnum::WaterSort, level_);
  board_ = SortBoard(GameData::waterSortLevelList().at(place - 1).tubeData, 1);
  FillTubes();
  Ref<TwoTaps> moves = TakeMoves();
  co_await Until([this] { return filling_.empty() && board_.IsFinished(); });
  moves.Remove();
  co_await FinishAfter(0s);
}

void TubeItemsController::FillTubes() {
  for (const SortTube& tube : board_.tubes) {
    tubes_.push_back(rack_.CreateCopy(emptyTube_));
    for (int kind : tube.kinds) {
      Node item = Items(tubes_.back()).CreateCopy(kinds_.Child(kind - 1));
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
  moves->onTap = {this, [this](Node tube) { TapTube(tube.Index()); }};
  moves->getLifted = [this] { return selected_ < 0 ? Node() : tubes_[selected_]; };
  moves->isAtRest = [this](Node tube) { return !filling_.contains(tube.Index()); };
  moves->canReceive = [this](Node to) { return board_.CanMove(selected_, to.Index()); };
  return moves;
}

void TubeItemsController::TapTube(int tube) {
  if (board_.IsFinished()) return;
  bool isFilled = !board_.tubes[tube].kinds.empty();
  int from = std::exchange(selected_, -1);
  if (from == tube) {
    Drop(tube);
  } else if (from >= 0 && board_.CanMove(from, tube)) {
    Run(Bring(from, tube));
  } else {
    if (from >= 0) Drop(from);
    if (isFilled) Lift(tube);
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

Sequence TubeItemsController::Bring(int from, int to) {
  Node item = TopOf(from), taker = tubes_[to];
  bool isSameRow = tubes_[from].LocalPosition().y == taker.LocalPosition().y;
  int place = board_.tubes[to].kinds.size();
  board_.Move(from, to);
  filling_.insert(to);
  item.StopTweens();
  item.SetParent(Items(taker));
  item.SetOrder(OrderOf(place));
  if (isSameRow) co_await item.LocalMoveTo({0, profile_.lifted}, 0.06s);
  else item.SetLocalPosition({0, profile_.lifted});

  WhenFalling(item);
  co_await Fall(item, HeightOf(place));
  WhenLanded(to);

  filling_.erase(to);
  if (board_.tubes[to].IsComplete()) room_.Cheer();
}

Sequence TubeItemsController::Fall(Node item, float rest) {
  co_await item.LocalMoveTo({.y = rest - 0.06f}, 0.4s);
  co_await item.LocalMoveTo({.y = rest + 0.04f}, 0.1s);
  co_await item.LocalMoveTo({.y = rest - 0.02f}, 0.07s);
  co_await item.LocalMoveTo({.y = rest}, 0.05s);
}

void TubeItemsController::MoveTop(int tube, float height) {
  TopOf(tube).StopTweens();
  TopOf(tube).LocalMoveTo({.y = height}, 0.35s);
}
