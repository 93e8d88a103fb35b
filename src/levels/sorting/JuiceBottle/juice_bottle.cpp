// Eight juices, three bottles each, stand mixed in a stall. Drop a bottle on another one, or hold it there for a
// moment, to swap them, until the three bottles of each juice share a shelf.
#include "levels/sorting/place_dropped_on.h"
#include "levels/toolkit/carry/picker.h"

namespace {

constexpr int bottlesOfAJuice = 3;  // the bottles of a juice follow each other in the drawing
constexpr int inHand = 10;          // draw order of the held bottle

struct JuiceBottle : BaseController {
  Node objects_ = Child("Objects"), areas_ = Child("Areas");
  Ref<Picker> picker_ = object.Add<Picker>();
  const Seconds waitTime_ = FromScene("waitTime", 0.5s);

  std::vector<Vec> homes_;  // the place that each bottle has now, or is sliding to
  Node hovered_;
  Seconds hoveredFor_ = 0s;

  Sequence Play() override {
    for (Node bottle : objects_.Children()) homes_.push_back(bottle.Position());
    picker_->keepsGrip = false;
    picker_->order = inHand;
    do {
      picker_->EnableTouchInput();
      Node bottle = co_await picker_->Dropped();
      picker_->DismissTouchInput();
      if (Node other = BottleDroppedOn(bottle)) Run(Swap(bottle, other));
      co_await SlideHome(bottle);
    } while (!std::ranges::all_of(areas_.Children(), [this](Node area) { return IsComplete(area); }));
    co_await FinishAfter(PlaySound("jigsaw_place"));
  }

  // Swaps the held bottle with one that it hovers over for a while. Over a gap, the hover time only pauses.
  void EveryFrame(Seconds time) override {
    Node held = picker_->Held(), other = held ? HoveredBottle(held) : Node();
    if (!other) return;
    if (std::exchange(hovered_, other) != other) hoveredFor_ = 0s;
    hoveredFor_ += time;
    if (hoveredFor_ < waitTime_) return;
    hovered_ = {};
    Run(Swap(held, other));
  }

  Node HoveredBottle(Node held) const {
    const Rect reach = Rect::Around(held.Position(), objects_.Child(0).SpriteSize());
    for (Node other : CollidersTouching(held.Get<Collider>(), {.except = held}))
      if (reach.Contains(other.Position())) return other;
    return {};
  }

  // Returns the other bottle on whose place `dropped` was released, if there is one.
  Node BottleDroppedOn(Node dropped) const {
    std::vector<Rect> places;
    for (Vec home : homes_) places.push_back(Rect::Around(home, dropped.SpriteSize()));
    const std::optional<size_t> place = PlaceDroppedOn(places, dropped, picker_);
    return place && int(*place) != dropped.Index() ? objects_.Child(*place) : Node();
  }

  Sequence Swap(Node held, Node other) {
    PlaySound("roll_paper");
    std::swap(homes_[held.Index()], homes_[other.Index()]);
    other.SetOrder(inHand - 1);
    other.Get<Collider>()->SetEnabled(false);
    co_await SlideHome(other);
    other.Get<Collider>()->SetEnabled(true);
  }

  Sequence SlideHome(Node bottle) {
    co_await bottle.MoveTo(homes_[bottle.Index()], 0.2s);
    bottle.SetOrder(0);
  }

  bool IsComplete(Node area) const {
    auto isInside = [bounds = area.Bounds()](Vec home) { return bounds.Contains(home); };
    for (auto juice = homes_.begin(); juice != homes_.end(); juice += bottlesOfAJuice)
      if (std::all_of(juice, juice + bottlesOfAJuice, isInside)) return true;
    return false;
  }
};
COMPONENT(JuiceBottle);

}  // namespace
