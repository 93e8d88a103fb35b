// A card shows what is wanted. The player finds it among many, and it flies into the basket: thirty mushrooms, two of
// each shape, that are pulled out, or a few that are sought in a wide forest, or shells on a beach. A wrong one only
// shakes, unless somebody insists.
#include "data/global.h"
#include "engine/random.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/stirring.h"
#include "puzzles/small/picking/picking_drag.h"
#include "ui/InGameView/in_game_view.h"

namespace {

constexpr int missesThatLose = 3, usualPicks = 3, flyingOrder = 8;
constexpr Seconds flight = 0.65s, lastPause = 0.66s, twinWaits = 0.25s;
constexpr float pictureOnIcon = 1.6;  // units, along its longer side
constexpr float boxesApart = 1.12, boxesY = 7.16;
constexpr Seconds searchTime = 10s;  // until the player is told on which side to look
constexpr float glimpse = 0.75;      // of the next part of the scene

// What happens to a pick, however it was made.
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

  Node ItemCalled(const std::string& name) const {  // while it still stands there
    const Node item = items_.Child(name);
    return item && item.Get<BoxCollider>() ? item : Node();
  }

  void Begin(std::vector<std::string> targets, Node touched) {
    targets_ = std::move(targets);
    drag_ = touched.Get<PickingDragScript>();
    UpdateMushroomIcon();
    drag_->Init();
    drag_->GetCurrentMushroom({this, [this](Node item) { Touched(item); }});
    object.Add<Stirring>()->whatIsWrong = [this] { return SoughtInVain(); };
  }

  virtual void Touched(Node item) {
    if (item.Name() == targets_.front() || Insists(item)) Picked(item);
  }

  // When nobody touches anything, a hand shows where the scene goes on to the wanted one, or after a while that catches
  // the eye.
  std::vector<Node> SoughtInVain() {
    constexpr int patience = 2;
    quietTimes_++;
    if (targets_.empty() || !HasPicksLeft()) return {};
    if (SideOfWanted() != 0) {
      if (sought_ >= searchTime) ShowHowToScroll();
    } else if (quietTimes_ >= patience) {
      return {items_.Child(targets_.front())};
    }
    return {};
  }

  bool IsInSight(const std::string& name, float margin = 0) const {
    return std::abs(PlaceOf(name)) < MainCamera()->View().width / 2 - margin;
  }

  float PlaceOf(const std::string& name) const { return items_.Child(name).Bounds().Centre().x; }
  float WayToWanted() const { return PlaceOf(targets_.front()); }

  // On which side it lies, 1 or -1; 0: in sight
  float SideOfWanted() const {
    if (targets_.empty() || IsInSight(targets_.front())) return 0;
    return WayToWanted() > 0 ? 1 : -1;
  }

  void ShowHowToScroll() {
    if (scrolling_) return;
    const float side = SideOfWanted();
    scrolling_ = ShowDragGuide(object, {2 * side, -1}, {-2 * side, -1}, 1.4s);
    drag_->SetTouchDownAndTouchUpCallback({this, [this] { scrolling_.reset(); }}, {});
  }

