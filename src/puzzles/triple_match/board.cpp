#include "puzzles/triple_match/board.h"

#include <sstream>

#include "engine/random.h"
#include "game/level.h"
#include "puzzles/triple_match/item_look.h"

namespace TripleMatch {

namespace {

// The scale of the toys; the fewer, the larger. Up to thirty lie side by side, so that none slides when its neighbour
// is taken; more make a pile.
float SizeAmong(int count) {
  const float fitting = count <= 30 ? std::sqrt(50.f / float(count)) : std::cbrt(140.f / float(count));
  return std::clamp(fitting, 1.f, 1.55f) * GameData::BaseScale();
}

std::vector<std::string> Entries(const std::string& list) {
  std::vector<std::string> entries;
  std::istringstream text(list);
  for (std::string entry; std::getline(text, entry, ',');) entries.push_back(entry);
  return entries;
}

}  // namespace

void Board::Build(GameData::DataSource_LevelTable level, Ref<SceneManager> area, bool isFirst,
                  Callback<Ref<Item>> picked) {
  picked_ = std::move(picked);
  object.SetAngles(MainCamera().Angles());
  level.RefreshData();
  const std::vector<std::string> sequence = Entries(level.Sequence);
  const int count = int(sequence.size());
  const SpawnPlaces room = area->SetItemCreateHigh();
  const bool isInRows = isFirst && sequence.size() <= guidePos.size();
  const std::vector<Vec> places =
      isInRows ? std::vector(guidePos.begin(), guidePos.end()) : room.GenerateItemPosition(count);

  for (size_t i = 0; i < sequence.size(); i++) {
    const CsvRow* row = level.GetItemConfig(sequence[i]);
    Ref<Item> item = row ? CreateItem(*row, SizeAmong(count)) : nullptr;
    if (!item) continue;
    item.SetPosition(places[i]);
    if (isInRows) item.Get<Body3D>()->Sleep();
    if (!isFirst)  // random rotation; in the first level, all toys face the player
      item.SetAngles({Random::Float(0, 360), Random::Float(0, 360), Random::Float(0, 360)});
  }
  EnableTouchInput();
}

Ref<Item> Board::CreateItem(const CsvRow& row, float size) {
  Ref<Toy> toy = object.Create(row["id"]).Add<Toy>();
  toy->SetKind(row["prefab"]);
  if (!toy->Shape()) {
    toy.Destroy();
    return nullptr;
  }
  toy.SetColor(DyeOf(row));
  Ref<Item> item = toy.Add<Item>();
  item->Init(size);
  return item;
}

Items Board::GetAllItems() const {
  Items items = object.All<Item>();
  std::erase_if(items, [](Ref<Item> item) { return !item->IsOnBoard(); });
  return items;
}

Items Board::GetItems(std::string_view name, int count) const {
  Items items = GetAllItems();
  std::erase_if(items, [&](Ref<Item> item) { return item->ItemName() != name; });
  Random::Shuffle(items);
  items.resize(int(items.size()) < count ? 0 : count);
  return items;
}

// ---- The toy under the finger is highlighted, and picked when the finger is lifted

void Board::EveryFrame(Seconds) {
  if (locks_.Any()) Select(nullptr);
}

void Board::HandleFingerDown(const Finger& finger) { Touch(begunOn_ = ItemUnder(finger)); }
void Board::HandleFingerUpdate(const Finger& finger) { Touch(ItemHeldBy(finger)); }

void Board::HandleFingerUp(const Finger& finger) {
  Ref<Item> item = ItemHeldBy(finger);
  if (item && item->IsGuide) return;  // a locked toy stays highlighted
  if (item && finger.isLifted) picked_(item);
  Select(nullptr);
}

void Board::Touch(Ref<Item> item) {
  if (item && item != selected_) PlaySound("tripleMatch_collectItem");
  Select(item);
}

// The toy that the finger selects. A tap keeps the toy it began on, even if the toy tumbles away or the thumb rolls. A
// swipe selects the toy that is now under the finger, or the one it began on if the finger is over the backpack.
Ref<Item> Board::ItemHeldBy(const Finger& finger) const {
  const bool isTap = !finger.isSwiping && !finger.isOverUI && !locks_.Any();
  if (isTap && selected_ && selected_->IsOnBoard()) return selected_;
  if (const Ref<Item> under = ItemUnder(finger)) return under;
  const bool isBrought = finger.isSwiping && !locks_.Any() && object.GetInParents<Tray>()->IsUnder(finger.position);
  return isBrought && begunOn_ && begunOn_->IsOnBoard() ? begunOn_ : nullptr;
}

// The toy that is visible at the finger or, if there is none, lies close to it. A toy that is still flying back hides
// the toys behind it.
Ref<Item> Board::ItemUnder(const Finger& finger) const {
  if (locks_.Any() || finger.isOverUI) return nullptr;
  if (!isFromCamera) return ItemNear(finger.position);
  std::vector<Ref<Toy>> toys;
  for (Ref<Item> item : object.All<Item>())
    if (item->IsOnBoard() || item->IsComingBack()) toys.push_back(item.Get<Toy>());
  const Ref<Toy> seen = ToySeenAt(finger.position, toys);
  if (!seen) return ItemNear(finger.position);
  const Ref<Item> item = seen.Get<Item>();
  return item->IsOnBoard() ? item : nullptr;
}

Ref<Item> Board::ItemNear(Vec point) const {
  const HitFilter toys{.objectLayer = pickLayer};
  std::vector<Hit> hits = HitsUnder(point, isFromCamera ? checkRadius_ : 0, toys);
  if (!isFromCamera && !hits.empty())
    hits = HitsIn3D({hits[0].point.x, 50, hits[0].point.z}, {0, -100, 0}, checkRadius_, toys);
  return hits.empty() ? nullptr : hits[0].collider.Get<Item>();
}

void Board::Select(Ref<Item> item) {
  if (selected_ && selected_ != item) selected_->CancelSelected();
  selected_ = item;
  if (item) item->Selected();
}
COMPONENT(Board);

}  // namespace TripleMatch
