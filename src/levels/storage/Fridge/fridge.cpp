// The player lifts the shopping out of a basket and puts it into the fridge. Then the fridge's door closes.
#include "engine/body.h"
#include "engine/random.h"
#include "levels/storage/put_away_board.h"
#include "levels/toolkit/guide/guides.h"

namespace {

constexpr float drawerRim = -1.4;
constexpr float fastestPush = 5;  // top speed of items that the held item knocks aside, in units per second

struct FridgeStorage : PutAwayBoard {
  // An object, and the objects that depend on it. Nothing uses this yet.
  struct Constraint {
    Node ConditionalObj;
    std::vector<Node> AffectedObjList;
  };

  Node basket_ = Child("Basket"), openDoor_ = Child("OpenDoor"), closeDoor_ = Child("CloseDoor");
  Ref<BoxCollider> out_ = Child("Basket/ColliderOut");
  Rect outRect_ = out_->Bounds();  // the area above the basket
  Lasting guide_;

  FridgeStorage() {
    rightSound_ = "box_right";
    praisesAtDrop_ = false;  // for vegetables, the sound has to wait until they have dropped into their drawer
    picker_->takesInPassing = picker_->avoidsButtons = false;
    picker_->bodySpeed = 30;  // a faster item would squeeze others through the basket
  }

  Sequence Play() override {
    out_.Hide();
    basket_.SetPosition(basket_.Position() + Vec(0, 0.5));
    ScanItems();
    MakeDrawersAlike();

    co_await FillBasket();
    picker_->EnableTouchInput();
    PlaySound("box_right");
    const Ref<Item> topmost = std::ranges::max(items_, {}, [](Node item) { return item.Position().y; });
    guide_ = ShowDragGuide(object, topmost.Position(), topmost->picture.Centre());
    co_await AllInPlace();
    co_await FinishAfter(CloseDoor());
  }

  // Makes the drop areas of all drawers as large as that of the vegetable drawer.
  void MakeDrawersAlike() {
    Rect vegetables;
    for (Ref<Item> item : items_) {
      Rect& drawer = item->finalRect;
      if (item.Parent().NameContains("Veg")) vegetables = drawer;
      else if (GoesIntoDrawer(item)) drawer = {drawer.x, drawer.y, vegetables.width, vegetables.height};
    }
  }

  Sequence FillBasket() {
    Timeline falling(this);
    for (Ref<Item> item : items_) {
      item->initPos.y += 1;
      float height = Random::Float(0.3, 1.4);
      item.SetPosition(item->initPos + Vec(0, 1.2 * height));
      falling.Join(item.MoveTo({.y = item->initPos.y}, Seconds(0.5 * height)));
    }
    co_await falling.Eased(Ease::InCubic);
    for (Ref<Item> item : items_) item.Add<Body>();
  }

  void PickUp(Ref<Item> item) override {
    // An item that the player catches while it falls back into the basket first gets its physics body back.
    if (item.Layer() == Layer::Bottom && !IsInBasket(item)) Land(item);
    PutAwayBoard::PickUp(item);
    if (!IsInBasket(item)) return;
    item.SetLayer(Layer::Bottom);
    item.Get<Body>()->Freeze({.turn = true});
  }

  void Carried(Ref<Item>) override { guide_.Stop(); }

  // Checks in each frame whether the held item has left the basket. It isn't enough to check when the finger moves,
  // because a physics body lags behind the finger.
  void EveryFrame(Seconds) override {
    Node held = picker_->Held();
    if (held && IsInBasket(held) && outRect_.Contains(held.Position() - Vec(0, held.Bounds().height / 2)))
      LeaveBasket(held);
  }

  void EveryPhysicsStep(Seconds) override {
    for (Ref<Body> body : objects_.All<Body>()) {
      if (body == picker_->Held()) continue;
      Vec speed = body->Velocity();
      if (std::abs(speed.x) > fastestPush || speed.y > fastestPush)
        body->SetVelocity({std::clamp(speed.x, -fastestPush, fastestPush), std::min(speed.y, fastestPush)});
    }
  }

  void LeaveBasket(Node item) {
    item.Get<Body>().Remove();
    item.Get<Collider>()->SetTrigger(true);  // the item no longer pushes other items in the basket
    item.SetLayer(Layer::Top);
    item.LocalRotateTo({0, 0, 0}, 0.2s);
  }

  OwnPlaces PlacesFor(Ref<Item>) const override { return {}; }  // outside the basket, items may stay anywhere

  void Missed(Ref<Item> item) override {
    if (!IsInBasket(item)) KeepPlacesFree(item);
    else if (picker_->HasHardlyMoved()) item.Get<Body>()->Freeze({});  // unfreezes the item, which then falls
    else Run(FallBack(item));
  }

  Sequence FallBack(Ref<Item> item) {
    item.Get<Body>().Remove();
    item.Get<Collider>()->SetTrigger(true);
    co_await item.MoveTo({.y = item->initPos.y}, 0.3s);
    Land(item);
    PlaySound("box_right");
  }

  void Land(Node item) {
    item.Get<Collider>()->SetTrigger(false);
    item.Add<Body>();
  }

  Sequence MoveToTarget(Ref<Item> item, Ref<Item> place) override {
    if (IsInBasket(item)) LeaveBasket(item);
    if (GoesIntoDrawer(item)) return DropInFrom({place->finalPos.x, drawerRim + item.Bounds().height / 2}, item, place);
    Praise();
    return PutAwayBoard::MoveToTarget(item, place);
  }

  Sequence CloseDoor() {
    co_await openDoor_.RotateTo({0, 90, 0}, 0.5s);
    co_await closeDoor_.RotateTo({0, 0, 0}, 0.8s);
    co_await PlaySound("close_1");
  }

  static bool IsInBasket(Node item) { return bool(item.Get<Body>()); }
  bool GoesIntoDrawer(Node item) const { return item.Parent() != objects_; }
};
COMPONENT(FridgeStorage);

}  // namespace
