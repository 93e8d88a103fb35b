#include "levels/storage/row_board.h"

#include "levels/toolkit/guide/mistake_hint.h"

void RowBoard::Carried(Ref<Item> item) {
  if (!item->place || rows_ == Rows::AnyOrder) return;
  std::vector<Ref<Item>> row = RowOf(item);
  float x = item.LocalPosition().x;
  if (rows_ == Rows::Sliding) {
    x = std::clamp(x, row.front()->finalPos.x, row.back()->finalPos.x);
    item.SetLocalPosition({.x = x});
    if (!std::ranges::all_of(row, [](Ref<Item> place) { return place->isTaken; })) return;
  }

  // Swaps with every item that the held one has passed, as a quick finger may pass several at once. In sliding rows,
  // items that stand in their own place are skipped.
  if (x < item->place->finalPos.x) std::ranges::reverse(row);
  for (Ref<Item> place : row) {
    float from = item->place->finalPos.x, at = place->finalPos.x;
    if (rows_ == Rows::Sliding && place->place == place) continue;
    if (place->isTaken && ((from < at && at <= x) || (x <= at && at < from))) Swap(item, place, 0.2s);
  }
}

Ref<Item> RowBoard::PlaceFor(Ref<Item> item) {
  if (!item->place || !PlaceBelow(item)) return PutAwayBoard::PlaceFor(item);
  const Vec at = item.LocalPosition();
  return std::ranges::min(RowOf(item), {}, [at](Ref<Item> place) { return Length(place->finalPos - at); });
}

void RowBoard::Missed(Ref<Item> item) {
  if (item->place && IsInTheWay(item, PlacesFor(item))) {
    SayNo(item);
    return Run(MoveToTarget(item, item->place));
  }
  if (rows_ != Rows::Sliding) Occupy(item, nullptr);
  PutAwayBoard::Missed(item);
}

Sequence RowBoard::MoveToTarget(Ref<Item> item, Ref<Item> place) {
  if (item->place && item->place != place && place->isTaken) Swap(item, place, rows_ == Rows::AnyOrder ? 0.2s : 0.3s);
  co_await PutAwayBoard::MoveToTarget(item, place);
  if (!IsInRow(item)) co_return;
  item.Get<Collider>()->SetEnabled(true);
  if (rows_ == Rows::Loose && item->place == place && place != item) ShakeSoftly(item);
}

bool RowBoard::IsDone(Ref<Item> place) const {
  if (!IsInRow(place)) return PutAwayBoard::IsDone(place);
  Ref<Item> item = place;  // the item that belongs there
  if (!item->place || (item->place != item && rows_ != Rows::AnyOrder)) return false;
  return picker_->Held() != item && Length(item.LocalPosition() - item->place->finalPos) < 0.001;
}

std::vector<Ref<Item>> RowBoard::RowOf(Ref<Item> item) const {
  std::vector<Ref<Item>> row = items_;
  std::erase_if(row, [&](Ref<Item> other) { return other->typeName != item->typeName; });
  std::ranges::sort(row, {}, [](Ref<Item> place) { return place->finalPos.x; });
  return row;
}

void RowBoard::Swap(Ref<Item> held, Ref<Item> place, Seconds time) {
  Ref<Item> other = *std::ranges::find(items_, place, [](Ref<Item> item) { return item->place; });
  std::swap(held->place, other->place);
  Run(MakeWay(other, time));
}

// The item passes behind the others, and can't be picked up on its way.
Sequence RowBoard::MakeWay(Ref<Item> item, Seconds time) {
  item.StopTweens();
  item.Get<Collider>()->SetEnabled(false);
  item.SetLayer(Layer::Default);
  item.SetOrder(0);
  item.ScaleTo(item->originScale, time);
  item.LocalRotateTo({0, 0, 0}, time);
  co_await item.LocalMoveTo(item->place->finalPos, time);
  item.SetOrder(item->place->originOrder);
  item.Get<Collider>()->SetEnabled(true);
}
