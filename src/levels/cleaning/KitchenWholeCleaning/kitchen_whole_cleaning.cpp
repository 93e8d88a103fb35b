// A sink is full of dirty dishes. The player soaks them, pulls the plug, dries them and puts each in its place.
#include <array>
#include <ranges>

#include "levels/cleaning/KitchenWholeCleaning/visible_shares.h"
#include "levels/toolkit/carry/picker_preset.h"
#include "levels/toolkit/guide/guides.h"

namespace {

// A ware's name tells its kind.
constexpr std::string_view plate = "盘子", cup = "水杯", knife = "刀", spatula = "锅铲";

// Plates and cups share the places of their shelves. Each other ware has the place of its own index.
constexpr Vec places[] = {{0, 3.226},     {0.61, 3.226},  {1.22, 3.226},    {-0.53, 2.267},
                          {0.14, 2.265},  {0.81, 2.267},  {1.48, 2.268},    {-0.615, 1.154109},
                          {0.407, 0.984}, {1.591, 0.843}, {-1.406, -0.727}, {-1.008, -0.758}};
constexpr float nearPlace = 0.8, nearHole = 0.45;
struct Shelf {
  int first = 0, count = 1;
  Rect band;  // anywhere in here is near enough, too
};
constexpr Shelf plateShelf{0, 3, {-1.47, 2.57, 3.43, 1.312}}, cupShelf{3, 4, {-1.68, 2.017, 3.58, 0.5}};

constexpr int aboveWater = 5000;  // in the order of drawing
constexpr Seconds fillingTime = 2.5s;

// On the body of a ware. Its stain can't be wiped under water, nor through the wares that lie on it.
class KitchenWholeCollisionDetector : public Component {
 public:
  bool IsInSink() const { return !CollidersTouching(object.Get<Collider>(), {.nameContains = "Bj"}).empty(); }
  bool CanBeWiped() const { return stain_ && stain_->IsEnabled(); }

  void StartWipeKitchenWare() {
    stain_ = object.Parent().Child("shuiZi").Get<CoverageLayer>();
    UpdateLayerPaint();
  }

  void SetTankHaveWater(bool haveWater, float visibleShare) {
    tankHaveWater_ = haveWater;
    visibleShare_ = visibleShare;
    UpdateLayerPaint();
  }

 private:
  void UpdateLayerPaint() {
    if (stain_) stain_->SetEnabled(!(tankHaveWater_ && IsInSink()) && visibleShare_ > 0.2f);
  }

  Ref<CoverageLayer> stain_;
  bool tankHaveWater_ = false;
  float visibleShare_ = 0;
};

// The faucet and the sink are held like all else, but stay where they are.
class KitchenWholeDragScript : public PickerPreset {
 public:
  bool isCanMoveKitchen = false;

 private:
  static bool IsBuiltIn(Node thing) { return thing.Name() == "ShuiLongTou" || thing.Name() == "Bj"; }

  Node Find(const Finger& finger) const override {
    Node hit = Picker::Find(finger);
    if (!hit.Get<KitchenWholeCollisionDetector>()) return hit;
    return isCanMoveKitchen ? hit.Parent().Parent() : Node();
  }

  void Carry(Vec to) override {
    if (!IsBuiltIn(held_)) Picker::Carry(to);
  }
};
COMPONENT(KitchenWholeDragScript);

struct Ware {
  Node thing;
  Node lying = thing.Child("Lying"), upright = thing.Child("Clean");
  Node dirt = thing.Child("Dirt"), glints = thing.Child("Glints");
  Ref<KitchenWholeCollisionDetector> body = thing.Child("Body").Add<KitchenWholeCollisionDetector>();
  Ref<CoverageLayer> stain = thing.Child("shuiZi").Add<CoverageLayer>();
  bool isSoaked = false, isClean = false, isPlaced = false;
  float wet = 1, visibleShare = 0;

  void StandUp(bool isUp) const { lying.Show(!isUp), upright.Show(isUp); }
};

struct KitchenWholeCleaningController : BaseController {
  Ref<KitchenWholeDragScript> hand_ = object.Add<KitchenWholeDragScript>();
  Ref<BoxCollider> faucet_ = Child("ShuiLongTou"), plug_ = Child("Plug"), towel_ = Child("MaoJin");
  Node stream_ = Child("Water_Faucet"), water_ = Child("Water"), towelBrush_ = Child("Paint");
  Ref<Particles> stars_ = Child("Stars");
  Ref<Puppet> teapot_ = Child("Teapot");
  const Vec hole_ = plug_.Position(), towelRail_ = towel_.Position(), brim_ = water_.Position();

  std::vector<Ware> wares_;
  std::array<bool, std::size(places)> isTaken_{};
  int nextOrder_ = aboveWater + 50;
  bool isFaucetOpen_ = false, hasWater_ = false, isPlugOut_ = false;
  float waterLevel_ = 0;
  Tween rising_;
  Lasting guide_, towelGuide_, splashing_;
  Happening<bool> faucetClosed_, drained_, placed_;

