// A card shows an item, and the player has to pick it among many others. There are three such levels: thirty mushrooms
// that are pulled out one by one, a few mushrooms in a wide forest, and shells on a beach.
#include "data/global.h"
#include "engine/random.h"
#include "levels/toolkit/guide/guides.h"
#include "puzzles/small/picking/picking_drag.h"

namespace {

constexpr int missesThatLose = 3, flyingOrder = 8;
constexpr Seconds flight = 0.65s, lastPause = 0.66s;
// Length of an item's longer side on the card and in the basket, in world units
constexpr float pictureOnIcon = 1.6, pictureInBasket = 0.95;
// Offsets from the middle of the basket. The picked items get them in turn.
constexpr Vec placesInBasket[] = {{0, 0.15}, {0.55, 0}, {-0.55, 0}, {0.28, 0.1}, {-0.28, 0.1}};
constexpr float boxesApart = 1.12, boxesY = 7.16;

// Base of these levels: shows what to pick, and handles each pick.
class PickingController : public BaseController {
 protected:
  virtual void updateFailedIcon() = 0;
  virtual bool HasPicksLeft() const { return true; }
  virtual Sequence End() = 0;

  std::vector<std::string> ItemNames() const {
    std::vector<std::string> names;
    for (Node item : items_.All<BoxCollider>()) names.push_back(item.Name());
    return names;
  }

  void Begin(std::vector<std::string> targets, Node touched) {
    targets_ = std::move(targets);
    drag_ = touched.Get<PickingDragScript>();
    UpdateMushroomIcon();
    drag_->Init();
    drag_->GetCurrentMushroom({this, &PickingController::Picked});
  }

  virtual void Picked(Node item) {
    guide_.Stop();
    PlaySound("pull_mogu");
    const bool isRight = item.Name() == targets_.front();
    std::erase(targets_, item.Name());
    isRightList_.push_back(isRight);
    Run(FlyIntoBasket(item));
    Run(PulseBasket());
    marking_.Stop();
    marking_ = Mark(isRight);
    updateFailedIcon();
    if (targets_.empty() || !HasPicksLeft()) {
      drag_->Unload();
      Run(End());
    } else if (isRight) {
      Run(DelayUpdateMushroomIcon());
    }
  }

  int FailedCount() const { return std::ranges::count(isRightList_, false); }

  Sequence Lose() {
    co_await lastPause;
    ViewController::CloseView("InGameView");
    ViewController::ShowView("GameFailedView");
  }

  Lasting guide_;
  std::vector<bool> isRightList_;

 private:
  Sequence FlyIntoBasket(Node item) {
    item.Get<BoxCollider>().Remove();
    item.SetParent(basket_);  // so that it doesn't scroll with the scene any more, and lands behind the basket's front
    item.SetOrder(flyingOrder);
    item.ScaleTo(1.2, 0.3s);
    item.LocalRotateTo({.z = 0}, 0.3s);
    const Vec from = item.Position(), to = basket_.Position() + Vec(0, aboveBasket_);
    co_await item.MoveTo(to, flight).StraightThrough({Vec((from.x + to.x) / 2, from.y + 1)});
    LeavePictureInBasket(item);
    item.Destroy();
  }

  // A small picture of the item sinks into the basket, and stays there.
  void LeavePictureInBasket(Node item) const {
    const Vec offset = placesInBasket[contents_.ChildCount() % std::size(placesInBasket)];
    const Node picture = CreatePicture(item, contents_, pictureInBasket);
    picture.ScaleTo(picture.Scale(), 0.15s).From(item.Scale());
    picture.MoveTo(picture.Position() + offset, 0.15s).From(item.Position());
  }

  Sequence PulseBasket() {
    co_await 0.45s;
    basket_.ScaleTo(basketSwell_, 0.2s);
    co_await 0.2s;
    basket_.ScaleTo(1, 0.2s);
  }

  Sequence Mark(bool isRight) {
    const Node tick = icon_.Child("Tick"), cross = icon_.Child("Cross"), mark = isRight ? tick : cross;
    tick.Show(isRight);
    cross.Show(!isRight);
    mark.StopTweens();
    mark.ScaleTo({.x = 1}, 0.3s).From({.x = 0.01});
    co_await 0.3s;
    cross.Hide();
    if (isRight) PlaySound("match_success");
    else PlaySound("wrong");
  }

  Sequence DelayUpdateMushroomIcon() {
    co_await 0.35s;
    if (targets_.empty()) co_return;  // the player may have picked the last one meanwhile
    const Node old = icon_;
    UpdateMushroomIcon();
    co_await old.MoveTo({7.85, -6.77}, 0.35s);
    old.Destroy();
  }

  void UpdateMushroomIcon() {
    icon_ = icons_.CreateCopy(iconTemplate_);
    icon_.SetPosition(iconTemplate_.Position());
    icon_.Show();
    CreatePicture(items_.Child(targets_.front()), icon_.Child("Picture"), pictureOnIcon).Get<BoxCollider>().Remove();
    icon_.ScaleTo(1, 0.35s).From(0.f);
  }

