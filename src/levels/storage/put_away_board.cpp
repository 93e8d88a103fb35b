#include "levels/storage/put_away_board.h"

#include "engine/body.h"
#include "levels/toolkit/guide/mistake_hint.h"

namespace {

bool Fits(Ref<Item> item, Ref<Item> place) {  // true also if the place is taken
  return item->typeName.empty() ? place == item : place->typeName == item->typeName;
}

}  // namespace

PutAwayBoard::PutAwayBoard(std::string_view objects) : objects_(Child(objects)) {
  picker_->ignores = {"Collider"};
  picker_->takesInPassing = picker_->takesWhileResting = true;
  picker_->stopsMoves = picker_->sways = picker_->avoidsButtons = true;
  picker_->keepsGrip = false;
  picker_->lift = Picker::Lift::AboveFinger;
  picker_->liftTime = 0.15s;
  picker_->choose = [this](Node hit, const Finger& finger) {
    Ref<Item> item = hit.Get<Item>();
    if (!item) {
      Touch(hit, finger);
      return Node();
    }
    picker_->height = lift_ - item->shift.y;
    picker_->onlySideways = Slides(item) ? Picker::Words{item.Name()} : Picker::Words{};
    return hit;
  };
  // Ignores nodes that aren't items: levels that replace `choose` may let the player drag such nodes, too.
  picker_->onTake = {this, [this](Node node) {
                       Ref<Item> item = node.Get<Item>();
                       if (!item) return;
                       if (item->initPos == Vec()) item->initPos = picker_->TakenFrom();
                       PickUp(item);
                     }};
  picker_->onMove = {this, [this](Node node) {
                       if (node.Get<Item>()) Carried(node.Get<Item>());
                     }};
  picker_->onDrop = {this, &PutAwayBoard::Drop};
}

Sequence PutAwayBoard::Play() {
  co_await PutAllAway();
  co_await FinishAfter(0s);
}

Sequence PutAwayBoard::PutAllAway() {
  ScanItems();
  picker_->EnableTouchInput();
  for (Ref<Item> item : items_) FlyToStart(item);
  co_await AllInPlace();
}

Sequence PutAwayBoard::AllInPlace() {
  Ref<MistakeHint> mistakeHint = object.Add<MistakeHint>();
  mistakeHint->whatIsWrong = [this] { return Misplaced(); };
  co_await Until([this] { return std::ranges::all_of(items_, [this](Ref<Item> place) { return IsDone(place); }); });
  mistakeHint.Remove();
  picker_->DismissTouchInput();
}

std::vector<Node> PutAwayBoard::Misplaced() const {
  std::vector<Node> wrong;
  for (Ref<Item> item : items_) {
    if (item->place ? IsDone(item->place) : item->typeName.empty() && IsDone(item)) continue;
    if (!item.IsShown() || !IsOnAPlace(item)) return {};  // no hint yet: this item doesn't lie on any place
    wrong.push_back(item);
  }
  return wrong;
}

// Whether the item lies on a place, right or wrong. Always false for items with a physics body, because the player
// doesn't decide where they come to rest.
bool PutAwayBoard::IsOnAPlace(Ref<Item> item) const {
  const Vec point = item.LocalPosition() + item->shift;
  return !item.Get<Body>() &&
         std::ranges::any_of(items_, [=](Ref<Item> place) { return place->finalRect.Contains(point); });
}

void PutAwayBoard::LayOut() {
  ScanItems();
  picker_->EnableTouchInput();
  for (Ref<Item> item : items_) {
    item.SetPosition(item->initPos);
    item.SetAngles(item->initEulerAngles);
  }
}

void PutAwayBoard::ScanItems() {
  Layer layer = Layer::Bottom;
  for (Node part : object.Children()) {
    if (part == objects_) layer = Layer::Mid;
    else part.SetLayer(layer);
  }

  for (Node child : objects_.Children()) {
    std::vector<Node> nodes = child.Children();
    Vec size = child.SpriteSize() * (child.Scale().x * rectScale_);
    if (nodes.empty() || (size != Vec() && !child.NameContains("Group"))) {
      Ref<Item> item = AddItem(child, size, size);
      if (child.NameContains("PerPos")) item->typeName = child.Name().substr(0, child.Name().find('_'));
      continue;
    }
    size_t first = items_.size();
    for (Node node : nodes)
      AddItem(node, node.SpriteSize() * (child.Scale().x * rectScale_),
              node.SpriteSize() + Vec{groupMargin_, groupMargin_});
    if (!child.NameContains("Group")) continue;
    Rect all = items_[first]->finalRect;
    for (size_t i = first; i < items_.size(); i++) all.Encapsulate(items_[i]->finalRect);
    for (size_t i = first; i < items_.size(); i++) items_[i]->finalRect = all;
  }
  topOrder_ = items_.size() + 1;
}

Ref<Item> PutAwayBoard::AddItem(Node node, Vec touchSize, Vec usualTarget) {
  // Minimum size of a drop area, as players can't drop a small item more precisely
  const float narrowest = 1.5f * Picker::UsualHeight();
  if (!node.Get<Collider>()) node.Add<BoxCollider>()->SetSize(touchSize);
  Ref<Item> item = node.Add<Item>();
  items_.push_back(item);
  item->originOrder = items_.size();
  item.SetLayer(Layer::Bottom);
  item.SetOrder(item->originOrder);
  if (item->targetSize == Vec())
    item->targetSize = {std::max(usualTarget.x, narrowest), std::max(usualTarget.y, narrowest)};
  item->finalRect = Rect::Around(item->finalPos + item->shift, item->targetSize);
  return item;
}

