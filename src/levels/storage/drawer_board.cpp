#include "levels/storage/drawer_board.h"

// ---- A drawer

Sequence Drawer::Slide(bool open) {
  co_await Until([this] { return !isMoving && coming == 0; });
  if (isOpen == open) co_return;
  isOpen = open;
  isMoving = true;
  if (open) ShowLook();
  co_await object.LocalMoveTo({.y = open ? openY : closedY}, 0.5s);
  if (!open) ShowLook();
  isMoving = false;
}

Sequence Drawer::Take(Node node) {
  co_await Until([this] { return !isMoving; });
  node.SetParent(object);
  coming--;
}

void Drawer::ShowLook() {
  if (!closedLook) return;
  object.SetColor({1, 1, 1, isOpen ? 1.f : 0.f});
  closedLook.Show(!isOpen);
}

// ---- The board

void DrawerBoard::AddDrawer(char letter, Ref<Drawer> drawer, float openY, float closedY) {
  drawer->letter = letter;
  drawer->openY = openY;
  drawer->closedY = closedY;
  drawer.SetOrder(0);  // draws the drawer and the items in it as one group
  if (drawer->closedLook) drawer->closedLook.SetLayer(Layer::Mid);
  drawer.Add<BoxCollider>();
  drawer->ShowLook();
  drawers_.push_back(drawer);
}

Sequence DrawerBoard::CloseDrawers() {
  for (Ref<Drawer> drawer : drawers_) co_await drawer->Slide(false);
}

void DrawerBoard::Touch(Node other, const Finger& finger) {
  Ref<Drawer> drawer = other.Get<Drawer>();
  if (drawer && !finger.isNew) return;  // the finger only slides over the drawer
  PutAwayBoard::Touch(other, finger);
  if (!drawer || drawer->isMoving) return;
  guide_.Stop();
  PlaySound(slideSound_);
  Run(drawer->Slide(!drawer->isOpen));
}

Ref<Item> DrawerBoard::PlaceFor(Ref<Item> item) {
  Ref<Item> place = PutAwayBoard::PlaceFor(item);
  Ref<Drawer> goal = DrawerOf(item);
  if (!place || !goal) return place;
  for (Ref<Drawer> drawer : drawers_) {
    if (drawer == goal) break;
    if (drawer->isOpen) return nullptr;
  }
  return goal->isOpen ? place : nullptr;
}

Sequence DrawerBoard::MoveToTarget(Ref<Item> item, Ref<Item> place) {
  Ref<Drawer> drawer = DrawerOf(item);
  if (drawer) drawer->coming++;
  co_await PutAwayBoard::MoveToTarget(item, place);
  if (!drawer) co_return;
  co_await drawer->Take(item);
  if (!IsFull(drawer)) co_return;
  co_await drawer->Slide(false);
  auto next = std::ranges::find_if(drawers_, [this](Ref<Drawer> other) { return !IsFull(other); });
  if (next != drawers_.end()) co_await (*next)->Slide(true);
}

// Items can't be left in front of a closed drawer, where they would hide its handle.
OwnPlaces DrawerBoard::PlacesFor(Ref<Item> item) const {
  OwnPlaces places = PutAwayBoard::PlacesFor(item);
  for (Ref<Drawer> drawer : drawers_)
    if (!drawer->isOpen) places.push_back({.area = drawer.Bounds()});
  return places;
}

Ref<Drawer> DrawerBoard::DrawerOf(Ref<Item> item) const {
  for (Ref<Drawer> drawer : drawers_)
    if (item.Name()[0] == drawer->letter) return drawer;
  return nullptr;
}

bool DrawerBoard::IsFull(Ref<Drawer> drawer) const {
  return std::ranges::all_of(items_, [&](Ref<Item> item) { return item->isFinish || DrawerOf(item) != drawer; });
}
