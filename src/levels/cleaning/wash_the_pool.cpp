// The player cleans a neglected pool: nets the garbage, pumps the water out, scrubs, rinses, refills the pool and puts
// two toys in. The lotus pond is refilled by a stone frog, and gets no toys.
#include "engine/random.h"
#include "game/dot_event.h"
#include "game/level_overlay.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/props/contact_set.h"
#include "levels/toolkit/rub/rubbed_layer.h"
#include "levels/toolkit/touch/gestures.h"

namespace {

using QZCommon::DotEvent::FinishLevelStep;

constexpr Vec lowWater{0.9020901, 0.9339159, 1};  // the water's scale when it only covers the floor
constexpr float pumpAway = 9.7, hydrantAway = 7.92;
constexpr Seconds sliding = 0.5s;

enum class WashPoolType { ClearGarbage, PumpWater, ClearPool, FillWater, CollectToy };

// Base class with all steps before the pool is refilled
struct PoolWashing : BaseController {
  Ref<Tool> net_ = Child("Net"), brush_ = Child("PoolBrush"), nozzle_ = Child("Nozzle");
  Ref<ContactSet> netHead_ = Child("NetHead");
  Ref<Puppet> pump_ = Child("Pump"), surprise_ = Child("Surprise");
  Ref<RubbedLayer> dirt_ = Child("Dirt"), foam_ = Child("Foam");
  Ref<Particles> lather_ = Child("Lather");
  Node garbage_ = Child("Garbage"), ripples_ = Child("lianYi");
  Node dirtyWater_ = Child("DirtyWater"), water_ = Child("Water");
  Node gun_ = Child("WaterGun"), hose_ = Child("Hose"), coupling_ = Child("Coupling");
  Node ladderDirt_ = object.Child("LadderDirt");  // empty if the pool has no ladder

  Vec pumpPlace_ = FromScene("pumpPlace");
  Vec pumpMarker_ = FromScene("pumpMarker", Vec());  // where a hand taps the pump; default: no hand
  float dirtLeft_ = FromScene("dirtLeft", 0.1f), foamLeft_ = FromScene("foamLeft", 0.1f);
  bool guidesRinsing_ = FromScene("guidesRinsing", true);
  WashPoolType washPoolType_ = FromScene("washPoolType", WashPoolType::ClearGarbage);  // first step of the level

  int hintNumber_ = 1, garbageOrder_ = 10;
  bool isAllNetted_ = false;
  Lasting guide_;

  Sequence Play() override {
    OfferHint();
    co_await StartWashThePool(washPoolType_);
  }

  Sequence StartWashThePool(WashPoolType first) {
    if (first <= WashPoolType::ClearGarbage) co_await StartNetGarbage();
    garbage_.Hide();
    if (first <= WashPoolType::PumpWater) {
      co_await StartPumpWater();
      co_await StartBrushPool();
    }
    if (first <= WashPoolType::ClearPool) co_await StartClearPool();
    if (first > WashPoolType::FillWater) co_return;
    for (Node filth : {dirtyWater_, Node(dirt_), ladderDirt_})
      if (filth) filth.Hide();
    co_await StartFillWater();
  }

  Sequence StartNetGarbage() {
    co_await Fetch(net_);
    GuideUntilTaken(net_);
    Lasting current = net_->MakeCurrent();
    Run(netHead_->MeetAll(garbage_.Children(), {this, [this](Node piece) { Run(NetGarbage(piece)); }}));
    co_await Until([this] { return isAllNetted_; });
    Run(Dismiss(net_));
    FinishLevelStep("clearRubbishes");
    co_await ShowRipples();
  }

  Sequence NetGarbage(Node piece) {
    PlaySound("pool_grass");
    piece.Get<Collider>()->SetEnabled(false);
    piece.SetParent(net_);
    piece.SetOrder(garbageOrder_++);
    if (piece.ChildCount() == 1) {  // the child shows the piece crumpled up, as it lies in the net
      piece.ColorTo({1, 1, 1, 0}, 0.65s);
      piece.Child(0).Show();
      piece.Child(0).FadeTo(1, 0.35s).From(0.f);
    }
    co_await piece.LocalMoveTo({0, 0}, 0.3s);
    isAllNetted_ = netHead_->Left().empty();
  }