  virtual void Picked(Node item) {
    quietTimes_ = touches_ = 0;
    guide_.Stop();
    PlaySound("pull_mogu");
    const bool isRight = item.Name() == targets_.front();
    if (isRight) sought_ = 0s;
    Harvest(item, isRight);
    if (const Node twin = isRight ? TwinOf(item) : Node()) Harvest(twin, true, twinWaits);
    if (isRight && std::ssize(targets_) <= FollowByThemselves()) BringTheOthers();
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

  virtual Node TwinOf(Node /*item*/) const { return {}; }  // that comes along
  virtual int FollowByThemselves() const { return 0; }     // so many, when only they are left

  int FailedCount() const { return std::ranges::count(isRightList_, false); }

  // The basket comes forward, with all that is in it.
  Sequence ShowHarvest() {
    co_await (1.1s + othersWait_);  // until the last one lies in it
    basket_.SetLayer(Layer::Top);
    PlaySound("magic");
    basket_.MoveTo({MainCamera().Position().x, -0.5}, 0.5s);
    co_await basket_.ScaleTo(2.1f, 0.5s, Ease::OutBack);
    ShakeAngles(basket_, Vec(0, 0, 5), 0.6s, {.vibrato = 6, .randomness = 0});
    const Node stowaway = basket_.Child("Stowaway");
    if (!stowaway) co_return;
    co_await 0.7s;
    stowaway.Show();
    PlaySound("boing");
    co_await stowaway.Get<Puppet>()->Play("comes");
  }

  Sequence Lose() {
    co_await lastPause;
    ViewController::CloseView("InGameView");
    ViewController::ShowView("GameFailedView");
  }

  Lasting guide_;
  std::vector<bool> isRightList_;
  Seconds sought_ = 0s;  // so long the wanted one has been on the card

 private:
  // A wrong one shakes below a cross, and so does the card. Only who tries it three times in a row gets it.
  bool Insists(Node item) {
    constexpr int warnings = 2;
    if (std::exchange(doubtful_, item) != item) touches_ = 0;
    if (touches_++ == warnings) return true;
    PlaySound("boing");
    Shake(item, Vec(0.2, 0), 0.6s, {.vibrato = 8, .randomness = 0});
    Stir(icon_);
    CrossOut(item);
    return false;
  }

  void CrossOut(Node item) {
    const Node cross = items_.CreateCopy(icon_.Child("Cross"));
    cross.SetPosition(item.Bounds().Centre());
    cross.SetOrder(flyingOrder);
    cross.Show();
    cross.ScaleTo(1, 0.2s, Ease::OutBack).From(0.3f);
    cross.Destroy(1s);
  }

  // Who has found so many has understood it.
  void BringTheOthers() {
    constexpr Seconds oneByOne = 0.13s;
    othersWait_ = twinWaits;
    while (!targets_.empty()) Harvest(ItemCalled(targets_.front()), true, othersWait_ += oneByOne);
  }

  void Harvest(Node item, bool isRight, Seconds wait = 0s) {
    std::erase(targets_, item.Name());
    isRightList_.push_back(isRight);
    item.Get<BoxCollider>().Remove();
    Run(FlyIntoBasket(item, harvest_.Child((std::ssize(isRightList_) - 1) % harvest_.ChildCount()), wait));
  }

  Sequence FlyIntoBasket(Node item, Node place, Seconds wait) {
    if (wait > 0s) co_await wait;
    if (wait > twinWaits) PlaySound("pull_mogu", 1, true);
    Run(FillBasket(item, place));
    Run(PulseBasket());
    item.SetParent(object);  // it doesn't scroll along any more
    item.SetOrder(flyingOrder);
    item.ScaleTo(1.2, 0.3s);
    item.LocalRotateTo({.z = 0}, 0.3s);
    item.FadeTo(0, 0.15s).Delay(flight - 0.15s);
    const Vec from = item.Position(), to = basket_.Position() + Vec(0, aboveBasket_);
    co_await item.MoveTo(to, flight).StraightThrough({Vec((from.x + to.x) / 2, from.y + 1)});
    item.Destroy();
  }

  // It is seen among the last few that have landed.
  Sequence FillBasket(Node item, Node place) {
    const Node landed = place.CreateCopy(item);
    landed.Hide();
    landed.SetOrder(harvest_.Order());
    landed.SetLocalPosition(Vec());
    landed.SetLocalAngles(Vec());
    landed.SetScale(1);
    co_await flight;
    for (Node before : place.Children())
      if (before != landed) before.Destroy();
    landed.Show();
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
    mark.StopMoving();
    mark.ScaleTo({.x = 1}, 0.3s).From({.x = 0.01});
    co_await 0.3s;
    cross.Hide();
    if (isRight) PlaySound("match_success");
    else PlaySound("wrong");
  }

  Sequence DelayUpdateMushroomIcon() {
    co_await 0.35s;
    if (targets_.empty()) co_return;  // a quick hand has taken the last one meanwhile
    const Node old = icon_;
    UpdateMushroomIcon();
    co_await old.MoveTo({7.85, -6.77}, 0.35s);
    old.Destroy();
  }

  void UpdateMushroomIcon() {
    icon_ = icons_.CreateCopy(iconTemplate_);
    icon_.SetPosition(iconTemplate_.Position());
    icon_.Show();
    const Node frame = icon_.Child("Picture"), picture = frame.CreateCopy(items_.Child(targets_.front()));
    picture.Get<BoxCollider>().Remove();
    picture.SetName(targets_.front());
    picture.SetOrder(frame.Order());
    picture.SetLocalAngles({.z = 0});
    picture.SetScale(pictureOnIcon / std::max(picture.SpriteSize().x, picture.SpriteSize().y));
    picture.SetPosition(picture.Position() + frame.Position() - picture.Bounds().Centre());
    icon_.ScaleTo(1, 0.35s).From(0.f);
  }

  Node items_ = Child("Items"), icons_ = Child("Icons"), iconTemplate_ = Child("Icon");
  Node basket_ = Child("Basket"), harvest_ = Child("Harvest");
  float aboveBasket_ = FromScene("aboveBasket", 0), basketSwell_ = FromScene("basketSwell", 0.82f / 0.75f);
  Ref<PickingDragScript> drag_;
  std::vector<std::string> targets_;  // the first one is wanted now
  Node doubtful_;                     // the last wrong one,
  int touches_ = 0;                   // and how often it was tried
  int quietTimes_ = 0;
  Seconds othersWait_ = 0s;  // until the last of those that follow has set off
  std::optional<Lasting> scrolling_;
  Node icon_;
  Sequence marking_;
};

// All of them, in the order of their numbers. One that is found brings its twin along. Below some sit ladybirds, which
// fly to the places where the misses are counted. The third miss loses.
struct PickingMushroomsController : PickingController {
  Node misses_ = Child("Misses"), ladybirds_ = Child("Ladybirds"), seats_ = Child("Seats");
  const std::vector<std::string> twins_ = FromScene("twins");  // one after the other
  Ref<InGameView> overlay_ = ViewController::GetView<InGameView>("InGameView");