  // Adds a picture of an item to `frame`, upright and in the middle. Its longer side gets the given length.
  Node CreatePicture(Node item, Node frame, float length) const {
    const Node picture = frame.CreateCopy(item);
    picture.SetName(item.Name());
    picture.SetOrder(frame.Order());
    picture.SetLocalAngles({.z = 0});
    picture.SetScale(length / std::max(picture.SpriteSize().x, picture.SpriteSize().y));
    picture.SetPosition(picture.Position() + frame.Position() - picture.Bounds().Centre());
    return picture;
  }

  Node items_ = Child("Items"), basket_ = Child("Basket"), contents_ = Child("Basket/Contents"),
       icons_ = Child("Icons"), iconTemplate_ = Child("Icon");
  float aboveBasket_ = FromScene("aboveBasket", 0), basketSwell_ = FromScene("basketSwell", 0.82f / 0.75f);
  Ref<PickingDragScript> drag_;
  std::vector<std::string> targets_;  // items that haven't been picked yet; the first one is on the card
  Node icon_;
  Sequence marking_;
};

// All mushrooms have to be picked, in the order of their numbers except for the first one. The third mistake loses.
struct PickingMushroomsController : PickingController {
  Node misses_ = Child("Misses");

  void Init() override {
    PickingController::Init();
    std::vector<std::string> targets = ItemNames();
    std::ranges::sort(targets);
    // The guide shows this mushroom, so it comes first.
    std::iter_swap(targets.begin(), std::ranges::find(targets, "Mushroom27"));
    const Vec first = Child("Items/Mushroom27").Bounds().Centre();
    Begin(targets, object.Add<PickingMushroomsDragScript>());
    guide_ = ShowDragGuide(object, first, first + Vec(0, 2.4));
  }

  void updateFailedIcon() override {
    for (Node miss : misses_.Children()) miss.Show(miss.Index() < FailedCount());
  }

  bool HasPicksLeft() const override { return FailedCount() < missesThatLose; }
  Sequence End() override { return HasPicksLeft() ? FinishAfter(lastPause) : Lose(); }
};
COMPONENT(PickingMushroomsController);

// A few picks in a scene that scrolls. Each pick has a box at the top, which shows whether it was right.
struct WidePickingController : PickingController {
  Ref<PickingMushroomsHardDragScript> scenery_ = Child("Wide");
  Node rightEnd_ = Child("RightEnd"), boxes_ = Child("Boxes"), boxTemplate_ = Child("Box");

  void LayOut(int targetCount) {
    scenery_->MaxX = std::max(0.f, rightEnd_.Position().x - MainCamera()->ToWorld({Screen().width, 0}).x);
    targetCount = std::max(targetCount, 1);
    for (int i = 0; i < targetCount; i++) {
      const Node box = boxes_.CreateCopy(boxTemplate_);
      box.SetPosition({(i - (targetCount - 1) / 2.f) * boxesApart, boxesY});
      box.Show();
    }
  }

  // If the player touches nothing for a while and hasn't scrolled yet, a hand shows once how to scroll.
  Sequence ShowHowToScroll() {
    co_await Until([this, isQuiet = WatchForQuiet(5s)] { return isQuiet() && scenery_->canDragTrans; });
    if (scenery_->MaxX == 0 || scenery_.Position().x != 0 || !HasPicksLeft()) co_return;
    const Lasting hand = ShowDragGuide(object, {2, -1}, {-2, -1}, 1.4s);
    co_await Until(IsAnybodyPlaying);
  }

  void Picked(Node item) override {
    scenery_->canDragTrans = true;
    PickingController::Picked(item);
  }

  void updateFailedIcon() override {
    boxes_.Child(isRightList_.size() - 1).Child(isRightList_.back() ? "Right" : "Wrong").Show();
  }

  bool HasPicksLeft() const override { return std::ssize(isRightList_) < boxes_.ChildCount(); }

  // The player only loses if all picks were wrong.
  Sequence End() override {
    if (FailedCount() < std::ssize(isRightList_)) return FinishAfter(lastPause);
    GameController::GameWillFinishGame();
    return Lose();
  }
};

// The forest can't be scrolled before the first pick, which a hand shows.
struct PickingMushroomsHardController : WidePickingController {
  void Init() override {
    WidePickingController::Init();
    LayOut(Global::RemoteConfig().PickMushroomHardTargetNum);
    std::vector<std::string> targets = ItemNames();
    Random::Shuffle(targets);
    std::iter_swap(targets.begin(), std::ranges::find(targets, "Mushroom03"));
    Begin(targets, scenery_);
    guide_ = ShowTapGuide(object, {0.39, 5.46});
    Run(ShowHowToScroll());
  }
};
COMPONENT(PickingMushroomsHardController);

struct PickingShellsController : WidePickingController {
  void Init() override {
    WidePickingController::Init();
    LayOut(Global::RemoteConfig().PickShellsHardTargetNum);
    std::vector<std::string> targets = ItemNames();
    const int last = int(targets.size()) - 1;
    for (int i = 0; i < boxes_.ChildCount(); i++) std::swap(targets[i], targets[Random::Int(0, last)]);
    Begin(targets, scenery_);
    scenery_->canDragTrans = true;
    Run(ShowHowToScroll());
  }
};
COMPONENT(PickingShellsController);

}  // namespace
