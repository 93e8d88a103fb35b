// Put-away levels with drawers and doors, which open at a touch. Things go in only while the way is free.
#include "levels/storage/put_away_board.h"
#include "levels/toolkit/guide/guides.h"

// Its own picture shows it open, and its part "Closed", if there is one, closed. What lies in it comes along.
struct Drawer : Component {
  char letter = 0;  // the names of things that go into it begin with this
  float openY = 0, closedY = 0;
  bool isOpen = false, isMoving = false;
  int coming = 0;  // things that fly into it: until they are there it stays where it is
  Node closedLook = object.Child("Closed");

  Sequence Slide(bool open) {
    co_await Until([this] { return !isMoving && coming == 0; });
    if (isOpen == open) co_return;
    isOpen = open;
    isMoving = true;
    if (open) ShowLook();
    co_await object.LocalMoveTo({.y = open ? openY : closedY}, 0.5s);
    if (!open) ShowLook();
    isMoving = false;
  }

  Sequence Take(Node thing) {
    co_await Until([this] { return !isMoving; });
    thing.SetParent(object);
    coming--;
  }

  void ShowLook() {
    if (!closedLook) return;
    object.SetColor({1, 1, 1, isOpen ? 1.f : 0.f});
    isOpen ? closedLook.Hide() : closedLook.Show();
  }
};

// A full drawer closes by itself, and the next one opens. What hangs open above another is in its way.
class DrawerBoard : public PutAwayBoard {
 protected:
  void AddDrawer(char letter, Ref<Drawer> drawer, float openY, float closedY) {
    drawer->letter = letter;
    drawer->openY = openY;
    drawer->closedY = closedY;
    drawer.SetOrder(0);  // it is drawn together with what lies in it
    if (drawer->closedLook) drawer->closedLook.SetLayer(Layer::Mid);
    drawer.Add<BoxCollider>();
    drawer->ShowLook();
    drawers_.push_back(drawer);
  }

  Sequence PutAllIntoDrawers() {
    co_await PutAllAway();
    for (Ref<Drawer> drawer : drawers_) co_await drawer->Slide(false);
  }

  std::vector<Ref<Drawer>> drawers_;  // from the top down
  SoundName slideSound_ = "roll_paper";
  Lasting clickObj_;  // a hand that taps where the player may begin

 private:
  void TouchObj(Node hit, const Finger& finger) override {
    Ref<Drawer> drawer = hit.Get<Drawer>();
    if (!drawer) return PutAwayBoard::TouchObj(hit, finger);
    if (!finger.isNew) return void(hit_ = {});  // it only comes by
    if (drawer->isMoving || drawer->coming > 0) return;
    clickObj_.Stop();
    PlaySound(slideSound_);
    Run(drawer->Slide(!drawer->isOpen));
  }

  Ref<Item> CheckToolMovedFinalPos(Ref<Item> item) override {
    Ref<Item> place = PutAwayBoard::CheckToolMovedFinalPos(item);
    Ref<Drawer> goal = DrawerOf(item);
    if (!place || !goal) return place;
    for (Ref<Drawer> drawer : drawers_) {
      if (drawer == goal) break;
      if (drawer->isOpen) return nullptr;
    }
    return goal->isOpen ? place : nullptr;
  }

  Sequence MoveToTarget(Ref<Item> item, Ref<Item> place) override {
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

  Ref<Drawer> DrawerOf(Ref<Item> item) {
    for (Ref<Drawer> drawer : drawers_)
      if (item.Name()[0] == drawer->letter) return drawer;
    return nullptr;
  }
  bool IsFull(Ref<Drawer> drawer) {
    return std::ranges::all_of(itemList_, [&](Ref<Item> item) { return item->isFinish || DrawerOf(item) != drawer; });
  }
};

// ---- Levels

// A cabinet with two drawers. Names that begin with F belong into the upper one, names with S into the lower one.
class Cabinet : public DrawerBoard {
 protected:
  Cabinet(float upOpen, float upClosed, float downOpen, float downClosed) {
    AddDrawer('F', Child("Cabinet/Up"), upOpen, upClosed);
    AddDrawer('S', Child("Cabinet/Down"), downOpen, downClosed);
  }

  Sequence Play() override {
    clickObj_ = ShowTapGuide(object, {-0.13, 6.46});
    co_await PutAllIntoDrawers();
    GameController::FinishGame();
  }
};
struct Electronics : Cabinet {
  Electronics() : Cabinet(-5.30, -0.87, -5.96, -1.61) {}
};
struct KitchenwareStorage : Cabinet {
  KitchenwareStorage() : Cabinet(-5.35, -0.57, -5.89, -1.20) {}
};
COMPONENT(Electronics);
COMPONENT(KitchenwareStorage);

// A CD player gets its parts and its discs. Once it is whole, it plays.
struct CDPlayer : DrawerBoard {
  Node cd_ = Child("Static/CD");

  Sequence Play() override {
    Ref<Drawer> drawer = Child("Static/Drawer");
    drawer->isOpen = true;
    AddDrawer('D', drawer, -5.13, -0.63);
    slideSound_ = "none";
    co_await PutAllIntoDrawers();
    GameController::GameWillFinishGame();
    cd_.Show();
    PlaySound("soundtrack");
    co_await cd_.RotateTo({.z = 720}, 3s, Ease::Linear).FullTurn();
    GameController::FinishGame();
  }
};
COMPONENT(CDPlayer);

// A fridge with sliding doors. What would lie behind a door can't be let go there.
struct Fridge1 : PutAwayBoard {
  Lasting clickObj_;

  Sequence Play() override {
    clickObj_ = ShowTapGuide(object, {-2.46, 0.97});
    co_await PutAwayBoard::Play();
  }

  void TouchObj(Node hit, const Finger& finger) override {
    if (!hit.Name().starts_with("Do")) return PutAwayBoard::TouchObj(hit, finger);
    if (!finger.isNew) return void(hit_ = {});  // it only comes by
    clickObj_.Stop();
    PlaySound("roll_paper");
    hit.StopMoving();
    hit.MoveTo({.x = hit.Position().x < 0 ? 2.39 : -2.41}, 0.8s, Ease::OutBounce);
  }

  Ref<Item> CheckToolMovedFinalPos(Ref<Item> item) override {
    auto inTheWay = CollidersTouching(item.Get<Collider>(), {.objectLayer = "Mirror", .triggers = false});
    return inTheWay.empty() ? PutAwayBoard::CheckToolMovedFinalPos(item) : nullptr;
  }
};
COMPONENT(Fridge1);
