#include "levels/storage/put_away_board.h"

#include "engine/body.h"
#include "levels/toolkit/carry/drag.h"

Sequence PutAwayBoard::Play() {
  co_await PutAllAway();
  GameController::FinishGame();
}

Sequence PutAwayBoard::PutAllAway() {
  ScanItems();
  EnableTouchInput();
  for (Ref<Item> item : _itemList) Scatter(item);
  co_await AllInPlace();
}

Sequence PutAwayBoard::AllInPlace() {
  co_await Until([this] { return std::ranges::all_of(_itemList, [](Ref<Item> place) { return place->isFinish; }); });
  DismissTouchInput();
}

void PutAwayBoard::ScanItems() {
  Layer layer = Layer::Bottom;
  for (Node part : object.Children()) {
    if (part == _objectsRoot) layer = Layer::Mid;
    else part.SetLayer(layer);
  }

  for (Node child : _objectsRoot.Children()) {
    std::vector<Node> things = child.Children();
    Vec size = child.SpriteSize() * (child.Scale().x * _rectScale);
    if (things.empty()) {
      Ref<Item> item = AddItem(child, size, size);
      if (child.NameContains("PerPos")) item->typeName = child.Name().substr(0, child.Name().find('_'));
      continue;
    }
    size_t first = _itemList.size();
    for (Node thing : things)
      AddItem(thing, thing.SpriteSize() * (child.Scale().x * _rectScale), thing.SpriteSize() + Vec{0.5, 0.5});
    if (!child.NameContains("Group")) continue;
    Rect all = _itemList[first]->finalRect;
    for (size_t i = first; i < _itemList.size(); i++) all.Encapsulate(_itemList[i]->finalRect);
    for (size_t i = first; i < _itemList.size(); i++) _itemList[i]->finalRect = all;
  }
  _maxOrder = _itemList.size() + 1;
  FindRoom();
}

Ref<Item> PutAwayBoard::AddItem(Node thing, Vec touchSize, Vec targetSize) {
  if (!thing.Get<Collider>()) thing.Add<BoxCollider>()->SetSize(touchSize);
  Ref<Item> item = thing.Add<Item>();
  _itemList.push_back(item);
  item->originOrder = _itemList.size();
  item.SetLayer(Layer::Bottom);
  item.SetOrder(item->originOrder);
  item->finalRect = Rect::Around(item->finalPos, targetSize);
  return item;
}

// Things that the scene gives no start lie apart from each other, and beside the places. They do so in every game.
void PutAwayBoard::FindRoom() {
  auto size = [](Ref<Item> item) { return item.SpriteSize() * item->originScale.x; };
  Rect screen = ScreenInUI();
  Vec from = MainCamera()->ToWorld({screen.x, screen.y});
  Vec to = MainCamera()->ToWorld({screen.x + screen.width, screen.y + screen.height});
  for (Ref<Item> item : _itemList) {
    if (item->_initPos != Vec()) continue;
    float best = -1e9;
    Vec margin = size(item) * 0.55f, found;
    for (int i = 1; i <= 300; i++) {
      auto between = [i](float low, float high, float step) { return low + (high - low) * std::fmod(i * step, 1.f); };
      Vec spot(between(from.x + margin.x, to.x - margin.x, 0.7549f),
               between(from.y + margin.y, to.y - margin.y, 0.5698f));
      Rect around = Rect::Around(spot, size(item));
      float room = 0;
      for (Ref<Item> other : _itemList) {
        room -= around.OverlapArea(other->finalRect);
        if (other->_initPos != Vec()) room -= 3 * around.OverlapArea(Rect::Around(other->_initPos, size(other) * 1.2f));
      }
      if (room > best) best = room, found = spot;
    }
    item->_initPos = found;
  }
}

