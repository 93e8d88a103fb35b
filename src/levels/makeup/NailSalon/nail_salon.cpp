// A manicure: the player wipes, trims, files and buffs five nails, glues them, and puts a painted tip on each.
#include <map>

#include "levels/makeup/nails.h"
#include "levels/makeup/object_drag.h"
#include "levels/toolkit/guide/marks.h"

namespace {

using enum NailSalonStep;

constexpr Seconds toolBackDuration = 0.35s;
constexpr int inHand = 10;     // draw order of a held tool
constexpr float aside = 5;     // how far trays and hand slide in and out
constexpr float clean = 0.08;  // fraction of the dirt that may stay on a nail

// A tool that treats each nail that it passes
struct Machine {
  std::string layer, clip;  // the layer that the tool removes from the nails, and the tool's clip
  SoundName sound;
  Vec point, reach;              // offset of the tool's working end; enlargement of a nail's hit area
  Vec stance;                    // where the tool works if it is dropped on a nail, relative to the nail
  std::array<float, 5> lifts{};  // added to the height of `stance`, for each finger
};
const Machine clipping{.layer = "Long",
                       .clip = "Cutting",
                       .sound = "cut_nails",
                       .point = {-0.12, 0.33},
                       .reach = {0.65, 0.8},
                       .stance = {0.256, -0.373},
                       .lifts = {0, 0, 0, 0.03, 0.05}};
const Machine filing{
    .layer = "Cut", .clip = "Grinding", .sound = "polishing", .reach = {1.2, 0.8}, .stance = {0.007, -0.14}};

struct NailSalonController : BaseController {
  Ref<Nails> nails_ = Child("Nails");
  Ref<FixESPToolDragScript> picker_ = object.Add<FixESPToolDragScript>();
  Node careTools_ = Child("CareTools"), pad_ = Child("CottonPad"), buffer_ = Child("NailBuff");
  Ref<Puppet> clipper_ = Child("NailClipper"), file_ = Child("NailFile");
  Node artTools_ = Child("ArtTools"), glue_ = Child("NailGlue"), tips_ = Child("Tips"), art_ = Child("Art");
  Ref<Marks> marks_ = Child("Marks");
  Node finish_ = Child("Finish"), finishHand_ = Child("FinishHand"), finishLight_ = Child("FinishLight");

  std::map<std::string, Vec> homes_;
  Node inTurn_;       // the tool whose turn it is, or the parent of all tips
  Event<Node> used_;  // sends the tool that was moved or dropped

  Sequence Play() override {
    InitOriginData();
    picker_->lift = Picker::Lift::AboveFinger;
    picker_->height = 0.35;
    picker_->liftTime = 0.15s;
    picker_->order = inHand;
    picker_->SetTouchDownAndTouchUpCallback({this, &NailSalonController::Take}, {this, &NailSalonController::Drop});
    picker_->SetTouchMoveCallback({this, [this] { Use(picker_->Held()); }});
    picker_->Init();

    co_await CleanNails();
    co_await PassOver(TrimNail, clipper_, clipping);
    co_await PassOver(Manicure, file_, filing);
    co_await BuffNails();
    co_await DelaySwitchTools();
    co_await GlueNails();
    co_await PatchNails();
    co_await FinishAfter(ShowFinishAnimation());
  }

  void InitOriginData() {
    for (Node tool : object.All<Collider>()) homes_[tool.Name()] = tool.Position();
  }

  // ---- The steps

  Sequence CleanNails() {
    Start(RemoveDirty, pad_);
    co_await nails_->RubbedOff("Dirt", clean, clean);
    Run(EndStep(pad_));
  }

  Sequence PassOver(NailSalonStep step, Ref<Puppet> tool, Machine machine) {
    Start(step, tool);
    std::vector<Awaitable> working;
    for (std::vector<Node> left = nails_->All(machine.layer); !left.empty();) {
      Node nail = co_await Reached(tool, machine, left);
      std::erase(left, nail);
      working.push_back(WorkOn(nail, tool, machine));
    }
    co_await AllOf(working);
    Run(EndStep(tool));
  }

  Sequence BuffNails() {
    Start(BuffNail, buffer_);
    co_await nails_->RubbedOff("Filed", 0.03);
    nails_->ShowNails("Gloss");
    co_await SendHome(buffer_);
    marks_->PlayRightAnimation();
  }