  // Shows some ripples on the water. They fade out, because lasting ripples would look like something to tap.
  Sequence ShowRipples() {
    std::vector<Node> ripples = ripples_.Children();
    Random::Shuffle(ripples);
    ripples.resize(Random::Int(2, ripples_.ChildCount() + 1));
    for (Node ripple : ripples) {
      ripple.Show();
      ripple.ScaleTo(1.3, 1.2s).From(0.2f);
      ripple.FadeTo(0, 1.2s, Ease::InQuad);
      co_await 0.4s;
    }
    co_await 0.5s;
  }

  Sequence StartPumpWater() {
    const auto switchedOn = WatchForTouch(pump_);  // touches count from now on, even while the pump slides in
    co_await SlideIn(pump_, pumpAway, pumpPlace_);
    if (pumpMarker_ != Vec()) guide_ = ShowTapGuide(object, pumpMarker_);
    Lasting reminder = Remind([this] { return NextMove{pump_}; });
    co_await Until(switchedOn);
    reminder.Stop();
    guide_.Stop();
    pump_->Play("On", Looping);
    PlaySound("swim_dryer");
    dirtyWater_.ScaleTo(lowWater, 2s).OnEnd({this, [this] { dirtyWater_.FadeTo(0, 2s); }});
    co_await 3.5s;
    pump_->Play("Off");
    co_await 0.5s;
    SoundMgr::StopSoundPlayer();
    co_await SlideOut(pump_, pumpAway);
    FinishLevelStep("pumpWater");
  }

  // The brush replaces the dirt with foam.
  Sequence StartBrushPool() {
    hintNumber_ = 2;
    dirtyWater_.Hide();
    guide_ = ShowFingerGuideView();
    brush_->SetTouchDownAndTouchUpCallback({this, [this] { guide_.Stop(), lather_->Play(); }},
                                           {this, [this] { lather_->Stop(); }});
    co_await Fetch(brush_);
    foam_.Show();
    foam_.Get<CoverageLayer>()->BeginPainting();
    co_await dirt_->RubbedOff(dirtLeft_, {.with = brush_, .sound = "paint_brush"});
    foam_.Get<CoverageLayer>()->Finish();
    lather_->Stop();
    co_await Dismiss(brush_);
  }

  Sequence StartClearPool() {
    hintNumber_ = 2;
    dirtyWater_.Hide();
    dirt_.Hide();
    foam_.Show();
    gun_.FadeTo(1, 0.15s).From(0.f);
    co_await SlideIn(gun_, 6.77, {0, -2.18});
    if (guidesRinsing_) GuideUntilTaken(nozzle_);
    if (ladderDirt_) ladderDirt_.Add<CoverageLayer>()->BeginWiping();
    co_await foam_->RubbedOff(foamLeft_, {.with = nozzle_});
    if (ladderDirt_) ladderDirt_.Get<CoverageLayer>()->Finish();
    co_await SlideOut(gun_, 11.8);
    foam_.Hide();
    FinishLevelStep("washDirt");
  }

  virtual Sequence StartFillWater() = 0;

  Sequence RaiseWater() {
    water_.Show();
    water_.SetScale(lowWater);
    co_await water_.FadeTo(1, 0.5s).From(0.f);
    surprise_->Play("wakes");
    co_await water_.ScaleTo(1, 3s);
  }

  void OfferHint() {
    Ref<LevelOverlay> overlay = LevelOverlay::Find();
    if (!overlay) return;
    Callback<> showHint{this, [this] { ViewController::ShowView("HintView", false, {hintNumber_}); }};
    overlay->ShowHintBtnWithCategoryAndLevelId(GameController::CurrentCategory(), GameController::CurrentLevelId(),
                                               showHint, false);
  }

  void GuideUntilTaken(Ref<Tool> tool) {
    guide_ = ShowFingerGuideView();
    tool->touchDownCallback = {this, [this] { guide_.Stop(); }};
  }

  // Tools also fade in and out, because the places where they wait are visible on tablets.
  Sequence Fetch(Ref<Tool> tool) {
    tool.FadeTo(1, 0.15s).From(0.f);
    co_await tool->ComeIn();
  }

  Sequence Dismiss(Ref<Tool> tool) {
    tool.FadeTo(0, sliding, Ease::InQuad);
    co_await tool->GoOut();
    tool.Hide();
  }

  Sequence SlideIn(Node device, float from, Vec place) {
    device.Show();
    device.SetPosition({from, place.y});
    co_await device.MoveTo(place, sliding);
  }

  Sequence SlideOut(Node device, float to) {
    co_await device.MoveTo({.x = to}, sliding);
    device.Hide();
  }

