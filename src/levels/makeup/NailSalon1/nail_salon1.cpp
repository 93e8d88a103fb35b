// Nails for a celebration: the player glues white tips on, paints them red, decorates them with gold and seals them
// with a top coat.
#include "levels/makeup/NailSalon1/nail_salon_tool_drag.h"
#include "levels/makeup/nails.h"
#include "levels/toolkit/guide/marks.h"
#include "levels/toolkit/guide/mistake_hint.h"

namespace {

using enum NailSalonStep;

constexpr int inHand = 10;   // draw order of a held object
constexpr float aside = 15;  // how far objects slide in and out

// A brush that stands in its bottle. When it is picked up, it first rises out of the bottle, and then follows the
// finger.
class PolishBrush : public NailSalonToolDragScript {
 public:
  PolishBrush() { NeedMoveToTarget = false; }
  // Called when the brush is picked up, dropped or put back. The argument is true if the player can paint with it now.
  Callback<bool> onWork;

  bool IsRising() const { return isOut_ && way_.IsRunning(); }

  Sequence BackIntoBottle() {
    onWork(false);
    Straighten(0.3s);
    co_await ToolMoveOutAnimation();
    object.SetOrder(0);
    Release();
  }

 private:
  void HandleGrab(const Finger& finger) override {
    Tool::HandleGrab(finger);
    onWork(IsCurrent());
    if (std::exchange(isOut_, true)) return;
    DisableTouch();
    object.StopTweens();
    object.LocalRotateTo({.z = -15}, 0.2s);
    way_ = object.LocalMoveTo(originPosition + Vec(0, rise_), 0.2s);
    way_.OnEnd({this, [this] { EnableTouch(), object.SetOrder(inHand); }});
  }

  void HandleRelease(const Finger& finger) override {
    NailSalonToolDragScript::HandleRelease(finger);
    onWork(false);
    if (IsCurrent()) return;
    object.SetOrder(0);
    Straighten(0.2s);
    ToolMoveBackPos();
  }

  void Straighten(Seconds time) {
    isOut_ = false;
    object.StopTweens();
    object.LocalRotateTo({.z = 0}, time);
  }

  float rise_ = FromScene("rise", 2);
  bool isOut_ = false;
};
COMPONENT(PolishBrush);

struct Polish {
  NailSalonStep step;
  std::string layer;
  float fraction;  // fraction of each nail that has to be painted
  Ref<PolishBrush> brush;
};

struct NailSalon1Controller : BaseController {
  Ref<Nails> nails_ = Child("Nails");
  Ref<SingleToolNoTargetDragScript> glue_ = Child("NailGlue");
  Node plate_ = Child("Plate"), polishes_ = Child("Polishes");
  std::vector<Ref<NailSalonToolDragScript>> tips_;
  Polish red_{ColorPolish, "Red", 0.97, Child("RedBrush")}, gold_{GoldPolish, "Gold", 0.95, Child("GoldBrush")},
      topCoat_{TopPolish, "Coat", 0.95, Child("TopBrush")};
  Ref<Marks> marks_ = Child("Marks");

  Sequence Play() override {
    InitNailGlue();
    for (Node tip : Child("Tips").Children()) InitManicure(tip.Get<NailSalonToolDragScript>());

    co_await GlueNails();
    co_await PatchWhiteNails();
    co_await SwitchToPolishes();
    for (const Polish& polish : {red_, gold_}) {
      co_await Paint(polish);
      co_await PutBack(polish.brush);
    }
    co_await Paint(topCoat_);
    co_await FinishAfter(Shine());
  }

  // ---- The steps

  Sequence GlueNails() {
    nails_->Start(NailWithGlue);
    Lasting current = glue_->MakeCurrent();
    for (bool areAllGlued = false; !areAllGlued;) {
      co_await glue_->MovedOrDropped();
      // Players may aim with the nozzle, with the middle of the bottle or with the finger.
      std::vector<Vec> points{Nozzle(), glue_.Bounds().Centre()};
      for (const Finger& finger : Fingers())
        if (!finger.isResting) points.push_back(finger.WorldPoint());
      for (Vec point : points) areAllGlued = nails_->CheckGlue(point);
    }
    current.Stop();
    co_await glue_->ToolMoveOutAnimation();
    glue_.SetOrder(0);
    glue_->Release();
    glue_->EnableTouchInput();
    marks_->PlayRightAnimation();
  }

  Sequence PatchWhiteNails() {
    nails_->Start(PatchNail);
    for (auto tip : tips_) tip->NeedMoveToTarget = true;
    co_await Until([this] { return std::ranges::all_of(nails_->All("White"), &Node::IsShown); });
    marks_->PlayRightAnimation();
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
    nails_->Start(polish.step);
    // A brush that was picked up early may still be rising. Until it is out of its bottle, it must not follow the
    // finger.
    co_await Until([&] { return !polish.brush->IsRising(); });
    co_await nails_->PaintedIn(polish.layer, polish.fraction, polish.brush.Get<Tool>());
  }

  Sequence PutBack(Ref<PolishBrush> brush) {
    co_await brush->BackIntoBottle();
    marks_->PlayRightAnimation();
  }

  Sequence Shine() {
    nails_->ShowNails("Shine");
    co_await PutBack(topCoat_.brush);
    co_await 1.5s;
  }

  // ---- The tools. All of them can be picked up at any time.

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
    if (NailAt(Nozzle(), nails_->All("Glue"))) RefuseUnless(NailWithGlue);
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
    tip->Init({this, [this] { RefuseUnless(PatchNail); }}, {this, [this, tip, finger] { PressOn(tip, finger); }});
  }

  void PressOn(Node tip, size_t finger) {
    PlaySound("push_button");
    nails_->All("White")[finger].Show();
    tip.Destroy();
  }

  void InitPolish(const Polish& polish) {
    polish.brush->checkPositionList = PlacesOf(polish.layer, polish.brush);
    polish.brush->Init({this, [this, step = polish.step] { RefuseUnless(step); }});
  }

  std::vector<Vec> PlacesOf(std::string_view layer, Node tool) const {
    std::vector<Vec> places;
    for (Node nail : nails_->All(layer)) places.push_back(tool.Parent().ToLocal(nail.Position()));
    return places;
  }

  void RefuseUnless(NailSalonStep step) {
    if (nails_->Step() == step || marks_.Child("Wrong").IsShown()) return;
    marks_->PlayWrongAnimation();
    for (Ref<Tool> tool : object.All<Tool>())
      if (tool->IsCurrent()) ShakeSoftly(tool);
  }
};
COMPONENT(NailSalon1Controller);

}  // namespace
