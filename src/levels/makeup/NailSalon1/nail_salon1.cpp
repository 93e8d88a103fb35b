// Nails for a feast: white tips are glued on. Then they are painted red, adorned with gold and sealed with a top coat,
// in any order.
#include "levels/makeup/NailSalon1/nail_salon_tool_drag.h"
#include "levels/makeup/nails.h"
#include "levels/toolkit/guide/marks.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/guide/stirring.h"

namespace {

using enum NailSalonStep;

constexpr int inHand = 10;   // the order in which a held thing is drawn
constexpr float aside = 15;  // how far things slide in and out

// It stands in its bottle, and is drawn out of that before it follows the finger. Where it was put down, it can be
// taken again, or called by its bottle, and it comes to a finger that rubs on a nail. When another one is taken, it
// goes back. Its bristles point down, and are seen above the finger.
class PolishBrush : public NailSalonToolDragScript {
 public:
  PolishBrush() { NeedMoveToTarget = false, keepsGrip = isLedByHead = true; }
  Callback<bool> onWork;  // it was taken in its turn, or let go
  Node bottle;
  std::vector<Node> nails;

  Sequence BackIntoBottle() {
    onWork(false);
    Straighten(0.3s);
    co_await ToolMoveOutAnimation();
    object.SetOrder(0);
    Release();
  }

 private:
  bool IsMeantBy(const Finger& finger) const override {
    const Node touched = BrushUnder(finger);
    return touched ? touched == object : IsCalled(finger) || IsWantedOnNail(finger);
  }

  // They can be taken from beside their pictures, too. Where two lie side by side, the nearer picture counts.
  static Node BrushUnder(const Finger& finger) {
    std::vector<Ref<PolishBrush>> brushes;
    for (Node hit : Pick(finger.position))
      if (Ref<PolishBrush> brush = hit.Get<PolishBrush>()) brushes.push_back(brush);
    auto nearest = std::ranges::min_element(
        brushes, {}, [&](Ref<PolishBrush> brush) { return brush->FarFromPicture(finger.WorldPoint()); });
    return nearest == brushes.end() ? Node() : *nearest;
  }

  float FarFromPicture(Vec point) const {
    const Vec way = object.ToLocal(point) - object.ToLocal(object.Bounds().Centre()), half = object.SpriteSize() / 2;
    return Length(Vec(std::max(std::abs(way.x) - half.x, 0.f), std::max(std::abs(way.y) - half.y, 0.f)));
  }

  bool IsCalled(const Finger& finger) const {
    return IsOut() && !BrushUnder(finger) && bottle.Bounds().Contains(finger.WorldPoint());
  }

  // It may lie beside that nail: its own reach is wider than its picture.
  bool IsWantedOnNail(const Finger& finger) const {
    const Node touched = BrushUnder(finger);
    return IsOut() && taken_ == LastTaken() && NailAt(finger.WorldPoint(), nails, 1.5) &&
           (!touched || touched == object);
  }

  bool IsOut() const { return taken_ > 0; }

  int LastTaken() const {
    int last = 0;
    for (Ref<PolishBrush> brush : object.Parent().All<PolishBrush>()) last = std::max(last, brush->taken_);
    return last;
  }

  void HandlePress(const Finger& finger) override {
    const bool isCalled = IsCalled(finger), wasOut = IsOut();
    isTakenAnywhere = IsWantedOnNail(finger);
    taken_ = LastTaken() + 1;
    for (Ref<PolishBrush> other : object.Parent().All<PolishBrush>())
      if (other != object && other->IsOut()) Run(other->BackIntoBottle());
    Tool::HandlePress(finger);
    onWork(IsInTurn());
    if (wasOut && !isCalled) return;
    DisableTouch();
    object.StopMoving();
    object.LocalRotateTo({.z = -15}, 0.2s);
    way_ = object.LocalMoveTo(originPosition + Vec(0, rise_), 0.2s);
    way_.OnEnd({this, [this] { EnableTouch(), object.SetOrder(inHand); }});
  }

  void HandleDrag(const Finger& finger) override {
    if (finger.delta == Vec()) HandleStandstill(finger);
    NailSalonToolDragScript::HandleDrag(finger);
  }

  void HandleRelease(const Finger& finger) override {
    NailSalonToolDragScript::HandleRelease(finger);
    isTakenAnywhere = false;
    onWork(false);
    if (IsInTurn()) return;
    object.SetOrder(0);
    Straighten(0.2s);
    ToolMoveBackPos();
  }

