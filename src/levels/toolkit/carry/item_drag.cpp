#include "levels/toolkit/carry/item_drag.h"

#include "foundation/other_helper.h"

void ItemDragScript::Init(Callback<> toolEnterCallback) {
  object.Show();
  toolEnterCallback();
  EnableTouchInput();
}

Node ItemDragScript::Find(const Finger& finger) const {
  std::vector<Ref<Collider>> things = Pick(finger.position);
  return things.empty() || !IsWanted(things[0]) ? Node() : things[0];
}

void ItemDragScript::PickUp(const Finger& finger) {
  currentObj = Find(finger);
  if (currentObj) startPosition_ = PointOf(finger) - Lift(PointOf(finger));
}

void ItemDragScript::HandlePress(const Finger& finger) {
  PickUp(finger);
  TouchTool::HandlePress(finger);
}

void ItemDragScript::HandleDrag(const Finger& finger) {
  if (!finger.isSwiping || !currentObj) return;
  Vec point = MainCamera()->ToScreen(PointOf(finger) - startPosition_);
  Translate(MainCamera()->ToWorld(QZCommon::OtherHelper::CheckoutToolPos(point)));
  moveCallback();
}

void ItemDragScript::HandleStandstill(const Finger& finger) {
  if (currentObj) startPosition_ = PointOf(finger) - currentObj.Position();
}

// ---- Things with a body

Vec KeychainDragScript::Lift(Vec point) {
  Vec place = point + Vec(0, 4);
  currentObj.MoveTo(place, 0.15s);
  return place;
}

void KeychainDragScript::Translate(Vec to) {
  constexpr float floor = -6.5;
  currentObj.StopMoving();
  currentObj.Add<Body>()->CarryTo({to.x, std::max(to.y, floor)});
}

// ---- Garbage and its cans

constexpr int inHand = 10;  // the order in which they are drawn

Vec TrashCanDragScript::Lift(Vec) {
  currentObj.StopMoving();
  currentObj.SetOrder(inHand);
  currentObj.SetPosition({.y = currentObj.Position().y + 0.5f, .z = 0});
  return currentObj.Position();
}

bool GarbageSortingDragScript::IsWanted(Node thing) const {
  return std::ranges::any_of(std::array{"KitchenWaste", "Recyclables", "HazardousWaste"},
                             [=](const char* kind) { return thing.NameContains(kind); });
}

Vec GarbageSortingDragScript::Lift(Vec point) {
  currentObj.StopMoving();
  currentObj.SetPosition(Vec(point.x, point.y + 1));
  return currentObj.Position();
}

void GarbageSortingDragScript::HandlePress(const Finger& finger) {
  ItemDragScript::HandlePress(finger);
  if (currentObj) currentObj.SetOrder(inHand);
}

void GarbageSortingDragScript::HandleDrag(const Finger& finger) {
  if (finger.isSwiping && !currentObj) PickUp(finger);
  ItemDragScript::HandleDrag(finger);
}

COMPONENT(SocksSortDragScript);
COMPONENT(KeychainDragScript);
COMPONENT(KitchenWareDragScript);
COMPONENT(TrashCanDragScript);
COMPONENT(GarbageSortingDragScript);
