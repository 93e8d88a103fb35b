// Food passes on a conveyor belt, again and again. The player fills one box after another with it.
#include <deque>

#include "levels/storage/put_away_board.h"
#include "levels/toolkit/guide/mistake_hint.h"

namespace {

// A box, with the names of the food that goes into it. The boxes come in the order of their nodes in the drawing.
struct StorageBox : Component {
  std::vector<std::string> foodList = FromScene("foodList", std::vector<std::string>());
};
COMPONENT(StorageBox);

// A food's child "After" is its image in the box.
struct ConveyorStorage : PutAwayBoard {
  Node conveyorBelt_ = Child("BeltCollider");
  Ref<Puppet> guest_ = Child("Guest");
  std::vector<Ref<StorageBox>> storageBoxes_ = object.All<StorageBox>();
  Seconds conveyorInterval_ = FromScene("conveyorInterval", 2s);
  float conveyorSpeed_ = FromScene("conveyorSpeed", 4), offsetY_ = FromScene("offsetY", 0.15);
  // The y coordinates of the table's lower and upper edge. Food can be put down between them.
  Vec table_ = FromScene("table", Vec(-INFINITY, INFINITY));
  bool ridesAllAtOnce_ = FromScene("ridesAllAtOnce", false);  // food for later boxes is on the belt from the start

  std::deque<Ref<Item>> waiting_;
  Ref<StorageBox> box_;            // empty while the boxes are exchanged
  std::vector<Ref<Item>> tapped_;  // tapped food whose box wasn't there; forgotten when other food goes into a box

  Sequence Play() override {
    picker_->avoidsButtons = false;
    ScanItems();
    for (Ref<Item> food : items_) Park(food);
    picker_->EnableTouchInput();
    if (ridesAllAtOnce_)
      for (Ref<StorageBox> box : storageBoxes_) Serve(box);
    Run(Launch());

    for (Ref<StorageBox> box : storageBoxes_) {
      if (box_) co_await Exchange(box);
      box_ = box;
      TakeInWhatLiesThere();
      if (!ridesAllAtOnce_) Serve(box);
      co_await Until([this] { return std::ranges::all_of(FoodOf(box_), IsInABox); });
      guest_->Play("glad");
    }
    picker_->DismissTouchInput();
    co_await FinishAfter(0s);
  }

  Sequence Exchange(Node next) {
    Node full = std::exchange(box_, nullptr);
    co_await full.MoveTo({.x = BeyondLeftEdge(full)}, 0.5s);
    full.Hide();
    next.Show();
    co_await next.MoveTo({.x = next.Position().x}, 0.5s).From({.x = BeyondRightEdge(next)});
  }

  // Food that was tapped, or dropped in the new box's place, before the box arrived is now put into the box.
  void TakeInWhatLiesThere() {
    const std::vector<Ref<Item>> tapped = std::exchange(tapped_, {});
    for (Ref<Item> food : FoodOf(box_)) {
      if (food == picker_->Held() || !food.IsShown()) continue;
      const Ref<Item> place = std::ranges::count(tapped, food) ? FreePlaceOf(food) : PlaceFor(food);
      if (!place) continue;
      food.StopTweens();
      PutDown(food);
      Run(MoveToTarget(food, place));
      Praise();
    }
  }

  // ---- The belt

  void Park(Ref<Item> food) {
    food.SetPosition(StartOf(food));
    food.SetLayer(Layer::Bottom);
    food.Get<Collider>()->SetEnabled(false);
    food.Hide();
  }

  Vec StartOf(Ref<Item> food) const { return {BeyondRightEdge(food), conveyorBelt_.Position().y + offsetY_, 0}; }

  void Serve(Ref<StorageBox> box) { std::ranges::copy(FoodOf(box), std::back_inserter(waiting_)); }

  Sequence Launch() {
    for (;;) {
      co_await Until([this] { return box_ && !waiting_.empty(); });
      Run(Ride(waiting_.front()));
      waiting_.pop_front();
      co_await conveyorInterval_;
    }
  }

  // Picking the food up ends its ride.
  Sequence Ride(Ref<Item> food) {
    food.Show();
    food.Get<Collider>()->SetEnabled(true);
    co_await food.MoveTo({.x = BeyondLeftEdge(food)}, 0s, Ease::Linear).AtSpeed(conveyorSpeed_);
    LetWait(food);
  }

  void LetWait(Ref<Item> food) {
    Park(food);
    waiting_.push_back(food);
  }

  static Node BeltBelow(Ref<Item> food) {
    auto belts = CollidersTouching(food.Get<Collider>(), {.objectLayer = "RaycastObj", .triggers = false});
    return belts.empty() ? Node() : belts[0];
  }

  // ---- Picking up and dropping

  Ref<Item> PlaceFor(Ref<Item> food) override {
    if (BeltBelow(food) || !box_ || std::ranges::count(box_->foodList, food.Name()) == 0) return nullptr;
    return PutAwayBoard::PlaceFor(food);
  }

  void Missed(Ref<Item> food) override {
    const bool isStranger = box_ && std::ranges::count(box_->foodList, food.Name()) == 0;
    if (picker_->WasTapped() && box_ && !isStranger) {  // after a tap, the food flies into the box by itself
      Run(MoveToTarget(food, FreePlaceOf(food)));
      return Praise();
    }
    if (picker_->WasTapped()) tapped_.push_back(food);
    const bool isInTheWay = isStranger && box_.Bounds().Contains(food.Position());
    if (const Node belt = BeltBelow(food)) RideOn(food, belt);
    else if (isInTheWay || !IsOnTable(food)) Run(Return(food));
  }

  bool IsOnTable(Ref<Item> food) const { return food.Bounds().y > table_.x && food.Bounds().y < table_.y; }

  Ref<Item> FreePlaceOf(Ref<Item> food) const {
    auto isOne = [=](Ref<Item> place) { return place->typeName == food->typeName && !place->isTaken; };
    return food->typeName.empty() ? food : *std::ranges::find_if(items_, isOne);
  }

  // Sends the food back to the start of the belt. If it were put onto the belt here, it would cover other food.
  Sequence Return(Ref<Item> food) {
    co_await SendBack(food, StartOf(food));
    LetWait(food);
  }

  void RideOn(Ref<Item> food, Node belt) {
    food.SetPosition({.y = belt.Position().y + offsetY_});
    food.SetLayer(Layer::Bottom);
    PlaySound("roll_paper");
    Run(Ride(food));
  }

  Sequence MoveToTarget(Ref<Item> food, Ref<Item> place) override {
    tapped_.clear();
    co_await PutAwayBoard::MoveToTarget(food, place);
    food.SetParent(box_);
    if (Node after = food.Child("After")) {
      food.SetColor({1, 1, 1, 0});
      after.Show();
    }
  }

  static bool IsInABox(Ref<Item> food) { return food->place && food->place->isFinish; }

  std::vector<Ref<Item>> FoodOf(Ref<StorageBox> box) const {
    std::vector<Ref<Item>> food;
    for (const std::string& name : box->foodList) food.push_back(object.Child(name).Get<Item>());
    return food;
  }
};
COMPONENT(ConveyorStorage);

}  // namespace
