// A sink is full of dirty dishes. The player soaks them, pulls the plug, dries them with a towel and puts each in its
// place.
#include <array>
#include <ranges>

#include "levels/cleaning/KitchenWholeCleaning/dirty_ware.h"
#include "levels/cleaning/KitchenWholeCleaning/kitchen_sink.h"
#include "levels/cleaning/KitchenWholeCleaning/visible_fractions.h"
#include "levels/toolkit/carry/picker_preset.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/mistake_hint.h"
#include "levels/toolkit/guide/reminder.h"

namespace {

constexpr Vec places[] = {{0, 3.226},     {0.61, 3.226},  {1.22, 3.226},    {-0.53, 2.267},
                          {0.14, 2.265},  {0.81, 2.267},  {1.48, 2.268},    {-0.615, 1.154109},
                          {0.407, 0.984}, {1.591, 0.843}, {-1.406, -0.727}, {-1.008, -0.758}};
constexpr float nearPlace = 0.8;

// A kind of kitchenware, recognised by a word in the node's name. Plates and cups go to any free place on their shelf.
// Every other ware has its own place, `places[i]` for the node with index i, and is lowered into its block or onto its
// hook.
struct Kind {
  std::string_view word;
  int firstPlace = 0, placeCount = 0;
  Rect shelf;  // a ware that is dropped anywhere in here is accepted, too
  float height = 0;
  Seconds flight = 0.5s, letDown = 0s;
  int order = 2;
};
constexpr Kind plate{"盘子", 0, 3, {-1.47, 2.57, 3.43, 1.312}}, cup{"水杯", 3, 4, {-1.68, 2.017, 3.58, 0.5}},
    knife{.word = "刀", .height = 0.5, .flight = 0.3s, .letDown = 0.3s},
    spatula{.word = "锅铲", .height = 0.1, .flight = 0.4s, .letDown = 0.15s, .order = 6};

const Kind& KindOf(Node ware) {
  for (const Kind* kind : {&plate, &cup, &knife})
    if (ware.NameContains(kind->word)) return *kind;
  return spatula;
}

// Picks up the kitchenware, the towel and the plug. The faucet and the sink can be pressed, too, but don't move.
class KitchenWholeDragScript : public PickerPreset {
 public:
  bool isCanMoveKitchen = false;

 private:
  static bool IsBuiltIn(Node node) { return node.Name() == "ShuiLongTou" || node.Name() == "Bj"; }

  Node Find(const Finger& finger) const override {
    Node hit = Picker::Find(finger);
    if (!hit.Get<KitchenWholeCollisionDetector>()) return hit;
    return isCanMoveKitchen ? Node(hit.GetInParents<DirtyWare>()) : Node();
  }

  void Carry(Vec to) override {
    if (!IsBuiltIn(held_)) Picker::Carry(to);
  }
};
COMPONENT(KitchenWholeDragScript);

struct KitchenWholeCleaningController : BaseController {
  Ref<KitchenWholeDragScript> hand_ = object.Add<KitchenWholeDragScript>();
  Ref<KitchenSink> sink_ = object.Add<KitchenSink>();
  std::vector<Ref<DirtyWare>> wares_;
  Ref<BoxCollider> towel_ = Child("MaoJin");
  Node towelBrush_ = Child("Paint");
  Ref<Particles> stars_ = Child("Stars");
  Ref<Puppet> teapot_ = Child("Teapot");

  const Vec towelRail_ = towel_.Position();
  std::array<bool, std::size(places)> isTaken_{};
  int nextOrder_ = 5050;  // draw order that brings the next object to the front
  Lasting guide_, towelGuide_;

  Sequence Play() override {
    PutInTank();
    guide_ = ShowTapGuide(object, {1.52, -1.33}, 0.3);
    co_await sink_->Filled();
    guide_ = ShowTapGuide(object, {1.595, -3.3}, 0.3);
    co_await sink_->Drained();
    co_await 2.5s;
    co_await BringTheTowel();
    Lasting reminder = Remind([this] { return NextChore(); });
    co_await Until([this] { return std::ranges::all_of(wares_, IsPlaced); });
    reminder.Stop();
    hand_->Unload();
    co_await FinishAfter(Shine());
  }

  static bool IsDry(Ref<DirtyWare> ware) { return ware->isDry; }
  static bool IsPlaced(Ref<DirtyWare> ware) { return ware->isPlaced; }

