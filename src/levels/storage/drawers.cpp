// Put-away levels with drawers and doors, which open at a touch. Things go in only while the way is free.
#include <map>

#include "levels/storage/drawer_board.h"
#include "levels/toolkit/guide/guides.h"

namespace {

// A cabinet with two drawers. Names that begin with F belong into the upper one, names with S into the lower one.
class Cabinet : public DrawerBoard {
 protected:
  Cabinet(float upOpen, float upClosed, float downOpen, float downClosed) {
    AddDrawer('F', Child("Cabinet/Up"), upOpen, upClosed);
    AddDrawer('S', Child("Cabinet/Down"), downOpen, downClosed);
  }

  Sequence Play() override {
    guide_ = ShowTapGuide(object, {-0.13, 6.46});
    co_await PutAllAway();
    Child("Rug").Add<Puppet>()->Play("wakes");  // all has lain on it
    co_await FinishAfter(CloseDrawers());
  }

 private:
  Sequence MoveToTarget(Ref<Item> item, Ref<Item> place) override {
    if (!item->typeName.empty()) Run(BringNextLike(item));
    co_await DrawerBoard::MoveToTarget(item, place);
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

// A fridge with sliding doors. What would lie behind a door can't be let go there, but a door gives way to what is held
// over it. For all the work the bear gets an ice in the end, but it can't wait so long.
struct Fridge1 : PutAwayBoard {
  Node mouth_ = object.Child("Yum");
  Lasting guide_;
  size_t putAway_ = 0;
  std::map<std::string, float> goals_;  // where doors that have moved are, or will be
  Seconds heldOver_ = 0s;

  Sequence Play() override {
    guide_ = ShowTapGuide(object, {-2.46, 0.97});
    co_await PutAllAway();
    if (mouth_) co_await FinishAfter(Feed());
    else co_await FinishAfter(0s);
  }

  void Touch(Node other, const Finger& finger) override {
    bool isDoor = other.Name().starts_with("Do");
    if (isDoor && !finger.isNew) return;  // it only comes by
    PutAwayBoard::Touch(other, finger);
    if (isDoor) Slide(other);
  }

  void Slide(Node door) {
    guide_.Stop();
    PlaySound("roll_paper");
    door.StopMoving();
    const float goal = goals_[door.Name()] = door.Position().x < 0 ? 2.39 : -2.41;
    door.MoveTo({.x = goal}, 0.8s, Ease::OutBounce);
  }

  std::vector<Node> DoorsBefore(Ref<Item> item) const {
    std::vector<Node> doors;
    for (Ref<Collider> door : CollidersTouching(item.Get<Collider>(), {.objectLayer = "Mirror", .triggers = false})) {
      const auto moved = goals_.find(door.Name());
      const float x = moved == goals_.end() ? door.Position().x : moved->second;
      if (x * item.Position().x > 0) doors.push_back(door);
    }
    return doors;
  }

  bool BelongsToThisSide(Ref<Item> item) const {
    return std::ranges::any_of(items_, [=](Ref<Item> place) {
      return !place->isTaken && Fits(item, place) && place->finalPos.x * item.Position().x > 0;
    });
  }

  // What only passes by opens nothing.
  void EveryFrame(Seconds step) override {
    constexpr Seconds soon = 0.1s;
    const Ref<Item> held = picker_->Held() ? picker_->Held().Get<Item>() : nullptr;
    const std::vector<Node> doors = held && BelongsToThisSide(held) ? DoorsBefore(held) : std::vector<Node>();
    heldOver_ = doors.empty() ? 0s : heldOver_ + step;
    if (heldOver_ < soon) return;
    for (Node door : doors) Slide(door);
  }

  Ref<Item> PlaceFor(Ref<Item> item) override {
    return DoorsBefore(item).empty() ? PutAwayBoard::PlaceFor(item) : nullptr;
  }

  // Who was quicker than the door finds it open now. Nothing stays on the upper edge, or on the bear.
  void Missed(Ref<Item> item) override {
    constexpr float edge = 3.6;
    if (!picker_->WasTapped() && BelongsToThisSide(item))
      for (Node door : DoorsBefore(item)) Slide(door);
    PutAwayBoard::Missed(item);
    if (item.Position().y < edge || picker_->WasTapped()) return;
    item.StopMoving();
    item.LocalMoveTo(item->initPos, 0.4s);
    item.LocalRotateTo(item->initEulerAngles, 0.4s);
  }

  Sequence MoveToTarget(Ref<Item> item, Ref<Item> place) override {
    if (!item->set.empty() || !item->typeName.empty()) Run(BringNextLike(item));
    co_await PutAwayBoard::MoveToTarget(item, place);
    if (++putAway_ == items_.size() / 2 && mouth_) co_await LetLick(item, place);
  }

  // The bear fishes out what has just gone in, and puts it back.
  Sequence LetLick(Ref<Item> treat, Ref<Item> place) {
    place->isFinish = false;
    co_await BringToMouth(treat);
    for (int i = 0; i < 3; i++) co_await Chew();
    mouth_.Hide();
    PlaySound("ah");
    co_await treat.LocalMoveTo(place->finalPos, 0.5s, Ease::InOutSine);
    treat.SetLayer(Layer::Default);
    place->isFinish = true;
  }

  Sequence BringToMouth(Node treat) {
    treat.SetLayer(Layer::Top);
    PlaySound("cat_popup");
    mouth_.Show();
    co_await treat.MoveTo(mouth_.Position() - Vec(0, 0.7), 0.7s, Ease::InOutSine);
    PlaySound("eat");
  }

  Tween Chew() { return mouth_.ScaleTo({1, 0.3}, 0.15s).ThereAndBack(); }

  Sequence Feed() {
    const Ref<Item> treat = *std::ranges::min_element(
        items_, {}, [this](Ref<Item> item) { return Length(item.Position() - mouth_.Position()); });
    co_await BringToMouth(treat);
    for (float left : {0.7f, 0.4f, 0.f}) {
      Chew();
      treat.MoveTo(mouth_.Position() - Vec(0, 0.7f * left), 0.3s);
      co_await treat.ScaleTo(left, 0.3s);
    }
    treat.Hide();
    mouth_.Hide();
    Praise(true);
    co_await 0.8s;
  }
};
COMPONENT(Fridge1);

}  // namespace
