// Food rides by on a belt, again and again. The player fills one box after the other with it.
#include <deque>

#include "levels/storage/put_away_board.h"
#include "levels/toolkit/guide/stirring.h"

namespace {

// Boxes come in the order of the picture.
struct StorageBox : Component {
  std::vector<std::string> foodList = FromScene("foodList", std::vector<std::string>());
};
COMPONENT(StorageBox);

// A food's part "After" is how it looks in its box.
struct ConveyorStorage : PutAwayBoard {
  Node conveyorBelt_ = Child("BeltCollider");
  Ref<Puppet> guest_ = Child("Guest");
  Node mouth_ = guest_.Child("Mouth");  // of one who can't wait
  Node thief_ = object.Child("Thief");
  std::vector<Ref<StorageBox>> storageBoxes_ = object.All<StorageBox>();
  Seconds conveyorInterval_ = FromScene("conveyorInterval", 2s);
  float conveyorSpeed_ = FromScene("conveyorSpeed", 4), offsetY_ = FromScene("offsetY", 0.15);
  bool ridesAllAtOnce_ = FromScene("ridesAllAtOnce", false);  // also what belongs into later boxes

  std::deque<Ref<Item>> waiting_;
  Ref<StorageBox> box_;  // nothing while they are exchanged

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
      if (!ridesAllAtOnce_) Serve(box);
      co_await Until([this] { return std::ranges::all_of(FoodOf(box_), IsInABox); });
      guest_->Play("glad");
    }
    picker_->DismissTouchInput();
    co_await FinishAfter(ShowAllBoxes());
  }

  // Side by side, so that all that was packed is seen once more.
  Sequence ShowAllBoxes() {
    const Rect view = MainCamera()->View();
    const float room = view.width / float(storageBoxes_.size());
    float x = view.x + room / 2;
    for (Ref<StorageBox> box : storageBoxes_) {
      box.Show();
      box.ScaleTo(std::min(1.f, 0.94f * room / box.Bounds().width), 0.5s);
      box.MoveTo({.x = std::exchange(x, x + room)}, 0.5s, Ease::OutBack);
    }
    co_await 1s;
    if (mouth_) co_await Swallow(storageBoxes_[0], storageBoxes_[1]);
    if (thief_) co_await Steal(FoodOf(storageBoxes_[0])[0].Child("Treat"));
  }

  // Somebody small has waited for that. An empty doily stays.
  Sequence Steal(Node treat) {
    const Node loot = thief_.Child("Loot"), lurking = object.Child("Lurking");
    const float floor = thief_.Position().y, reach = loot.Position().y - floor;
    lurking.Hide();
    PlaySound("pop_1");
    thief_.Show();
    co_await thief_.MoveTo({lurking.Position().x, floor}, 0.35s, Ease::OutBack).From(lurking.Position());
    co_await thief_.MoveTo({.x = treat.Position().x}, 0.7s, Ease::InOutSine);
    PlaySound("boing");
    co_await thief_.MoveTo({.y = treat.Position().y - reach}, 0.4s, Ease::OutQuad);
    loot.ScaleTo(1, 0.3s).From(treat.WorldScale().x);
    loot.Show();
    treat.Hide();
    guest_->Play("startles");
    PlaySound("eat");
    co_await thief_.MoveTo({.y = floor}, 0.35s, Ease::InQuad);
    co_await 1.2s;
  }

  // One at once, and one to take home.
  Sequence Swallow(Node box, Node other) {
    guest_->Play("gulps");
    PlaySound("swish");
    box.ScaleTo(0.1f, 0.5s, Ease::InQuad);
    co_await box.MoveTo(mouth_.Position(), 0.5s, Ease::InQuad);
    box.Hide();
    PlaySound("eat");
    other.ScaleTo(1, 0.5s);
    other.MoveTo({.x = 0}, 0.5s, Ease::OutBack);
    co_await 1s;
    PlaySound("boing");  // down it goes
    co_await 0.8s;
  }

  Sequence Exchange(Node next) {
    Node full = std::exchange(box_, nullptr);
    co_await full.MoveTo({.x = BeyondLeftEdge(full)}, 0.5s);
    full.Hide();
    next.Show();
    co_await next.MoveTo({.x = next.Position().x}, 0.5s).From({.x = BeyondRightEdge(next)});
  }

  // ---- The belt

  void Park(Ref<Item> food) {
    food.SetPosition({BeyondRightEdge(food), conveyorBelt_.Position().y + offsetY_, 0});
    food.Get<Collider>()->SetEnabled(false);
    food.Hide();
  }

  void Serve(Ref<StorageBox> box) { std::ranges::copy(FoodOf(box), std::back_inserter(waiting_)); }

  Sequence Launch() {
    for (;;) {
      co_await Until([this] { return box_ && !waiting_.empty(); });
      Run(Ride(waiting_.front()));
      waiting_.pop_front();
      co_await conveyorInterval_;
    }
  }

  // A hand that takes it ends its ride.
  Sequence Ride(Ref<Item> food) {
    food.Show();
    food.Get<Collider>()->SetEnabled(true);
    co_await food.MoveTo({.x = BeyondLeftEdge(food)}, 0s, Ease::Linear).AtSpeed(conveyorSpeed_);
    Park(food);
    waiting_.push_back(food);
  }

  static Node BeltBelow(Ref<Item> food) {
    auto belts = CollidersTouching(food.Get<Collider>(), {.objectLayer = "RaycastObj", .triggers = false});
    return belts.empty() ? Node() : belts[0];
  }

  // ---- The player's hand

  Ref<Item> PlaceFor(Ref<Item> food) override {
    if (BeltBelow(food) || !box_ || std::ranges::count(box_->foodList, food.Name()) == 0) return nullptr;
    return PutAwayBoard::PlaceFor(food);
  }

  void Missed(Ref<Item> food) override {
    const bool isStranger = box_ && std::ranges::count(box_->foodList, food.Name()) == 0;
    if (picker_->WasTapped() && box_ && !isStranger) {  // it hops in by itself
      Run(MoveToTarget(food, FreePlaceOf(food)));
      return Praise();
    }
    if (isStranger && !BeltBelow(food) && IsInTheWay(food, {{.area = box_.Bounds()}})) Run(Return(food));
    else RideOn(food);
  }

  Ref<Item> FreePlaceOf(Ref<Item> food) const {
    auto isOne = [=](Ref<Item> place) { return place->typeName == food->typeName && !place->isTaken; };
    return food->typeName.empty() ? food : *std::ranges::find_if(items_, isOne);
  }

  Sequence Return(Ref<Item> food) {
    co_await SendBack(food, picker_->TakenFrom());
    RideOn(food);
  }

  void RideOn(Ref<Item> food) {
    Node belt = BeltBelow(food);
    if (!belt) return;
    food.SetPosition({.y = belt.Position().y + offsetY_});
    food.SetLayer(Layer::Bottom);
    PlaySound("roll_paper");
    Run(Ride(food));
  }

  Sequence MoveToTarget(Ref<Item> food, Ref<Item> place) override {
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