  Sequence Play() override {
    PutInTank();
    guide_ = ShowTapGuide(object, {1.52, -1.33}, 0.3);
    co_await faucetClosed_.Next();
    plug_->SetEnabled(true);
    guide_ = ShowTapGuide(object, {1.595, -3.3}, 0.3);
    co_await drained_.Next();
    co_await 2.5s;
    co_await BringTheTowel();
    while (!std::ranges::all_of(wares_, &Ware::isPlaced)) co_await placed_.Next();
    hand_->Unload();
    co_await FinishAfter(Shine());
  }

  void PutInTank() {
    plug_->SetEnabled(false);
    towel_->SetEnabled(false);
    for (Node thing : Child("Wares").Children()) {
      thing.SetOrder(thing.Order() + aboveWater);
      wares_.push_back({thing});
    }
    SetWaterLevel(0);
    CalculatePixel();
    hand_->SetTouchDownAndTouchUpCallback({this, &KitchenWholeCleaningController::Take},
                                          {this, &KitchenWholeCleaningController::Drop});
    hand_->moveCallback = {this, [this] { Move(hand_->currentObj); }};
    hand_->Init();
  }

  // ---- The hand

  Ware* WareOf(Node thing) {
    auto found = std::ranges::find(wares_, thing, &Ware::thing);
    return found == wares_.end() ? nullptr : &*found;
  }

  void Take(Node thing) {
    Ware* ware = WareOf(thing);
    if (ware) ware->StandUp(ware->isClean);
    else if (thing == plug_) MoveAwaySaiZi();
    else if (thing == towel_) TakeTheTowel();
    else return;
    thing.SetOrder(nextOrder_++);
  }

  void Move(Node thing) {
    if (thing == towel_) Run(Wipe());
    else if (Ware* ware = WareOf(thing); ware && ware->isClean) CheckKitchenWareIsMoveTarget(*ware);
  }

  void Drop(Node thing) {
    towelBrush_.Hide();
    towel_->SetEnabled(hand_->isCanMoveKitchen);
    if (thing == faucet_) TurnFaucet();
    else if (thing == plug_) Run(DropThePlug());
    else if (Ware* ware = WareOf(thing)) PutDown(*ware);
  }

  void PutDown(Ware& ware) {
    ware.StandUp(false);
    if (!ware.isClean && hasWater_ && ware.body->IsInSink()) Run(KitchenInTankAction(ware.thing));
    else PlaySound("kitchen_click", 1, true);
    CalculatePixel();
  }

  // ---- Water

  void TurnFaucet() {
    if (isFaucetOpen_) CloseShuiLongTou();
    else Run(OpenShuiLongTou());
  }

  Sequence OpenShuiLongTou() {
    guide_.Stop();
    faucet_->SetEnabled(false);
    isFaucetOpen_ = true;
    stream_.Show();
    splashing_ = PlaySound("kitchen_water", Looping);
    if (!isPlugOut_) FillTheSink();
    co_await 2.84s;
    StopTheStream();
    faucetClosed_.Tell(true);
  }

  void CloseShuiLongTou() {
    StopTheStream();
    if (isPlugOut_) SetWater(false);
    else rising_.Stop();
  }

  void StopTheStream() {
    isFaucetOpen_ = false;
    stream_.Hide();
    splashing_.Stop();
    SoundMgr::StopSound();
  }

  void FillTheSink() {
    for (Ware& ware : wares_)
      if (ware.body->IsInSink()) Run(KitchenInTankAction(ware.thing));
    CalculatePixel();
    SetWater(true);
  }

  // It sinks, and its dirt gives way to drops.
  Sequence KitchenInTankAction(Node thing) {
    Ware* ware = WareOf(thing);
    if (thing.Order() > aboveWater) thing.SetOrder(thing.Order() - aboveWater);
    PlaySound("kitchen_inwater");
    if (std::exchange(ware->isSoaked, true)) co_return;
    Run(DismissObjIEnumerator(ware->dirt, {this, [ware] { ware->dirt.Hide(); }}, 0.7s));
    ware->stain.Show();
    ware->stain.SetAlpha(0.01);
    co_await ShowObjAndWaitIEnumerator(ware->stain, 0.35s, 0.7, {});
    ware->body->StartWipeKitchenWare();
  }

  void SetWater(bool hasWater) {
    hasWater_ = hasWater;
    const float goal = hasWater ? 1 : 0;
    rising_.Stop();
    rising_ = Change(this, waterLevel_, goal, fillingTime * std::abs(goal - waterLevel_),
                     [this](float level) { SetWaterLevel(level); });
    UpdateKitchenWarePaint();
  }

  void SetWaterLevel(float level) {
    waterLevel_ = level;
    water_.Show(level > 0);
    water_.SetAlpha(std::min(1.5f * level, 1.f));
    water_.SetPosition({.y = brim_.y - 0.4f * (1 - level)});
  }

  void MoveAwaySaiZi() {
    guide_.Stop();
    isPlugOut_ = true;
    if (!hasWater_) return;
    PlaySound("kitchen_releasewater");
    SetWater(false);
    drained_.Tell(true);
  }