  void Straighten(Seconds time) {
    taken_ = 0;
    object.StopMoving();
    object.LocalRotateTo({.z = 0}, time);
  }

  float rise_ = FromScene("rise", 2);
  int taken_ = 0;  // the highest of those that are out; 0: it is in its bottle
};
COMPONENT(PolishBrush);

struct Polish {
  std::string layer;
  float share;  // of each nail that has to be painted
  Ref<PolishBrush> brush;
  Node bottle;
};

struct NailSalon1Controller : BaseController {
  Ref<Nails> nails_ = Child("Nails");
  Ref<SingleToolNoTargetDragScript> glue_ = Child("NailGlue");
  Node plate_ = Child("Plate"), polishes_ = Child("Polishes");
  std::vector<Ref<NailSalonToolDragScript>> tips_;
  Polish red_{"Red", 0.97, Child("RedBrush"), Child("RedBottle")},
      gold_{"Gold", 0.95, Child("GoldBrush"), Child("GoldBottle")},
      topCoat_{"Coat", 0.95, Child("TopBrush"), Child("TopBottle")};
  std::vector<Ref<PolishBrush>> finished_;
  float painted_ = 0;  // of all coats, when the reminder last asked
  Ref<Marks> marks_ = Child("Marks");
  Ref<Puppet> gecko_ = Child("Gecko"), skyLanterns_ = Child("SkyLanterns");

  Sequence Play() override {
    InitNailGlue();
    for (Node tip : Child("Tips").Children()) InitManicure(tip.Get<NailSalonToolDragScript>());

    co_await GlueNails();
    co_await PatchWhiteNails();
    co_await SwitchToPolishes();
    nails_->Start(ColorPolish);
    Lasting reminder = Remind([this] { return NextCoat(); });
    std::vector<Awaitable> coats;
    for (const Polish& polish : {red_, gold_, topCoat_}) {
      coats.push_back(Paint(polish));
      co_await NextFrame;  // to begin them takes a while
    }
    co_await AllOf(std::move(coats));
    reminder.Stop();
    co_await FinishAfter(Shine());
  }

  // ---- The steps

  Sequence GlueNails() {
    nails_->Start(NailWithGlue);
    Lasting reminder = Remind([this] {
      const std::vector<Node> drops = nails_->All("Glue");
      auto next = std::ranges::find_if_not(drops, &Node::IsShown);
      return next == drops.end() ? NextMove() : NextMove{glue_, next->Position() - Nozzle()};
    });
    Lasting turn = glue_->Turn();
    for (bool areAllGlued = false; !areAllGlued; LetTipsSnap()) {
      co_await glue_->Used();
      nails_->CheckGlue(Nozzle());
      areAllGlued = nails_->CheckGlue(glue_.Bounds().Centre());  // who puts the bottle itself on a nail means the same
    }
    reminder.Stop();
    turn.Stop();
    co_await glue_->ToolMoveOutAnimation();
    glue_.SetOrder(0);
    glue_->Release();
    glue_->EnableTouchInput();
    Praise();
  }

  void LetTipsSnap() {
    const std::vector<Node> glue = nails_->All("Glue");
    for (size_t i = 0; i < tips_.size(); i++)
      if (tips_[i]) tips_[i]->NeedMoveToTarget = glue[i].IsShown();
  }

  Sequence PatchWhiteNails() {
    nails_->Start(PatchNail);
    for (size_t i = 0; i < tips_.size(); i++) nails_->All("White")[i].Show(!tips_[i]);
    Lasting reminder = Remind([this] {
      auto next = std::ranges::find_if(tips_, [](auto tip) { return tip && !tip->isFinished; });
      if (next == tips_.end()) return NextMove();
      return NextMove{*next, next->Parent().ToWorld((*next)->targetPosition) - next->Position()};
    });
    co_await Until([this] { return std::ranges::all_of(nails_->All("White"), &Node::IsShown); });
    Praise();
  }

  Sequence SwitchToPolishes() {
    glue_->Unload();
    glue_.MoveTo({.x = -aside}, 0.5s).Relative();
    polishes_.Show();
    for (const Polish& polish : {red_, gold_, topCoat_}) InitPolish(polish);
    gold_.brush->onWork = {this, [this](bool isAtWork) { nails_->ShowNails("GoldShadow", isAtWork); }};
    polishes_.MoveTo({.x = 0}, 0.5s).From({.x = aside});
    co_await plate_.MoveTo({.x = -aside}, 0.5s).Relative();
  }