  void PutInTank() {
    towel_->SetEnabled(false);
    for (Node node : Child("Wares").Children()) wares_.push_back(node.Add<DirtyWare>());
    CalculatePixel();
    sink_->onWater = {this, &KitchenWholeCleaningController::MeetWater};
    hand_->SetTouchDownAndTouchUpCallback({this, &KitchenWholeCleaningController::Take},
                                          {this, &KitchenWholeCleaningController::Drop});
    hand_->moveCallback = {this, &KitchenWholeCleaningController::Move};
    hand_->Init();
  }

  // ---- Picking up and dropping

  void Take(Node node) {
    node.StopTweens();
    if (Ref<DirtyWare> ware = node.Get<DirtyWare>()) ware->StandUp(ware->isDry);
    else if (node == sink_->plug) guide_.Stop(), sink_->MoveAwaySaiZi();
    else if (node == towel_) towelGuide_.Stop(), towelBrush_.Show();
    else return;
    node.SetOrder(nextOrder_++);
  }

  void Move() {
    const Node node = hand_->currentObj;
    if (node == towel_) Run(Wipe());
    else if (Ref<DirtyWare> ware = node.Get<DirtyWare>(); ware && IsAtItsPlace(ware)) PutOnRack(ware);
  }

  void Drop(Node node) {
    hand_->HideBrushLater(towel_, towelBrush_);
    towel_->SetEnabled(hand_->isCanMoveKitchen);
    if (node == sink_->faucet) guide_.Stop(), sink_->TurnFaucet();
    else if (node == sink_->plug) Run(sink_->DropThePlug());
    else if (Ref<DirtyWare> ware = node.Get<DirtyWare>())
      hand_->FindWhereLetGo(ware, [&] { return IsAtItsPlace(ware); }) ? PutOnRack(ware) : PutDown(ware);
  }

  void PutDown(Ref<DirtyWare> ware) {
    ware->StandUp(false);
    if (!ware->isDry && sink_->HasWater() && ware->body->IsInSink()) Run(ware->Soak());
    else PlaySound("kitchen_click", 1, true);
    CalculatePixel();
  }

  // ---- In the sink

  void MeetWater() {
    for (Ref<DirtyWare> ware : wares_)
      if (sink_->HasWater() && ware->body->IsInSink()) Run(ware->Soak());
    CalculatePixel();
  }

  // Finds out how much of each ware is visible, on a grid of 10 x 10 pixels. Wares that were put away cover nothing.
  void CalculatePixel() {
    std::vector<Ref<DirtyWare>> pile = wares_;
    std::erase_if(pile, IsPlaced);
    std::ranges::sort(pile, std::greater(), &Node::Order);
    std::vector<std::vector<Vec>> outlines;
    for (Ref<DirtyWare> ware : pile) outlines.push_back(ware->body.Get<Collider>()->WorldShape().corners);
    const Rect view = MainCamera()->View();
    const std::vector<float> fractions = VisibleFractions(outlines, view, 10 * view.height / Screen().height);
    for (size_t i = 0; i < pile.size(); i++) pile[i]->body->SetTankHaveWater(sink_->HasWater(), fractions[i]);
  }

  // ---- The towel

  Sequence BringTheTowel() {
    towel_.SetOrder(nextOrder_++);
    co_await towel_.MoveTo({0.31, -2.81}, 0.35s);
    hand_->isCanMoveKitchen = true;
    towel_->SetEnabled(true);
    ShowGraffitiGuideView();
  }

  void CreateMaoJinGuide() { towelGuide_ = ShowTapGuide(object, {-1.53, 1.05}, 0.3); }

  void ShowGraffitiGuideView() {
    Node view = ViewController::ShowView("GraffitiGesture"), guide = view.Child("Guide");
    Vec place = CameraNamed("UICamera")->ToWorld(MainCamera()->ToScreen(towel_.Position() - Vec(0, 0.5)));
    guide.SetScale(0.5);
    guide.SetPosition({place.x, place.y});
    towelGuide_ = Lasting([view] { ViewController::CloseView(view); });
  }