void PutAwayBoard::FlyToStart(Ref<Item> item) {
  item.SetPosition({0, 0, 0});
  item.SetScale(0);
  if (moveSpeed_ > 0) {
    Seconds flight{Length(item->initPos) / moveSpeed_};
    item.MoveTo(item->initPos, flight, moveEase_);
    item.ScaleTo(item->originScale, flight + 0.2s, Ease::Linear);
    item.SetLocalAngles(item->initEulerAngles);
  } else {
    item.MoveTo(item->initPos, moveDuration_, moveEase_);
    item.ScaleTo(item->originScale, scaleDuration_, Ease::Linear);
    item.RotateTo(item->initEulerAngles, rotateDuration_, Ease::Linear);
  }
}

// ---- Picking up and dropping

void PutAwayBoard::RaiseFromTheSpot() {
  picker_->lift = Picker::Lift::Raised;
  picker_->avoidsButtons = picker_->takesWhileResting = false;
}

Sequence PutAwayBoard::HandsOff(Awaitable move) {
  picker_->DismissTouchInput();
  co_await move;
  picker_->EnableTouchInput();
}

void PutAwayBoard::PickUp(Ref<Item> item) {
  item.SetLayer(Layer::Top);
  BringToFront(item);
  item.ScaleTo(item->originScale * 1.05, 0.2s);
  item.LocalRotateTo({0, 0, 0}, 0.2s);
}

void PutAwayBoard::Touch(Node, const Finger&) { picker_->LetGo(); }

void PutAwayBoard::Drop(Node node) {
  Ref<Item> item = node.Get<Item>();
  if (!item) return;
  Carried(item);
  PutDown(item);
  if (Ref<Item> place = picker_->FindWhereLetGo(item, [&] { return PlaceFor(item); })) {
    Run(MoveToTarget(item, place));
    if (praisesAtDrop_) Praise();
  } else {
    Missed(item);
  }
}

void PutAwayBoard::PutDown(Ref<Item> item) { item.ScaleTo(item->originScale, 0.31s); }

void PutAwayBoard::Praise(bool again) {
  PlaySound(rightSound_, 1, again);
  if (!onlooker_.empty()) object.Child(onlooker_).Get<Puppet>()->Play("cheers");
}

void PutAwayBoard::Missed(Ref<Item> item) {
  item.LocalRotateTo({0, 0, item->initEulerAngles.z}, 0.2s);
  if (!item.Get<Body>()) KeepPlacesFree(item);  // items with a physics body fall down by themselves
}

// After a tap, returns the item to where it was picked up. If the item covers a place there, it is sent on to its start
// position.
Sequence PutAwayBoard::SinkBack(Ref<Item> item) {
  const Vec place = picker_->TakenFrom();
  co_await item.MoveTo(place, 0.2s);
  if (place != item->initPos) SendBackIfInTheWay(item, PlacesFor(item), item->initPos, item->initPos);
}

// ---- Places

// An item with a type can be dropped on any place of that type, even on a taken one. It gets the nearest free place, or
// the first free one if the places have "ByOrder" in their names.
Ref<Item> PutAwayBoard::PlaceFor(Ref<Item> item) {
  Ref<Item> below = PlaceBelow(item);
  if (!below || item->typeName.empty()) return below;

  auto way = [&](Ref<Item> place) { return Length(place->finalPos - item.LocalPosition()); };
  Ref<Item> nearest;
  for (Ref<Item> place : items_) {
    if (place->typeName != item->typeName || place->isTaken) continue;
    if (place.NameContains("ByOrder")) return place;
    if (!nearest || way(place) < way(nearest)) nearest = place;
  }
  return nearest;
}

Ref<Item> PutAwayBoard::PlaceBelow(Ref<Item> item) const {
  for (Ref<Item> place : items_) {
    if (Fits(item, place) && place->finalRect.Contains(item.LocalPosition() + item->shift)) return place;
  }
  return nullptr;
}

Sequence PutAwayBoard::MoveToTarget(Ref<Item> item, Ref<Item> place) {
  item.Get<Collider>()->SetEnabled(false);
  item.SetOrder(place->originOrder);
  Occupy(item, place);
  co_await item.LocalMoveTo(place->finalPos, glide_);
  item.SetLayer(Layer::Default);
  place->isFinish = true;
}

Sequence PutAwayBoard::DropInFrom(Vec above, Ref<Item> item, Ref<Item> place) {
  item.Get<Collider>()->SetEnabled(false);
  co_await item.LocalMoveTo(above, glide_);
  item.SetLayer(Layer::Default);
  co_await PutAwayBoard::MoveToTarget(item, place);
  Praise();
}

void PutAwayBoard::Occupy(Ref<Item> item, Ref<Item> place) {
  if (item->place) item->place->isTaken = item->place->isFinish = false;
  item->place = place;
  if (place) place->isTaken = true;
}

// Returns the places that the item must not cover. Free places that fit the item are excepted, unless the item was
// dropped on a fitting place and not accepted there.
OwnPlaces PutAwayBoard::PlacesFor(Ref<Item> item) const {
  const bool isRefused = bool(PlaceBelow(item));
  OwnPlaces places;
  for (Ref<Item> place : items_) {
    if (!place.IsShown()) continue;
    places.push_back({Fits(item, place) && !isRefused && !place->isTaken ? Node(item) : Node(), place->picture});
  }
  return places;
}

void PutAwayBoard::KeepPlacesFree(Ref<Item> item) {
  if (picker_->HasHardlyMoved()) return Run(SinkBack(item));
  SendBackIfInTheWay(item, PlacesFor(item), picker_->TakenFrom(), item->initPos);
}

void PutAwayBoard::DrawDebug() {
  for (Ref<Item> item : items_)
    if (item.IsShown()) DrawOutline(item->finalRect, "#00FFFF");
}
COMPONENT(Item);