  // Both trays also fade, because a tablet shows the places where they stop.
  Sequence DelaySwitchTools() {
    co_await 0.3s;
    careTools_.MoveTo({.x = -aside}, 0.8s).Relative();
    careTools_.FadeTo(0, 0.8s, Ease::InQuad);
    artTools_.Show();
    artTools_.FadeTo(1, 0.3s).From(0.f);
    co_await artTools_.MoveTo({.x = 0}, 0.8s).From({.x = aside});
    careTools_.Hide();
    picker_->EnableTouchInput();
  }

  Sequence GlueNails() {
    Start(NailWithGlue, glue_);
    do co_await used_.Next();
    while (!nails_->CheckGlue(glue_.Position()));
    Run(EndStep(glue_));
  }

  Sequence PatchNails() {
    Start(PatchNail, tips_);
    const std::vector<Node> tips = tips_.Children(), nails = nails_->All("Clean");
    for (size_t placed = 0; placed < tips.size();) {
      Node tip = co_await used_.Next();
      const int finger = int(std::ranges::find(tips, tip) - tips.begin());  // each tip fits only its own finger
      if (!NailAt(tip.Position(), {nails[finger]}, 1, tip.SpriteSize() - Vec(0.3, 0.3))) continue;
      co_await PressOn(tip, nails[finger]);
      art_.Child(finger).Show();
      if (++placed < tips.size()) picker_->EnableTouchInput();
    }
    marks_->PlayRightAnimation();
  }

  Sequence ShowFinishAnimation() {
    co_await artTools_.MoveTo({.x = -aside}, 0.5s).Relative();
    finish_.Show();
    const Vec place = finishHand_.Position();
    co_await finishHand_.MoveTo(place, 0.5s).From(place - Vec(aside, aside));
    finishLight_.Show();
    finishLight_.RotateTo({.z = -360}, 10s, Ease::Linear).FullTurn().Repeat(Looping);
    co_await 1s;
  }

  // ---- Helpers for the steps

  void Start(NailSalonStep step, Node tool) {
    nails_->Start(step);
    inTurn_ = tool;
  }

  Answer<Node> Reached(Node tool, Machine machine, std::vector<Node> nails) {
    for (;;) {
      co_await used_.Next();
      if (Node nail = NailAt(tool.Position() + machine.point, nails, 2, machine.reach)) co_return nail;
    }
  }

  Sequence WorkOn(Node nail, Ref<Puppet> tool, Machine machine) {
    const float lift = machine.lifts[size_t(nail.Parent().Index())];
    if (picker_->Held() != tool) tool.MoveTo(nail.Position() + machine.stance + Vec(0, lift), 0.15s);
    tool->Play(machine.clip);
    PlaySound(machine.sound);
    co_await 0.25s;
    nail.Hide();
  }

  Sequence PressOn(Node tip, Node nail) {
    TakeFromHand();
    tip.ScaleTo(0.8, 0.3s);
    co_await tip.MoveTo(nail.Position(), 0.3s);
    PlaySound("push_button");
    tip.Destroy();
  }

  Sequence EndStep(Node tool) {
    co_await PutBack(tool);
    marks_->PlayRightAnimation();
  }

  // ---- Picking up and dropping

  void Take(Node tool) {
    if (Node bristles = tool.Child("Bristles")) bristles.Show(tool == inTurn_);
  }

  void Use(Node tool) {
    if (tool == inTurn_ || tool.Parent() == inTurn_) used_.Tell(tool);
  }

  // The tool whose turn it is stays where it is dropped. Other tools and all tips fly back.
  void Drop(Node tool) {
    if (tool == inTurn_) {
      LiftBristles(tool);
      Use(tool);
    } else {
      if (tool.Parent() != inTurn_) marks_->PlayWrongAnimation();
      Run(PutBack(tool));
    }
  }

  void LiftBristles(Node tool) {
    if (Node bristles = tool.Child("Bristles")) picker_->HideBrushLater(tool, bristles);
  }

  Sequence PutBack(Node tool) {
    co_await SendHome(tool);
    picker_->EnableTouchInput();
  }

  Sequence SendHome(Node tool) {
    TakeFromHand();
    LiftBristles(tool);
    co_await tool.MoveTo(homes_.at(tool.Name()), toolBackDuration);
    tool.SetOrder(0);
  }

  void TakeFromHand() {
    picker_->ReleaseObjs();
    picker_->DismissTouchInput();
  }
};
COMPONENT(NailSalonController);

}  // namespace