  Sequence Wipe() {
    co_await AtEndOfFrame;  // waits until the towel has wiped in this frame
    for (Ref<DirtyWare> ware : wares_) {
      ware->FeelTowel();
      if (!ware->isPlaced && IsAtItsPlace(ware)) PutOnRack(ware);  // the ware was in place already when it got dry
    }
    StirWhatIsInTheWay();
    if (!std::ranges::all_of(wares_, IsDry)) co_return;
    towel_->SetEnabled(false);
    towelBrush_.Hide();
    if (hand_->Held() == towel_) hand_->ReleaseCurrentObj();
    co_await towel_.MoveTo(towelRail_, 0.5s);
    towel_.SetOrder(6);
  }

  // If the towel rubs a ware that is covered too much to be wiped, the ware that covers it shakes as a hint.
  void StirWhatIsInTheWay() const {
    for (Ref<DirtyWare> ware : wares_) {
      if (ware->isDry || ware->body->CanBeWiped() || sink_->HasWater()) continue;
      if (!ware->body.Get<Collider>()->Bounds().Contains(towelBrush_.Position())) continue;
      if (const Node cover = CoverOf(ware); cover && Tween::Changing(cover).empty()) ShakeSoftly(cover);
    }
  }

  // ---- The move that the reminder shows: wipe, uncover what can't be wiped yet, or put away

  NextMove NextChore() const {
    auto isWet = [](Ref<DirtyWare> ware) { return !ware->isDry; };
    auto canBeWiped = [](Ref<DirtyWare> ware) { return !ware->isDry && ware->body->CanBeWiped(); };
    const Ref<DirtyWare> next = std::ranges::min(wares_, {}, [&](Ref<DirtyWare> ware) {
      return std::pair(!canBeWiped(ware), Length(ware.Position() - towelBrush_.Position()));
    });
    if (canBeWiped(next)) return {.node = towel_, .over = next.Child("shuiZi")};
    if (auto ware = std::ranges::find_if(wares_, isWet); ware != wares_.end())
      if (Node cover = CoverOf(*ware)) return {cover, Vec(0, 0.3) - cover.Position()};
    if (auto ware = std::ranges::find_if_not(wares_, IsPlaced); ware != wares_.end())
      return {*ware, places[NearestFreePlace(*ware)] - ware->Position()};
    return {};
  }

  Node CoverOf(Ref<DirtyWare> ware) const {
    auto place = [](Ref<DirtyWare> one) { return one->body.Get<Collider>()->Bounds(); };
    auto covered = [&](Ref<DirtyWare> one) {
      return one->isPlaced || one.Order() <= ware.Order() ? 0 : place(one).OverlapArea(place(ware));
    };
    const Ref<DirtyWare> cover = std::ranges::max(wares_, {}, covered);
    return covered(cover) > 0 ? Node(cover) : Node();
  }

  // ---- The rack

  bool IsAtItsPlace(Ref<DirtyWare> ware) const {
    const Vec at = ware.Position();
    const bool isNear = Length(places[NearestFreePlace(ware)] - at) < nearPlace || KindOf(ware).shelf.Contains(at);
    return ware->isDry && isNear;
  }

  void PutOnRack(Ref<DirtyWare> ware) {
    const int place = NearestFreePlace(ware);
    if (hand_->Held() == ware) hand_->ReleaseCurrentObj();
    ware->StandUp(true);
    isTaken_[place] = ware->isPlaced = true;
    Run(DoKitchenWareAnimation(ware, place));
    CalculatePixel();
  }

  int NearestFreePlace(Node ware) const {
    const Kind& kind = KindOf(ware);
    if (kind.placeCount == 0) return ware.Index();
    auto distance = [&](int place) { return isTaken_[place] ? INFINITY : Length(places[place] - ware.Position()); };
    return std::ranges::min(std::views::iota(kind.firstPlace, kind.firstPlace + kind.placeCount), {}, distance);
  }

  Sequence DoKitchenWareAnimation(Node ware, int place) {
    const Kind& kind = KindOf(ware);
    co_await ware.MoveTo(places[place] + Vec(0, kind.height), kind.flight);
    ware.SetOrder(&kind == &plate ? kind.order + place : kind.order);  // plates overlap, so each needs its own order
    if (kind.height > 0) co_await ware.MoveTo(places[place], kind.letDown);
    PlaySound("place_5");
  }

  Sequence Shine() {
    stars_->Play();
    teapot_->Play("wakes");
    co_await 0.5s;
    PlaySound("kitchen_bling", 1, true);
    co_await 1.5s;
  }
};
COMPONENT(KitchenWholeCleaningController);

}  // namespace