  void Init() override {
    PickingController::Init();
    std::vector<std::string> targets = ItemNames();
    std::ranges::sort(targets);
    std::iter_swap(targets.begin(), std::ranges::find(targets, "Mushroom27"));  // that one stands below the guide
    Begin(targets, object.Add<PickingMushroomsDragScript>());
    guide_ = ShowSlideGuide(object, {-0.28, 0}, Slide::Up);
    if (overlay_) overlay_->goal->Ask(int(ItemNames().size()));
  }

  void updateFailedIcon() override {
    for (Node miss : misses_.Children()) miss.Show(miss.Index() < FailedCount());
  }

  void Picked(Node item) override {
    PickingController::Picked(item);
    if (overlay_) overlay_->goal->SetHits(int(isRightList_.size()));
    for (Node ladybird : ladybirds_.Children())
      if (!std::ranges::count(ItemNames(), ladybird.Name())) Run(TakeSeat(ladybird));
  }

  Node TwinOf(Node item) const override {
    const size_t place = std::ranges::find(twins_, item.Name()) - twins_.begin();
    return ItemCalled(twins_.at(place ^ 1));
  }

  int FollowByThemselves() const override { return 10; }

  Sequence TakeSeat(Node ladybird) {
    const Vec seat = misses_.Child(seats_.ChildCount()).Position();
    ladybird.SetParent(seats_);
    ladybird.SetOrder(flyingOrder);
    co_await 0.5s;
    ladybird.RotateTo({.z = 0}, 0.9s);
    ladybird.ScaleTo(1.5f, 0.45s).ThereAndBack();
    co_await ladybird.MoveTo(seat, 0.9s);
    ladybird.SetOrder(0);
    PlaySound("put_right");
  }

  bool HasPicksLeft() const override { return FailedCount() < missesThatLose; }
  Sequence End() override { return HasPicksLeft() ? FinishAfter(ShowHarvest()) : Lose(); }
};
COMPONENT(PickingMushroomsController);

// A few picks in a scene that scrolls, each with a box for its result.
struct WidePickingController : PickingController {
  Ref<PickingMushroomsHardDragScript> scenery_ = Child("Wide");
  const int picks_ = FromScene("picks", usualPicks);
  Node arrow_ = Child("Arrow");  // after a while, or a swipe in vain, at the edge beyond which the wanted one is
  Node rightEnd_ = Child("RightEnd"), boxes_ = Child("Boxes"), boxTemplate_ = Child("Box");

  // The remote settings always name a number. The usual one is soon over, and gives way to the level's own.
  int PicksFor(int asked) const { return asked == usualPicks ? picks_ : std::max(asked, 1); }

  void LayOut(int targetCount) {
    scenery_->basket = Child("Basket");
    scenery_->scrolledInVain = {this, [this] { sought_ = std::max(sought_, searchTime); }};
    scenery_->MaxX = std::max(0.f, rightEnd_.Position().x - MainCamera()->ToWorld({Screen().width, 0}).x);
    for (int i = 0; i < targetCount; i++) {
      const Node box = boxes_.CreateCopy(boxTemplate_);
      box.SetPosition({(i - (targetCount - 1) / 2.f) * boxesApart, boxesY});
      box.Show();
    }
  }

