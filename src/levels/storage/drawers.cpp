// Put-away levels with drawers or sliding doors, which move at a touch. No item can be put into a closed drawer, or
// behind a door.
#include "levels/storage/drawer_board.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/mistake_hint.h"

namespace {

// A cabinet with two drawers: the upper one is for items whose names begin with F, the lower one for S.
class Cabinet : public DrawerBoard {
 protected:
  Cabinet(float upOpen, float upClosed, float downOpen, float downClosed) {
    AddDrawer('F', Child("Cabinet/Up"), upOpen, upClosed);
    AddDrawer('S', Child("Cabinet/Down"), downOpen, downClosed);
  }

  Sequence Play() override {
    guide_ = ShowTapGuide(object, {-0.13, 6.46});
    co_await PutAllAway();
    co_await FinishAfter(CloseDrawers());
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

// A fridge with sliding doors. Items can't be dropped behind a door.
struct Fridge1 : PutAwayBoard {
  Lasting guide_;

  Sequence Play() override {
    guide_ = ShowTapGuide(object, {-2.46, 0.97});
    co_await PutAwayBoard::Play();
  }

  void Touch(Node other, const Finger& finger) override {
    bool isDoor = other.Name().starts_with("Do");
    if (isDoor && !finger.isNew) return;  // the finger only slides over the door
    PutAwayBoard::Touch(other, finger);
    if (!isDoor) return;
    guide_.Stop();
    PlaySound("roll_paper");
    other.StopTweens();
    other.MoveTo({.x = other.Position().x < 0 ? 2.39 : -2.41}, 0.8s, Ease::OutBounce);
  }

  static std::vector<Ref<Collider>> DoorsBefore(Ref<Item> item) {
    return CollidersTouching(item.Get<Collider>(), {.objectLayer = "Mirror", .triggers = false});
  }

  Ref<Item> PlaceFor(Ref<Item> item) override {
    return DoorsBefore(item).empty() ? PutAwayBoard::PlaceFor(item) : nullptr;
  }

  // Where a door is in the way, an item can't be left even on its own place.
  OwnPlaces PlacesFor(Ref<Item> item) const override {
    OwnPlaces places = PutAwayBoard::PlacesFor(item);
    if (!DoorsBefore(item).empty())
      for (OwnPlace& place : places) place.whose = {};
    return places;
  }

  // The place is visible through the glass door, so the door shakes to show what is in the way.
  void Missed(Ref<Item> item) override {
    for (Node door : DoorsBefore(item)) ShakeSoftly(door);
    PutAwayBoard::Missed(item);
  }
};
COMPONENT(Fridge1);

}  // namespace