  // The hose hangs straight down from the nozzle's coupling, and its lower bend follows the nozzle sideways.
  void AfterMoves(Seconds) override {
    hose_.Child(0).SetPosition(coupling_.Position());
    hose_.Child(1).SetPosition(coupling_.Position() - Vec(0, 3));
    hose_.Child(2).SetPosition({.x = nozzle_.Position().x});
  }
};

struct WashThePoolController : PoolWashing {
  Ref<Puppet> hydrant_ = Child("Hydrant");
  Ref<Tool> toy1_ = Child("Toy1"), toy2_ = Child("Toy2");
  Node valve_ = Child("Valve");
  Ref<PolygonCollider> depth_ = Child("Depth");
  Rect toyArea_ = FromScene("toyArea");
  // Whether the hydrant's sound lasts until the hydrant has left. Otherwise the sound stops when the pool is full.
  bool flushesUntilGone_ = FromScene("flushesUntilGone", true);

  Sequence StartFillWater() override {
    const auto turnedOn = WatchForTouch(hydrant_);
    co_await SlideIn(hydrant_, hydrantAway, {3.09, 4});
    guide_ = ShowTapGuide(object, valve_.Position());
    co_await Until(turnedOn);
    guide_.Stop();
    co_await FillWater();
    co_await StartCollectToys();
    co_await FinishAfter(0.5s);
  }

  Sequence FillWater() {
    hydrant_->Play("On");
    co_await 1s;
    Lasting flush = PlaySound("swim_flush", Looping);
    co_await RaiseWater();
    hydrant_->Play("Off");
    if (!flushesUntilGone_) flush.Stop();
    co_await 0.2s;
    co_await SlideOut(hydrant_, hydrantAway);
    FinishLevelStep("addWater");
  }

  Sequence StartCollectToys() { co_await AllOf({Launch(toy1_), Launch(toy2_)}); }

  // The toy floats where the player drops it. If that is too near the pool's edge, the toy drifts away from the edge.
  Sequence Launch(Ref<Tool> toy) {
    const Vec place = toy.LocalPosition();
    co_await toy->ComeIn();
    if (toy->rest.x < 0) Run(GuideUntilMoved(toy, toy.Parent().ToWorld(place)));
    co_await toy->BringTo(place, {.maxDistance = 0, .within = toyArea_, .whenLetGo = true, .slide = {}});
    toy.Add<Puppet>()->Play("floats", Looping);
    co_await toy.MoveTo(Afloat(toy.Position(), toy.Parent().ToWorld(place)), 0.5s);
  }

  // Moves `point` towards `middle` until half a toy fits between `point` and the pool's edge.
  Vec Afloat(Vec point, Vec middle) const {
    constexpr float half = 0.9, step = 0.2;
    for (; Length(middle - point) > step; point = point + Towards(middle, point) * step)
      if (depth_->Contains(point - Towards(middle, point) * half)) break;
    return point;
  }
  static Vec Towards(Vec to, Vec from) { return (to - from) / Length(to - from); }

  Sequence GuideUntilMoved(Ref<Tool> toy, Vec place) {
    Lasting guide = ShowMove({toy, place - toy.Position()});
    co_await toy->MovedOrDropped();
  }
};
COMPONENT(WashThePoolController);

struct WashThePoolLotusController : PoolWashing {
  Node frogHead_ = Child("FrogHead"), frogWater_ = Child("FrogWater");

  // Places the border plants at the corners of the screen, whatever its size.
  Sequence Play() override {
    const Rect view = MainCamera()->View();
    object.Child("Plant1").SetPosition({view.x + view.width, view.y + 0.98f * view.height});
    object.Child("Plant2").SetPosition({view.x + view.width, view.y});
    object.Child("Plant3").SetPosition({view.x, view.y + 0.02f * view.height});
    co_await PoolWashing::Play();
  }

  Sequence StartFillWater() override {
    frogHead_.Show();
    guide_ = ShowTapGuide(object, frogHead_.Position());
    co_await Until(WatchForTouch(frogHead_));
    guide_.Stop();
    co_await FinishAfter(FillWater());
  }

  Sequence FillWater() {
    frogHead_.Add<Puppet>()->Play("spouts", Looping);
    frogWater_.Show();
    co_await 0.01s;
    Lasting flush = PlaySound("swim_flush", Looping);
    co_await RaiseWater();
    frogHead_.Hide();
    co_await 0.2s;
    FinishLevelStep("addWater");
  }
};
COMPONENT(WashThePoolLotusController);

}  // namespace
