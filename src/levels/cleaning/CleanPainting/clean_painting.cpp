// An old portrait is restored. The player dusts it, washes the soot off, swabs the yellowed varnish away, brushes its
// colours back, and puts it into its frame again.
#include "levels/toolkit/carry/picker.h"
#include "levels/toolkit/guide/marks.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

constexpr int brushStep = 3, frameStep = 4;  // before them, each step has the tool of its number
constexpr Seconds settling = 0.2s, wayHome = 2 * settling;
constexpr float nearPainting = 1.5;

struct CleanPainting : BaseController {
  Ref<Picker> picker_ = object.Add<Picker>();
  Node layers_ = Child("CleanRoot"), tools_ = Child("Tool"), side_ = Child("Side"), painting_ = Child("Painting");
  Node paint_ = Child("Paint"), brush_ = Child("Paint/Brush"), white_ = Child("White");
  Ref<Marks> marks_ = Child("Marks");
  Ref<Particles> gleam_ = Child("Gleam");
  Rect triggerRect_ = FromScene("triggerRect", Rect());
  float leftSideX_ = MainCamera()->View().x;
  int step_ = 0, maxSortingOrder_ = 1;

  struct Home {
    Vec place;
    float angle = 0;
  };
  std::map<std::string, Home> homes_;  // how things lay when they were first taken

  Sequence Play() override {
    paint_.SetPosition({.x = -leftSideX_ + white_.Bounds().width / 2});
    picker_->onTake = {this, &CleanPainting::Take};
    picker_->onMove = {this, &CleanPainting::RefuseWrongTool};
    picker_->onDrop = {this, &CleanPainting::Drop};
    picker_->EnableTouchInput();

    co_await WipeWith(tools_.Child(0));
    Run(TakeTheFrameAway());
    co_await WipeWith(tools_.Child(1));
    co_await WipeWith(tools_.Child(2));
    co_await BringTheBrush();
    co_await WipeWith(brush_);
    gleam_->Play();
    co_await BringTheFrame();
    co_await PutTheFrameOn();
    co_await FinishAfter(0s);
  }

  Sequence WipeWith(Node tool) {
    co_await layers_.Child(step_).Add<RubbedLayer>()->RubbedOff(0.05, {.sound = "roll_paper"});
    tool.Child("Trigger").Hide();
    marks_->PlayRightAnimation();
    step_++;
    if (picker_->Held() == tool) picker_->LetGo();
    Run(PutAway(tool));
  }

  Sequence PutAway(Node tool) {
    co_await SendHome(tool);
    tool.SetOrder(0);
  }

  Sequence SendHome(Node tool) {
    Home home = homes_[tool.Name()];
    tool.StopMoving();
    co_await tool.LocalMoveTo(home.place, settling);
    co_await tool.RotateTo({.z = home.angle}, settling);
  }

  // ---- Between the steps

  // It is polished where nobody sees it.
  Sequence TakeTheFrameAway() {
    co_await wayHome;
    side_.SetLayer(Layer::Tool);
    co_await side_.MoveTo({.x = leftSideX_ - side_.Bounds().width / 2 - 1.5f}, 1.5s);
    side_.Child("Tarnish").Hide();
    side_.Add<PolygonCollider>();
    side_.SetPosition({.y = side_.Position().y - 4});
    side_.SetAngles({.z = -15});
    side_.Hide();
  }

  Sequence BringTheBrush() {
    picker_->DismissTouchInput();
    for (Node tool : tools_.Children()) Run(SendHome(tool));  // also one that lies about: it would stay behind
    co_await wayHome;
    co_await tools_.MoveTo({.x = leftSideX_ - 4}, 0.5s);
    tools_.Hide();
    paint_.Show();
    co_await paint_.MoveTo({.x = 0}, 0.5s);
    co_await brush_.MoveTo({.y = brush_.Position().y - 1.2f}, 0.3s, Ease::Linear).ThereAndBack(4);
    brush_.RotateTo({.z = 0}, 0.5s);
    co_await white_.MoveTo({.x = leftSideX_ - 3}, 0.5s);
    white_.Hide();
    picker_->EnableTouchInput();
  }

  Sequence BringTheFrame() {
    picker_->DismissTouchInput();
    co_await wayHome;
    co_await paint_.MoveTo({.x = leftSideX_ - 2.5f}, 0.5s);
    paint_.Hide();
    side_.Show();
    co_await side_.MoveTo({.x = 0}, 0.5s);
    picker_->EnableTouchInput();
  }

  Sequence PutTheFrameOn() {
    do co_await picker_->Dropped();
    while (Length(side_.Position() - painting_.Position()) > nearPainting);
    picker_->DismissTouchInput();
    side_.StopMoving();
    side_.RotateTo({.z = 0}, settling);
    co_await side_.MoveTo(painting_.Position(), settling);
  }

  // ---- In the hand

  bool IsInTurn(Node tool) const { return step_ == brushStep || tool.Index() == step_; }

  void Take(Node thing) {
    homes_.try_emplace(thing.Name(), thing.LocalPosition(), thing.Angles().z);
    thing.RotateTo({.z = 0}, settling);
    if (step_ == frameStep) return;
    thing.Child("Trigger").Show(IsInTurn(thing));
    thing.SetOrder(maxSortingOrder_++);
  }

  void RefuseWrongTool(Node tool) {
    if (step_ >= brushStep || IsInTurn(tool) || !triggerRect_.Contains(tool.Child("Trigger").Position())) return;
    marks_->PlayWrongAnimation();
    picker_->LetGo();
    Run(SendHome(tool));
  }

  void Drop(Node thing) {
    thing.RotateTo({.z = homes_[thing.Name()].angle}, settling);
    if (Node trigger = thing.Child("Trigger")) picker_->LiftBrush(thing, trigger);
  }
};
COMPONENT(CleanPainting);

}  // namespace