void PutAwayBoard::Scatter(Ref<Item> item) {
  item.SetPosition({0, 0, 0});
  item.SetScale(0);
  if (_moveSpeed > 0) {
    Seconds flight{Length(item->_initPos) / _moveSpeed};
    item.MoveTo(item->_initPos, flight, _moveEase);
    item.ScaleTo(item->originScale, flight + 0.2s, Ease::Linear);
    item.SetLocalAngles(item->_initEulerAngles);
  } else {
    item.MoveTo(item->_initPos, _moveDuration, _moveEase);
    item.ScaleTo(item->originScale, _scaleDuration, Ease::Linear);
    item.RotateTo(item->_initEulerAngles, _rotateDuration, Ease::Linear);
  }
}

// ---- The player's hand

static Node CheckObj(const Finger& finger) {
  for (Node hit : Pick(finger.position))
    if (!hit.NameContains("Collider")) return hit;
  return {};
}

void PutAwayBoard::HandleFingerDown(const Finger& finger) {
  _hit = {};
  HandleFingerUpdate(finger);
}

void PutAwayBoard::HandleFingerUpdate(const Finger& finger) {
  if (!finger.isAlone) return;
  if (!_hit) {  // it may also slide onto a thing
    _hit = CheckObj(finger);
    if (_hit) TouchObj(_hit, finger);
    return;
  }
  if (!_holdObj) return;
  Vec step = _wayToHand * 0.25f;
  _wayToHand = _wayToHand - step;
  Translate(_holdObj, finger.delta + step);
}

void PutAwayBoard::TouchObj(Node hit, const Finger& finger) {
  Ref<Item> item = hit.Get<Item>();
  if (!item) return;
  _holdObj = item;
  item.StopMoving();  // it may still be flying
  if (!item.Get<Body>()) item.Add<Sway>();
  _wayToHand = MainCamera()->ToScreen(finger.WorldPoint() + Vec(0, _lift)) - MainCamera()->ToScreen(item.Position());
  item.SetLayer(Layer::Top);
  item.SetOrder(_maxOrder++);
  item.ScaleTo(item->originScale * 1.05, 0.2s);
  item.LocalRotateTo({0, 0, 0}, 0.2s);
}

void PutAwayBoard::Translate(Ref<Item> item, Vec screenDelta) { TranslateScreen(item, screenDelta, ScreenInUI()); }

void PutAwayBoard::HandleFingerUp(const Finger&) {
  if (!_holdObj) return;
  Ref<Item> item = std::exchange(_holdObj, nullptr);
  item.ScaleTo(item->originScale, 0.31s);
  if (Ref<Item> place = CheckToolMovedFinalPos(item)) {
    Run(MoveToTarget(item, place));
    PlaySound(_rightSound);
  } else {
    Missed(item);
  }
}

void PutAwayBoard::Missed(Ref<Item> item) { item.LocalRotateTo({0, 0, item->_initEulerAngles.z}, 0.2s); }

// ---- Places

// A thing with a type may be let go over any place of that type, a taken one too. It gets the nearest free one.
Ref<Item> PutAwayBoard::CheckToolMovedFinalPos(Ref<Item> item) {
  if (item->typeName.empty()) return item->finalRect.Contains(item.LocalPosition()) ? item : nullptr;

  auto way = [&](Ref<Item> place) { return Length(place->finalPos - item.Position()); };
  bool isOverPlace = false;
  Ref<Item> nearest;
  for (Ref<Item> place : _itemList) {
    if (place->typeName != item->typeName) continue;
    if (place->finalRect.Contains(item.Position())) isOverPlace = true;
    if (!place->isTaken && (!nearest || way(place) < way(nearest))) nearest = place;
  }
  return isOverPlace ? nearest : nullptr;
}

Sequence PutAwayBoard::MoveToTarget(Ref<Item> item, Ref<Item> place) {
  item.Get<Collider>()->SetEnabled(false);
  item.SetOrder(place->originOrder);
  place->isTaken = true;
  co_await item.LocalMoveTo(place->finalPos, 0.3s);
  item.SetLayer(Layer::Default);
  place->isFinish = true;
}

void PutAwayBoard::DrawDebug() {
  for (Ref<Item> item : _itemList)
    if (item.IsShown()) DrawOutline(item->finalRect, "#00FFFF");
}
COMPONENT(Item);