  // The first few stand well in sight, the next one well beyond, and those after it not far from there.
  std::vector<std::string> Targets() const {
    constexpr int near = 3;
    constexpr float margin = glimpse + 0.6f;
    std::vector<std::string> names = ItemNames();
    Random::Shuffle(names);
    std::ranges::partition(names, [&](const auto& name) { return IsInSight(name, margin); });
    std::partition(names.begin() + near, names.end(), [&](const auto& name) { return !IsInSight(name, -margin); });
    const float there = PlaceOf(names[near]);
    std::partition(names.begin() + near + 1, names.end(),
                   [&](const auto& name) { return std::abs(PlaceOf(name) - there) < MainCamera()->View().width / 2; });
    return names;
  }

  void Picked(Node item) override {
    scenery_->canDragTrans = true;
    PickingController::Picked(item);
    if (isRightList_.size() == 1) Run(ShowThatItGoesOn());
  }

  // The next part of the scene peeps in at the edge.
  Sequence ShowThatItGoesOn() {
    co_await flight;
    if (scenery_.Position().x == 0) scenery_.MoveTo({.x = -std::min(glimpse, scenery_->MaxX)}, 0.8s, Ease::OutBack);
  }

  void EveryFrame(Seconds step) override {
    sought_ += step;
    const float side = HasPicksLeft() && sought_ >= searchTime ? SideOfWanted() : 0;
    arrow_.Show(side != 0);
    arrow_.SetPosition({.x = side * (MainCamera()->View().width / 2 - 0.8f)});
    arrow_.SetLocalAngles({.z = side < 0 ? 180.f : 0.f});
  }

  // A tap on the arrow goes there.
  void Touched(Node item) override {
    if (item != arrow_) return PickingController::Touched(item);
    const float place = scenery_.Position().x - WayToWanted();
    scenery_.MoveTo({.x = std::clamp(place, -scenery_->MaxX, scenery_->MaxX)}, 0.9s, Ease::InOutSine);
  }

  // The tick or the cross drops into its box, so that the player sees what a pick has cost.
  void updateFailedIcon() override {
    const Node box = boxes_.Child(isRightList_.size() - 1), mark = box.Child(isRightList_.back() ? "Right" : "Wrong");
    mark.Show();
    mark.ScaleTo(1, 0.5s, Ease::OutBounce).From(3.f);
    if (!isRightList_.back()) Stir(box);
  }

  bool HasPicksLeft() const override { return std::ssize(isRightList_) < boxes_.ChildCount(); }

  // Only who has found none at all loses.
  Sequence End() override {
    if (FailedCount() < std::max<int>(missesThatLose, isRightList_.size())) return FinishAfter(ShowHarvest());
    GameController::GameWillFinishGame();
    return Lose();
  }
};

// The forest stands still until the first pick, which a hand shows.
struct PickingMushroomsHardController : WidePickingController {
  void Init() override {
    WidePickingController::Init();
    LayOut(PicksFor(Global::RemoteConfig().PickMushroomHardTargetNum));
    std::vector<std::string> targets = Targets();
    std::iter_swap(targets.begin(), std::ranges::find(targets, "Mushroom03"));
    Begin(targets, scenery_);
    guide_ = ShowTapGuide(object, {0.39, 5.46});
  }
};
COMPONENT(PickingMushroomsHardController);

struct PickingShellsController : WidePickingController {
  void Init() override {
    WidePickingController::Init();
    LayOut(PicksFor(Global::RemoteConfig().PickShellsHardTargetNum));
    const std::vector<std::string> targets = Targets();
    for (size_t hidden : {size_t(1), size_t(3), size_t(6), targets.size() - 2, targets.size() - 1})
      HideALittle(Child("Items").Child(targets[hidden]));
    Begin(targets, scenery_);
    scenery_->canDragTrans = true;
  }

  // Two of the usual five, and others, so that weed tells nobody where to look.
  void HideALittle(Node shell) {
    const Node weed = Child("Weeds").CreateCopy(Child("Weed"));
    weed.SetPosition(shell.Bounds().Centre());
    weed.Show();
  }
};
COMPONENT(PickingShellsController);

}  // namespace