  Sequence Paint(Polish polish) {
    co_await nails_->PaintedIn(polish.layer, polish.share, polish.brush.Get<Tool>());
    finished_.push_back(polish.brush);
    if (finished_.size() < 3) co_await PutBack(polish.brush);
  }

  // Any order will do, but only one bottle beckons: all three would look like a choice of colours, and every nail needs
  // every coat. While any of them grows, the hand waits.
  NextMove NextCoat() {
    NextMove next;
    float painted = 0;
    for (const Polish& polish : {red_, gold_, topCoat_})
      for (Node nail : nails_->All(polish.layer)) {
        const Ref<CoverageLayer> coat = nail.Get<CoverageLayer>();
        const float share = coat ? coat->AlphaRatio() : 0;  // it may yet have to begin
        painted += share;
        if (share < 1 && !next.thing) next = {.thing = polish.brush, .over = nail};
      }
    return std::exchange(painted_, painted) == painted ? next : NextMove();
  }

  Sequence PutBack(Ref<PolishBrush> brush) {
    co_await brush->BackIntoBottle();
    Praise();
  }

  Sequence Shine() {
    nails_->ShowNails("Shine");
    skyLanterns_->Play("rise");
    co_await PutBack(finished_.back());
    co_await 1.5s;
  }

  void Praise() {
    marks_->PlayRightAnimation();
    gecko_->Play("admires");
  }

  // ---- The tools. Each can be taken out of its turn, too

  void InitNailGlue() {
    glue_->ClearMoveSpeed();
    glue_->touchDownCallback = {this, [this] { glue_.SetOrder(inHand); }};
    glue_->moveCallback = {this, &NailSalon1Controller::CheckGlueWrong};
    glue_->touchUpCallback = {this, [this] {
                                glue_.SetOrder(0);
                                CheckGlueWrong();
                                if (nails_->Step() != NailWithGlue) glue_->ToolMoveBackOriginPos();
                              }};
    glue_->Init({}, false);
  }

  Vec Nozzle() const { return glue_.Position() + glue_->tip; }

  void CheckGlueWrong() {
    if (nails_->Step() != NailWithGlue && NailAt(Nozzle(), nails_->All("Glue"))) Refuse();
  }

  void InitManicure(Ref<NailSalonToolDragScript> tip) {
    const size_t finger = tips_.size();
    tips_.push_back(tip);
    tip->checkPositionList = PlacesOf("White", tip);
    tip->targetPosition = tip->checkPositionList[finger];
    tip->NeedMoveToTarget = false;
    tip->touchDownCallback = {this, [tip] {
                                tip.SetOrder(inHand);
                                tip.SetPosition(tip.Position() + Vec(0, 0.5));
                              }};
    tip->touchUpCallback = {this, [this, tip] { tip->ToolMoveBackPos({this, [tip] { tip.SetOrder(0); }}); }};
    tip->Init({this, [this, tip] { RefuseWithoutGlue(tip); }}, {this, [this, tip, finger] { PressOn(tip, finger); }});
  }

  void RefuseWithoutGlue(Node tip) {
    const auto farFrom = [=](Node nail) { return Length(nail.Position() - tip.Position()); };
    const std::vector<Node> glue = nails_->All("Glue");
    if (std::ranges::min_element(glue, {}, farFrom)->IsShown()) return;
    if (!marks_.Child("Wrong").IsShown()) Stir(glue_);
    Refuse();
  }

  void PressOn(Node tip, size_t finger) {
    PlaySound("push_button");
    nails_->All("White")[finger].Show();
    tip.Destroy();
  }

  void InitPolish(const Polish& polish) {
    polish.brush->checkPositionList = PlacesOf(polish.layer, polish.brush);
    polish.brush->bottle = polish.bottle;
    polish.brush->nails = nails_->All(polish.layer);
    polish.brush->Init({this, [this, brush = polish.brush] {
                          if (!brush->IsInTurn()) Refuse();
                        }});
  }

  std::vector<Vec> PlacesOf(std::string_view layer, Node tool) const {
    std::vector<Vec> places;
    for (Node nail : nails_->All(layer)) places.push_back(tool.Parent().ToLocal(nail.Position()));
    return places;
  }

  void Refuse() {
    if (!marks_.Child("Wrong").IsShown()) marks_->PlayWrongAnimation();
  }
};
COMPONENT(NailSalon1Controller);

}  // namespace
