/*
 * Moves picked toys into the tray, merges three of a kind, and throws toys back on undo. The
 * backpack holds the order of the toys and is changed at once, while the animations follow later.
 * A pick inserts the toy and shifts those behind it; its callbacks then report the landing and
 * look for a triple. As data and picture differ for a while, the checks for a full tray and for a
 * triple also ask the toys where they are.
 */
#include "puzzles/triple_match/backpack_manager.h"

#include "engine/messages.h"
#include "puzzles/triple_match/event_name.h"

namespace TripleMatch {

constexpr Seconds oneAfterAnother = 0.03s;
constexpr float aboveBanner = 1;

void BackpackManager::AdjustForBanner(bool isActive) {
  tray_->Lift(isActive ? aboveBanner : 0);
  area_->MakeRoomInFront(isActive ? aboveBanner : 0);
  UpdatePos(false);
}

// ---- Picking toys

bool BackpackManager::TryPickItem(Ref<Item> item) {
  const std::string name = item->ItemName();
  UpdatePos(true);
  const std::optional<int> slot = backpack_.Insert(name, item);
  if (!slot) return false;
  const std::vector<Ref<Item>> items = backpack_.Items();
  // Toys behind the new one move up, each 0.03 s after the one before. With the new toy in slot 2,
  // slot 3 starts at once, slot 4 after 0.03 s.
  for (int i = *slot + 1; i < int(items.size()); i++) items[i]->PlayMoveNewPos(i, oneAfterAnother * (i - *slot - 1));
  UpdateTips(name);
  item->PlayPickAnim(tray_, *slot, {this, [=, this] { OnLanded(name); }}, {this, [=, this] { CheckCombine(name); }});
  return true;
}

void BackpackManager::UpdatePos(bool doAnimation) {
  backpack_.CloseGaps();
  const std::vector<Ref<Item>> items = backpack_.Items();
  for (int i = 0; i < int(items.size()); i++) items[i]->PlayMoveNewPos(i, doAnimation ? oneAfterAnother * i : 0s);
}

void BackpackManager::UpdateTips(std::string_view picked) {
  // Warns when one slot is left, unless the picked toy completes a triple, which will free three
  // slots.
  tray_->Warn(backpack_.GetBlankCount() == 1 && backpack_.Count(picked) < triple);
}

int BackpackManager::CountFlying(std::string_view name) const {
  auto isOnItsWay = [&](Ref<Item> item) { return item->IsInJump() && item->ItemName() == name; };
  return int(std::ranges::count_if(backpack_.Items(), isOnItsWay));
}

void BackpackManager::OnLanded(const std::string& name) {
  Send(EventName::CollectItemEvent, name, false);
  Send(EventName::UpdateCollectNum, name);
  CheckGameOver();
}

void BackpackManager::CheckGameOver() {
  const std::vector<Ref<Item>> items = backpack_.Items();
  // While a toy is still in the air, the decision is left to its landing, which calls this again.
  if (!IsFull() || std::ranges::any_of(items, [](Ref<Item> item) { return item->IsInJump(); })) return;
  tray_->Warn(false);
  for (Ref<Item> item : items) item->PlayFullAnim();
  onFull_();
}

void BackpackManager::AfterMoves(Seconds) {
  const std::vector<Ref<Item>> items = backpack_.Items();
  for (int slot = 0; slot < slotCount; slot++)
    tray_->ShowShadow(slot, std::ranges::any_of(items, [=](Ref<Item> item) { return item->StandsOn(slot); }));
}

// ---- Merging

void BackpackManager::CheckCombine(const std::string& name) {
  // Counts only toys that are bound for the slot they hold in the data; others may still have to
  // move over.
  auto slots = backpack_.FindTriple(name, [](Ref<Item> item, int slot) { return item->IsBoundFor(slot); });
  if (slots) Run(Combine(*slots));
  else UpdatePos(true);
}

// The three slots are free at once, while the merge animation is still playing.
Sequence BackpackManager::Combine(std::array<int, triple> slots) {
  auto itemIn = [this](int slot) { return backpack_.AllSlots()[slot]->item; };
  // Taken out before Remove empties the slots, as the toys are needed until the merge has played.
  const Ref<Item> left = itemIn(slots[0]), middle = itemIn(slots[1]), right = itemIn(slots[2]);
  const std::string name = middle->ItemName();
  const Vec center = tray_->PlaceOf(slots[1]);
  Send(EventName::CombineItemEvent, name);
  for (Ref<Item> item : {left, middle, right}) backpack_.Remove(item);

  // Keeps CanUndo false until the animation is over.
  merges_++;
  left->MoveCenter(center);
  right->MoveCenter(center);
  co_await middle->PlayCombine(center);
  merges_--;

  for (Ref<Item> item : {left, middle, right}) item.Destroy();
  Send(EventName::UpdateCollectNum, name);
  UpdatePos(true);
  UpdateTips();
}

// ---- Undo

bool BackpackManager::CanUndo() const {
  return merges_ == 0 && !undoing_.IsRunning() && backpack_.GetBlankCount() < slotCount;
}

// Throws back the toys that are in the backpack now. Toys that the player picks while the broom is moving stay there.
Sequence BackpackManager::UndoAllItem() {
  // Works on a copy of the slots from the start of the sweep, so toys that are picked or shifted
  // later don't change which ones go back.
  auto passed = [this, slots = backpack_.AllSlots()](int slot) {
    if (slots[slot]) BackpackItemUndo(slots[slot]->item);
  };
  co_await tray_->Sweep({this, passed});
  undoing_ = {};  // ends the undo first, because IsFull() is always false during an undo
  UpdatePos(true);
  CheckGameOver();
}

void BackpackManager::BackpackItemUndo(Ref<Item> item) {
  if (!item || !backpack_.Remove(item)) return;  // the toy has merged meanwhile
  // A toy in the air has not been reported as collected yet, so there is nothing to take back.
  if (!item->IsInJump()) Send(EventName::CollectItemEvent, item->ItemName(), true);
  item->Undo(area_->NearEdge());
  UpdateTips();
}

}  // namespace TripleMatch
