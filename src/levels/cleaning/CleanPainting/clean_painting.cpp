// The player restores an old portrait: dusts it, washes the soot off, removes the yellowed varnish, refreshes the
// colours, and puts it back into its frame.
#include "levels/toolkit/carry/picker.h"
#include "levels/toolkit/guide/marks.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

// SendHome makes two moves of `settling` one after the other, so `wayHome` is how long a tool
// needs to get back.
constexpr Seconds settling = 0.2s, wayHome = 2 * settling;
constexpr float nearPainting = 1.5;

struct CleanPainting : BaseController {
  Ref<Picker> picker_ = object.Add<Picker>();
  Ref<RubbedLayer> dust_ = Child("Dust"), soot_ = Child("Soot"), varnish_ = Child("Varnish"), pallor_ = Child("Pallor");
  Node tools_ = Child("Tool"), duster_ = Child("Duster"), sponge_ = Child("Sponge"), swab_ = Child("Swab");
  Node paint_ = Child("Paint"), brush_ = Child("Paint/Brush"), white_ = Child("White");
  Node frame_ = Child("Side"), painting_ = Child("Painting");
  Ref<Marks> marks_ = Child("Marks");
  Ref<Particles> gleam_ = Child("Gleam");
  Rect triggerRect_ = FromScene("triggerRect", Rect());
  float leftSideX_ = MainCamera()->View().x;
  // Grows with each pick-up, so the tool taken last is drawn above the others.
  int maxSortingOrder_ = 1;
  Node due_;  // the tool whose turn it is

  struct Home {
    Vec place;
    float angle = 0;
  };
  std::map<std::string, Home> homes_;  // position and rotation of each object when it was first picked up

  Sequence Play() override {
    // Parks the paint group beyond the right edge until BringTheBrush needs it.
    paint_.SetPosition({.x = -leftSideX_ + white_.Bounds().width / 2});
    picker_->onTake = {this, &CleanPainting::Take};
    picker_->onMove = {this, &CleanPainting::RefuseWrongTool};
    picker_->onDrop = {this, &CleanPainting::Drop};
    picker_->EnableTouchInput();

    co_await RubOff(dust_, duster_);
    // Not awaited: the player can already wash the soot off while the frame leaves.
    Run(TakeTheFrameAway());
    co_await RubOff(soot_, sponge_);
    co_await RubOff(varnish_, swab_);
    co_await BringTheBrush();
    co_await RubOff(pallor_, brush_);
    gleam_->Play();
    co_await BringTheFrame();
    co_await PutTheFrameOn();
    co_await FinishAfter(0s);
  }

  Sequence RubOff(Ref<RubbedLayer> layer, Node tool) {
    // Set before the wait, because Take and RefuseWrongTool compare each tool with it.
    due_ = tool;
    Lasting reminder = Remind([=] { return NextMove{.node = tool, .over = layer}; });
    co_await layer->RubbedOff(0.05, {.sound = "roll_paper"});
    reminder.Stop();
    tool.Child("Trigger").Hide();
    marks_->PlayRightAnimation();
    if (picker_->Held() == tool) picker_->LetGo();
    Run(PutAway(tool));
  }

  Sequence PutAway(Node tool) {
    co_await SendHome(tool);
    // Only after the flight, so that the tool isn't drawn behind the others on its way.
    tool.SetOrder(0);
  }

  Sequence SendHome(Node tool) {
    // Take must have stored this home before. For an unknown name, the map would create a default
    // one and the tool would go there.
    Home home = homes_[tool.Name()];
    tool.StopTweens();
    co_await tool.LocalMoveTo(home.place, settling);
    co_await tool.RotateTo({.z = home.angle}, settling);
  }

  // ---- Between the steps

  // The frame loses its tarnish off-screen, before it comes back.
  Sequence TakeTheFrameAway() {
    // Lets the duster get home first.
    co_await wayHome;
    frame_.SetLayer(Layer::Tool);
    // Half the frame's width plus 1.5 beyond the left edge: for an edge at -5 and a width of 8, x
    // becomes -10.5.
    co_await frame_.MoveTo({.x = leftSideX_ - frame_.Bounds().width / 2 - 1.5f}, 1.5s);
    frame_.Child("Tarnish").Hide();
    frame_.Add<PolygonCollider>();
    // BringTheFrame changes only x, so the frame comes back 4 lower and tilted, and the player has
    // to lift it onto the painting.
    frame_.SetPosition({.y = frame_.Position().y - 4});
    frame_.SetAngles({.z = -15});
    frame_.Hide();
  }

  Sequence BringTheBrush() {
    picker_->DismissTouchInput();
    // Sends every tool back to its place: tools that lie elsewhere would stay visible when the group slides out.
    for (Node tool : tools_.Children()) Run(SendHome(tool));
    // SendHome runs for all tools at once, so one `wayHome` covers them. Moving the group earlier
    // would mix with their own moves.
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
    // RubOff has just sent the brush home. It has to arrive before its group slides out.
    co_await wayHome;
    co_await paint_.MoveTo({.x = leftSideX_ - 2.5f}, 0.5s);
    paint_.Hide();
    frame_.Show();
    co_await frame_.MoveTo({.x = 0}, 0.5s);
    picker_->EnableTouchInput();
  }

  Sequence PutTheFrameOn() {
    Lasting reminder = Remind([this] { return NextMove{frame_, painting_.Position() - frame_.Position()}; });
    auto isThere = [this] { return Length(frame_.Position() - painting_.Position()) <= nearPainting; };
    // Drops farther than `nearPainting` from the painting leave the frame where it is, and the
    // wait goes on.
    do co_await picker_->Dropped();
    while (!picker_->FindWhereLetGo(frame_, isThere));
    reminder.Stop();
    picker_->DismissTouchInput();
    // Drop turns the frame back to the tilt it was picked up with. That tween has to stop before
    // the frame is straightened.
    frame_.StopTweens();
    frame_.RotateTo({.z = 0}, settling);
    co_await frame_.MoveTo(painting_.Position(), settling);
  }

  // ---- Picking up and dropping

  void Take(Node node) {
    // Does nothing if the name is already known, so a tool picked up again from elsewhere keeps
    // its first home.
    homes_.try_emplace(node.Name(), node.LocalPosition(), node.Angles().z);
    node.RotateTo({.z = 0}, settling);
    if (node == frame_) return;
    node.Child("Trigger").Show(node == due_);
    node.SetOrder(maxSortingOrder_++);
  }

  void RefuseWrongTool(Node node) {
    // A wrong tool can be carried about freely. It is refused only when its "Trigger" enters the
    // rectangle, even though that child is hidden.
    if (node == due_ || node == frame_ || !triggerRect_.Contains(node.Child("Trigger").Position())) return;
    marks_->PlayWrongAnimation();
    picker_->LetGo();
    Run(SendHome(node));
  }

  void Drop(Node node) {
    node.RotateTo({.z = homes_[node.Name()].angle}, settling);
    // The check skips nodes without such a child.
    if (Node trigger = node.Child("Trigger")) picker_->HideBrushLater(node, trigger);
  }
};
COMPONENT(CleanPainting);

}  // namespace
