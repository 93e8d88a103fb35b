#include "levels/sorting/tube_items.h"

Sequence TubeItemsController::Play() {
  board_ = SortBoard(GameData::waterSortLevelList().at(currentLevel_ - 1).tubeData, 1);
  FillTubes();
  Sequence taps = TakeTaps();
  Ref<DragBetween> drags = TakeDrags();
  co_await Until([this] { return filling_.empty() && board_.IsFinished(); });
  taps.Stop();
  drags.Remove();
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

Sequence TubeItemsController::TakeTaps() {
  for (;;) {
    Node tapped = co_await Tapped(rack_);
    Hear(tapped.Index());
  }
}

void TubeItemsController::Hear(int tube) {
  constexpr int twoMoves = 4;  // whoever drums on the glass isn't answered for minutes
  if (nextTaps_.size() < twoMoves) nextTaps_.push_back(tube);
  AnswerTaps();
}

// In their order, so that none is taken for the other of its pair
void TubeItemsController::AnswerTaps() {
  if (board_.IsFinished()) nextTaps_.clear();
  while (!nextTaps_.empty() && !filling_.contains(nextTaps_.front())) {
    const int tube = nextTaps_.front();
    nextTaps_.pop_front();
    TapTube(tube);
  }
}

Ref<DragBetween> TubeItemsController::TakeDrags() {
  Ref<DragBetween> drags = object.Add<DragBetween>();
  drags->parts = rack_;
  drags->tap = {this, [this](Node tube) { Hear(tube.Index()); }};
  drags->lifted = [this] { return selected_ < 0 ? Node() : tubes_[selected_]; };
  drags->waiting = [this] { return nextTaps_.empty() ? Node() : tubes_[nextTaps_.back()]; };
  drags->isWelcome = [this](Node to) { return board_.CanMove(selected_, to.Index()); };
  return drags;
}

void TubeItemsController::TapTube(int tube) {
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
  item.StopMoving();
  item.SetParent(Items(taker));
  item.SetOrder(OrderOf(place));
  if (isSameRow) co_await item.LocalMoveTo({0, profile_.lifted}, 0.06s);
  else item.SetLocalPosition({0, profile_.lifted});

  WhenFalling(item);
  co_await Fall(item, HeightOf(place));
  WhenLanded(to);

  filling_.erase(to);
  if (board_.tubes[to].IsFull()) {
    taker.Child("Finish").Get<Particles>()->Play();
    room_.Cheer();
  }
  AnswerTaps();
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