  Sequence DropThePlug() {
    if (Length(plug_.Position() - hole_) >= nearHole) {
      PlaySound("kitchen_click");
      co_return;
    }
    plug_->SetEnabled(false);
    co_await plug_.MoveTo(hole_, 0.3s);
    isPlugOut_ = false;
    if (isFaucetOpen_) FillTheSink();
    plug_.SetOrder(0);
    plug_->SetEnabled(true);
  }

  // ---- The towel

  Sequence BringTheTowel() {
    towel_.SetOrder(nextOrder_++);
    co_await towel_.MoveTo({0.31, -2.81}, 0.35s);
    hand_->isCanMoveKitchen = true;
    towel_->SetEnabled(true);
    ShowGraffitiGuideView();
  }

  void ShowGraffitiGuideView() {
    Node view = ViewController::ShowView("GraffitiGesture"), guide = view.Child("Guide");
    Vec place = CameraNamed("UICamera")->ToWorld(MainCamera()->ToScreen(towel_.Position() - Vec(0, 0.5)));
    guide.SetScale(0.5);
    guide.SetPosition({place.x, place.y});
    towelGuide_ = Lasting([view] { ViewController::CloseView(view); });
  }

  void CreateMaoJinGuide() { towelGuide_ = ShowTapGuide(object, {-1.53, 1.05}, 0.3); }

  void TakeTheTowel() {
    towelGuide_.Stop();
    towelBrush_.Show();
  }

  Sequence Wipe() {
    co_await AtEndOfFrame;  // when the brush has painted
    for (Ware& ware : wares_) {
      if (ware.isClean || !ware.body->CanBeWiped()) continue;
      const float before = std::exchange(ware.wet, ware.stain->AlphaRatio());
      if (ware.wet < 0.05f) Dry(ware);
      else if (ware.wet != before) PlaySound("roll_paper");
    }
    if (!std::ranges::all_of(wares_, &Ware::isClean)) co_return;
    towel_->SetEnabled(false);
    towelBrush_.Hide();
    if (hand_->Held() == towel_) hand_->ReleaseCurrentObj();
    co_await towel_.MoveTo(towelRail_, 0.5s);
    towel_.SetOrder(6);
  }

  void Dry(Ware& ware) {
    PlaySound("kitchen_bling", 1, true);
    ware.isClean = true;
    ware.stain.Hide();
    ware.glints.Show();
  }

  // Counted in cells of ten pixels, whenever the pile has changed. What is in its place covers nothing.
  void CalculatePixel() {
    std::vector<Ware*> pile;
    for (Ware& ware : wares_)
      if (!ware.isPlaced) pile.push_back(&ware);
    std::ranges::sort(pile, std::greater(), [](Ware* ware) { return ware->thing.Order(); });
    std::vector<std::vector<Vec>> outlines;
    for (Ware* ware : pile) outlines.push_back(ware->body.Get<Collider>()->WorldShape().corners);
    const Rect view = MainCamera()->View();
    const std::vector<float> shares = VisibleShares(outlines, view, 10 * view.height / Screen().height);
    for (size_t i = 0; i < pile.size(); i++) pile[i]->visibleShare = shares[i];
    UpdateKitchenWarePaint();
  }

  void UpdateKitchenWarePaint() {
    for (Ware& ware : wares_) ware.body->SetTankHaveWater(hasWater_, ware.visibleShare);
  }

  // ---- The rack

  void CheckKitchenWareIsMoveTarget(Ware& ware) {
    const Node thing = ware.thing;
    const Shelf shelf = thing.NameContains(plate) ? plateShelf
                        : thing.NameContains(cup) ? cupShelf
                                                  : Shelf{.first = thing.Index()};
    const int place = NearestFreePlace(shelf, thing.Position());
    if (Length(places[place] - thing.Position()) >= nearPlace && !shelf.band.Contains(thing.Position())) return;
    hand_->ReleaseCurrentObj();
    isTaken_[place] = ware.isPlaced = true;
    Run(DoKitchenWareAnimation(thing, place));
    CalculatePixel();
    placed_.Tell(true);
  }

  int NearestFreePlace(Shelf shelf, Vec point) const {
    auto distance = [&](int place) { return isTaken_[place] ? INFINITY : Length(places[place] - point); };
    return std::ranges::min(std::views::iota(shelf.first, shelf.first + shelf.count), {}, distance);
  }

  // Knives are let down into their block, and spatulas onto their hooks.
  Sequence DoKitchenWareAnimation(Node thing, int place) {
    const Vec goal = places[place];
    if (thing.NameContains(knife)) {
      co_await thing.MoveTo(goal + Vec(0, 0.5), 0.3s);
      thing.SetOrder(2);
      co_await thing.MoveTo(goal, 0.3s);
    } else if (thing.NameContains(spatula)) {
      co_await thing.MoveTo(goal + Vec(0, 0.1), 0.4s);
      thing.SetOrder(6);
      co_await thing.MoveTo(goal, 0.15s);
    } else {
      co_await thing.MoveTo(goal, 0.5s);
      thing.SetOrder(thing.NameContains(plate) ? place + 2 : 2);
    }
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
